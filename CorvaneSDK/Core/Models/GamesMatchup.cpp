/*
 * Answers what a matchup means to the player who is signed in: which team is theirs, whom they
 * face, what they stake and what they can do next. Nothing is cached; each answer is worked out
 * from teams, shares, status and the current user. Most of them rest on ownTeam, otherTeam and
 * invitedTeam, which point into teams and so hold only while that vector is unchanged.
 */
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Perspective.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace corvane {

namespace {

// Accepts null, so that callers can pass a team that may not exist.
bool holdsCurrentUser(const GamesMatchupTeam* team) {
    return team && team->contains(CorvaneUser::current());
}

}  // namespace

Found<MatchupTeamUser> GamesMatchupTeam::find(const CorvaneUser& user) const {
    return firstWhere(users, [&](const auto& entry) { return entry.user == user; });
}

bool GamesMatchupTeam::contains(const CorvaneUser& user) const {
    return std::ranges::find(users, user, &MatchupTeamUser::user) != users.end();
}

// Someone who isn't in the team yet would cover all of it if it is empty, and half if anyone is
// there, however many they are.
Decimal GamesMatchupTeam::currentUserWagerPercentage() const {
    if (const auto entry = find(CorvaneUser::current())) return entry->wagerPercentage;
    return users.empty() ? 1 : 0.5_decimal;
}

bool GamesMatchup::isCurrentUserInSecondTeam() const {
    return holdsCurrentUser(team(1));
}

bool GamesMatchup::isCurrentUserInMatchup() const {
    return holdsCurrentUser(team(0)) || isCurrentUserInSecondTeam();
}

bool GamesMatchup::isCreatedByCurrentUser() const {
    return createdByUserID == CorvaneUser::current().id;
}

// The team of the invitation that was opened comes before any share. A share for the player may
// itself name no team.
std::optional<std::string> GamesMatchup::invitedTeamId() const {
    if (textShareTeamId) return textShareTeamId;
    const auto share =
        firstWhere(shares, [](const Share& share) { return share.isFor(CorvaneUser::current()); });
    return share ? share->teamId : std::nullopt;
}

const GamesMatchupTeam* GamesMatchup::invitedTeam() const {
    const auto id = invitedTeamId();
    // Without an invitation id is empty and equals no team's id, so the result is null.
    return pointerToFirst(teams, [&](const auto& team) { return team.id == id; });
}

// Members of the creator's team or of the invited team can't join, nor can anyone once the team
// has reached the maximum size.
bool GamesMatchup::canJoinInvitedTeam() const {
    const GamesMatchupTeam* invited = invitedTeam();
    if (!invited || holdsCurrentUser(team(0)) || holdsCurrentUser(invited)) return false;
    const int64_t maximum = container().resolve<Perspective>()->gypMaxTeamSize();
    return int64_t(invited->users.size()) < maximum &&
           (status == Status::open || status == Status::confirmed || status == Status::pendingOutcomes);
}

// A player who could still join is treated as if already in the second team. Everyone else outside
// it gets the first team, onlookers included, so a result here doesn't prove membership.
const GamesMatchupTeam* GamesMatchup::ownTeam() const {
    return team(isCurrentUserInSecondTeam() || canJoinInvitedTeam() ? 1 : 0);
}

const GamesMatchupTeam* GamesMatchup::otherTeam() const {
    return team(isCurrentUserInSecondTeam() || canJoinInvitedTeam() ? 0 : 1);
}

Found<MatchupTeamUser> GamesMatchup::currentUserTeamUser() const {
    const GamesMatchupTeam* team = ownTeam();
    if (!team || team->users.empty()) return {};
    const auto entry = team->find(CorvaneUser::current());
    // Falls back to the team's first player, so the entry may belong to someone else.
    return entry ? entry : team->users.front();
}

Found<GamesMatchupTeam> GamesMatchup::teamWithCurrentUser() const {
    return firstWhere(teams, [](const auto& team) { return holdsCurrentUser(&team); });
}

Found<MatchupTeamUser> GamesMatchup::currentUserTeammate() const {
    const auto team = teamWithCurrentUser();
    if (!team) return {};
    return firstWhere(team->users, [](const auto& entry) { return entry.user != CorvaneUser::current(); });
}

// The first team without the player. For an onlooker that is simply the first team.
Found<std::vector<MatchupTeamUser>> GamesMatchup::opponentUsers() const {
    const auto* team = pointerToFirst(teams, [](const auto& team) { return !holdsCurrentUser(&team); });
    return Found(team ? &team->users : nullptr);
}

std::optional<Decimal> GamesMatchup::currentUserWagerAmount() const {
    const GamesMatchupTeam* team = ownTeam();
    // For an invited player the invited team counts: with a stake of 20 and one friend in it, the
    // amount is 10. With neither membership nor invitation there is no amount.
    if (!holdsCurrentUser(team)) team = invitedTeam();
    if (!team) return std::nullopt;
    return team->wagerAmount * team->currentUserWagerPercentage();
}

GamesMatchupTeam GamesMatchup::currentUserSideTeam() const {
    const GamesMatchupTeam* team = ownTeam();
    if (holdsCurrentUser(team)) return *team;
    GamesMatchupTeam side{.id = ""};
    if (const GamesMatchupTeam* invited = invitedTeam()) side = *invited;
    // Works on a copy, so the matchup doesn't change. The percentage is taken before the player is
    // added: 1 in an empty team, 0.5 beside a friend.
    side.users.push_back(
        {.user = CorvaneUser::current(), .wagerPercentage = side.currentUserWagerPercentage()});
    return side;
}

GamesMatchupTeam GamesMatchup::opponentSideTeam() const {
    const GamesMatchupTeam* opponent = otherTeam();
    const GamesMatchupTeam* invited = invitedTeam();
    // For an invited player the opponent is whichever of the first two teams isn't the invited
    // one. Comparing addresses works because invitedTeam points into teams.
    if (!holdsCurrentUser(ownTeam()) && invited && teams.size() >= 2)
        opponent = invited == &teams[0] ? &teams[1] : &teams[0];
    return opponent ? *opponent : GamesMatchupTeam{.id = "tbd"};
}

// The order of the checks decides. Canceled wins over everything but missing teams, and a
// creator's open matchup is awaitingAcceptance before joining is considered.
GamesMatchupUserState GamesMatchup::currentUserState() const {
    using enum GamesMatchupUserState;
    if (teams.empty()) return noTeams;
    if (isCanceled()) return canceled;
    if (status == Status::open && holdsCurrentUser(team(0))) return awaitingAcceptance;
    if (canJoinInvitedTeam()) return canJoin;
    if (!isCurrentUserInMatchup() || status == Status::closed || status == Status::closedTie) return inactive;
    // The player is in one of the first two teams by now, so ownTeam isn't null. With
    // pendingOutcomes, a team that has reported waits for the other; one that hasn't is still
    // inProgress.
    return status == Status::pendingOutcomes && ownTeam()->outcome ? awaitingOpponentResults : inProgress;
}

bool GamesMatchup::isTeamMatchup() const {
    return (team(0) && team(0)->users.size() > 1) || (team(1) && team(1)->users.size() > 1);
}

bool GamesMatchup::isCanceled() const {
    return status == Status::canceledByOwner || status == Status::canceledDispute ||
           status == Status::canceledTimeout || status == Status::canceledThroughApi;
}

}  // namespace corvane
