/*
 * Works out what a tournament means for one player at the moment of the call: their state, their
 * place and the texts that go with them. state() is the centre: stateText, summaryText and isOver
 * build on it, so a change in the order of its checks reaches them too. Results aren't stored, and
 * since dates are compared with backendsTime(), two calls can differ; nextTurn gives the next date
 * at which that may happen. The rest reads the reward tiers or makes filler for empty screens.
 */
#include <algorithm>

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Values/Text.hpp"

// How a tournament stands and reads for one player.
namespace corvane {

namespace {

// Without a user there is no entry, so whoever is signed out is treated as not joined. The pointer
// leads into the tournament's own list and lasts no longer than that.
const TournamentsMatchup::Participant* entry(const TournamentsMatchup& tournament,
                                             const std::optional<CorvaneUser>& user) {
    if (!user) return nullptr;
    return pointerToFirst(tournament.participants, [&](const auto& entry) { return entry.id == user->id; });
}

std::string stateText(const TournamentsMatchup& tournament, const std::optional<CorvaneUser>& user) {
    using State = TournamentsMatchup::TournamentState;
    const State state = tournament.state(user);
    // Names each state and has no default, so a compiler can warn when a state is added without a
    // text.
    switch (state) {
        case State::notJoinedStarted:
        case State::notJoinedNotStarted:
            if (!tournament.buyInAmount.isZero())
                return formattedMoney(tournament.buyInAmount) + " Entry Fee";
            return state == State::notJoinedStarted ? "Free entry" : "Free Entry";
        case State::notJoinedMaxParticipants:
            return "Tournament is Full";
        case State::joinedNotStarted:
            return "Spot Reserved";
        case State::joinedInProgress:
            return "Round In Progress";
        case State::joinedCurrentUserFinished:
            return "Round Complete";
        case State::tournamentComplete:
            return "Tournament has ended";
        case State::cancelled:
            return "Tournament Cancelled";
    }
}

}  // namespace

TournamentsMatchup::Offer TournamentsMatchup::offer() const {
    // The set sorts by place and leaves out the tiers' random ids, so two offers are equal
    // whatever order their tiers came in. A share of 33.333 and one of 33.33 both become 33.33.
    std::set<std::pair<Decimal, Decimal>> prizes;
    // Some lists know a share only to two decimals.
    for (const RewardStructure& tier : rewardStructure)
        prizes.emplace(tier.position.value_or(0), tier.value.value_or(0).rounded(2));
    return {.buyIn = buyInAmount,
            .startsAt = startsAt,
            .expiresAt = expiresAt,
            .terms = terms,
            .rewardType = rewardType,
            .prizes = std::move(prizes)};
}

bool TournamentsMatchup::contains(const std::string& userId) const {
    return std::ranges::count(participants, userId, &Participant::id) > 0;
}

int64_t TournamentsMatchup::playerCount() const {
    // The list may be cut short and the count may be missing, so the larger one wins: 100 rows and
    // a count of 250 give 250.
    return std::max<int64_t>(std::ssize(participants), groupCount.value_or(0));
}

TournamentsMatchup::TournamentState TournamentsMatchup::state(const std::optional<CorvaneUser>& user) const {
    using enum TournamentState;
    using Status = CorvaneMatchupStatus;
    // The status goes before the dates: a closed tournament is complete even if its end is still
    // ahead.
    if (matchupStatus == Status::closed || matchupStatus == Status::closedTie) return tournamentComplete;
    // Relies on the order of the values in CorvaneMatchupStatus, where whatever sorts up to
    // canceledTimeout counts as cancelled. A new status has to be placed there with this in mind.
    if (matchupStatus && *matchupStatus <= Status::canceledTimeout) return cancelled;

    const bool joined = entry(*this, user);
    // Only for those who haven't joined; a player who has a place keeps their state when the
    // tournament fills up. Without maxParticipants it is never full.
    if (!joined && maxParticipants && playerCount() >= *maxParticipants) return notJoinedMaxParticipants;
    // A date that isn't known has passed.
    const Date now = backendsTime();
    if (startsAt && *startsAt > now) return joined ? joinedNotStarted : notJoinedNotStarted;
    // Without a start it has begun, and without an end it is over. At the very second of expiresAt
    // it still runs.
    if (!expiresAt || *expiresAt < now) return tournamentComplete;
    return joined ? joinedInProgress : notJoinedStarted;
}

bool TournamentsMatchup::isOver(const std::optional<CorvaneUser>& user) const {
    const auto standing = state(user);
    return standing == TournamentState::tournamentComplete || standing == TournamentState::cancelled;
}

std::optional<Date> TournamentsMatchup::nextTurn() const {
    // The start is tried first, so the end is returned only once the start has passed or isn't
    // known. Nothing is left when neither date lies ahead.
    for (const auto& moment : {startsAt, expiresAt})
        if (moment && *moment > backendsTime()) return moment;
    return std::nullopt;
}

std::string TournamentsMatchup::summaryText(const std::optional<CorvaneUser>& user) const {
    // No reward outranks the pot. A pot of 99.99 reads "Cash Prize", one of 100 shows its amount.
    const std::string prize = rewardType == RewardType::noReward ? "Win Rewards"
                              : potNetAmount >= 100              ? "Pot: " + moneyText(potNetAmount)
                                                                 : "Cash Prize";
    return prize + "  •  " + stateText(*this, user);
}

std::optional<int64_t> TournamentsMatchup::place(const std::optional<CorvaneUser>& user) const {
    const Participant* participant = entry(*this, user);
    return participant ? participant->place : std::nullopt;
}

std::string TournamentsMatchup::medalImageName(int64_t place) const {
    // A place is paid if some tier has exactly that position; a tier without a position matches no
    // place.
    const auto isPaid = [this](int64_t position) {
        return std::ranges::any_of(rewardStructure,
                                   [&](const auto& tier) { return tier.position == Decimal(position); });
    };
    if (!isPaid(place)) return "";
    if (place == 1) return "first";
    // The last of three rewards has a medal of its own; where there are more, all after the first look alike.
    return place == 3 && !isPaid(4) ? "third" : "second";
}

std::string TournamentsMatchup::RewardStructure::valueText(RewardType rewardType) const {
    // The flag is the same on all tiers that were built together, so one list doesn't mix
    // percentages with amounts. Half to even turns 12.5 into "12%" and 13.5 into "14%".
    if (rewardType == RewardType::poolTournamentCashPercentageReward && !isFirstPlaceOverOneHundred)
        return value.value_or(0).rounded(0, Rounding::halfEven).toString() + "%";
    return tierNetAmount ? moneyText(*tierNetAmount) : "";
}

std::vector<TournamentsMatchup::Participant> TournamentsMatchup::Participant::placeholders(int64_t firstPlace,
                                                                                           int64_t count) {
    std::vector<Participant> rows;
    // From 4 with a count of 3 come the places 4, 5 and 6; a count of zero or less gives no rows.
    // The ids follow from the place, so they stay the same when the rows are made again.
    for (int64_t place = firstPlace; place < firstPlace + count; ++place) {
        rows.push_back({
            .id = "waiting for place " + std::to_string(place),
            .username = "Waiting for players...",
            .place = place,
            .rewardValue = 0,
            .avatarUrl = "empty",
            .score = "-",
        });
    }
    return rows;
}

std::string TournamentsMatchup::Participant::namesText(const std::vector<Participant>& participants) {
    std::string names;
    for (const Participant& participant : participants) {
        if (!names.empty()) names += ", ";
        const std::string& name = participant.username;
        // Four characters still fit; a name of five is cut to its first four and dots, with a
        // space before it.
        names += characterCount(name) < 5 ? name : " " + std::string(firstCharacters(name, 4)) + "...";
    }
    return names;
}

// Has neither status nor dates, so state() takes it for complete until the real tournament
// replaces it.
TournamentsMatchup TournamentsMatchup::placeholder(const std::string& id) {
    return {
        .id = id,
        .title = "Dummy Tournament",
        .type = "Dummy",
        .status = "Dummy",
        .rewardType = RewardType::poolTournamentCashFixedReward,
    };
}

}  // namespace corvane
