/*
 * Tells when a sports matchup starts, how the two sides compare, and what the user can do with it.
 * pick() reduces a group to its metric, schedule, value and spread, so most of the methods needn't
 * care whether a team or a player is backed. sideOf() chooses the groups, also for someone who
 * only looks on. In the comparison only the spread of the user's side counts, added to that side's
 * value.
 */
#include <algorithm>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/StartTexts.hpp"
#include "Platform/Values/Text.hpp"

// When a sports contest starts, and who is ahead.
namespace corvane {

namespace {

// What a group counts on, whether it backs a team or a player.
struct Pick {
    // Metric and schedule lead into the group itself, so a Pick mustn't outlive the matchup. Value
    // and spread are copies.
    const Metric& metric;
    const Schedule* schedule;
    Decimal value;
    Decimal spread;
};

std::optional<Pick> pick(const CorvaneMatchupGroup* group) {
    if (!group) return std::nullopt;
    if (const auto& team = group->professionalTeamDetails)
        return Pick{team->metric, &team->schedule, team->stats.value, team->spread};
    if (const auto& backed = group->professionalPlayerDetails) {
        // Taken by reference, so that the pointer below leads into the group and not to a local
        // copy. A player may have no schedule, which makes it null.
        const auto& schedule = backed->player.schedule;
        return Pick{backed->metric, schedule ? &*schedule : nullptr, backed->stats.value, backed->spread};
    }
    return std::nullopt;
}

}  // namespace

Found<Metric> CorvaneMatchup::metric(MatchupSide side) const {
    const auto picked = pick(sideOf(side));
    return Found(picked ? &picked->metric : nullptr);
}

Found<Schedule> CorvaneMatchup::schedule(MatchupSide side) const {
    const auto picked = pick(sideOf(side));
    return Found(picked ? picked->schedule : nullptr);
}

std::optional<std::string> CorvaneMatchup::statText(MatchupSide side) const {
    const CorvaneMatchupGroup* group = sideOf(side);
    const auto picked = pick(group);
    if (!picked) return std::nullopt;
    // A team's value stands alone. A player's gets its unit: 3 with the short name "hits" gives "3
    // HITS".
    const std::string unit = group->professionalTeamDetails ? "" : " " + uppercased(picked->metric.shortName);
    return picked->value.toString() + unit;
}

std::optional<std::string> CorvaneMatchup::currentUserGameSummary() const {
    const CorvaneMatchupGroup* group = sideOf(MatchupSide::currentUser);
    const auto picked = pick(group);
    if (!picked || !picked->schedule) return std::nullopt;
    if (const auto& team = group->professionalTeamDetails) return gameSummary(*picked->schedule, team->team);
    // There was a pick and it wasn't a team, so the player's details are there.
    return gameSummary(*picked->schedule, group->professionalPlayerDetails->player);
}

bool CorvaneMatchup::isClosed() const {
    return status == MatchupStatus::closed || status == MatchupStatus::closedTie;
}

// The order of the checks decides. Cancelled matchups are dealt with first, and the creator of an
// open one gets creatorOpen before canCurrentUserJoin() is asked. Whoever can't join an open
// matchup is waiting; a locked or closed one that can't be joined leaves noAction.
MatchupUserActionState CorvaneMatchup::userActionState() const {
    using enum MatchupUserActionState;
    if (status <= MatchupStatus::canceledTimeout) return canceled;
    if (status == MatchupStatus::open && isCurrentUserCreator()) return creatorOpen;
    if (canCurrentUserJoin()) return canJoin;
    if (status == MatchupStatus::pendingOutcomes)
        return isCurrentUserCreator() ? creatorPendingOutcomes : waiting;
    return status == MatchupStatus::open ? waiting : noAction;
}

double CorvaneMatchup::timeUntilStart(Date now) const {
    const auto own = schedule(MatchupSide::currentUser), other = schedule(MatchupSide::opponent);
    // The earlier of the two games counts, and the result is negative once it has begun. 0 also
    // stands for a missing schedule.
    return own && other ? std::min(own->date, other->date) - now : 0;
}

std::string CorvaneMatchup::timeUntilStartText() const {
    const auto own = schedule(MatchupSide::currentUser), other = schedule(MatchupSide::opponent);
    // The namespace is needed: inside the class, the method hides the free function of the same
    // name.
    return own && other ? corvane::timeUntilStartText(std::min(own->date, other->date)) : "";
}

std::string CorvaneMatchup::startsText() const {
    const auto own = schedule(MatchupSide::currentUser), other = schedule(MatchupSide::opponent);
    return own && other ? corvane::startsText(*own, *other, createdAt) : "";
}

std::optional<WinState> CorvaneMatchup::currentStanding() const {
    const CorvaneMatchupGroup* group = sideOf(MatchupSide::currentUser);
    // A recorded outcome goes before anything worked out from the values.
    if (group && group->outcome) return group->outcome;
    const auto own = pick(group), other = pick(sideOf(MatchupSide::opponent));
    if (!own || !other) return std::nullopt;

    using enum Metric::ComparisonType;
    const auto comparison = own->metric.comparisonType;
    // With 10 and a spread of -3 against 8 the lead is -1. That loses where more is better and
    // wins where less is better.
    const Decimal lead = own->value + own->spread - other->value;
    // Metrics that are compared in different ways can't be ranked, so they count as a tie.
    if (comparison != other->metric.comparisonType || lead.isZero()) return WinState::tie;
    if (comparison == greaterThan) return lead.isNegative() ? WinState::loss : WinState::win;
    if (comparison == lessThan || comparison == lessThanAgainstItself)
        return lead.isNegative() ? WinState::win : WinState::loss;
    return WinState::tie;
}

Decimal CorvaneMatchup::standingMargin() const {
    const auto own = pick(sideOf(MatchupSide::currentUser)), other = pick(sideOf(MatchupSide::opponent));
    // The same sum as the lead in currentStanding(). If one changes, the other must too, or
    // standingText() names a margin that doesn't fit its "winning" or "losing".
    return own && other ? (own->value + own->spread - other->value).absolute() : 0;
}

std::optional<std::string> CorvaneMatchup::standingText() const {
    const auto standing = currentStanding();
    if (status != MatchupStatus::locked || !standing) return std::nullopt;
    if (standing == WinState::tie) return "You are tied.";
    return "You are " + std::string(standing == WinState::win ? "winning" : "losing") + " by " +
           standingMargin().toString() + ".";
}

}  // namespace corvane
