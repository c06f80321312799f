#include "CorvaneSDK/Core/Models/GamesStatement.hpp"

namespace corvane {

static std::string subjectOf(const GamesMatchupTeam& team) {
    if (team.users.empty()) return "The team";
    const bool isAlone = team.users.size() == 1;
    if (team.contains(CorvaneUser::current())) return isAlone ? "You" : "Your team";
    const std::string& first = team.users.front().user.username;
    return isAlone ? first : first + "'s team";
}

static std::string opponentOf(const GamesMatchupTeam& team, bool isOwn) {
    if (team.users.empty()) return "the opponent";
    if (team.users.size() > 1) return isOwn ? "your friends" : "their friends";
    const std::string& name = team.users.front().user.username;
    return name.empty() && !isOwn ? "their friend" : name;
}

std::string gamesStatement(const GamesMatchup& matchup) {
    const bool isOwn = matchup.isCurrentUserInMatchup() || matchup.canJoinInvitedTeam();
    const std::string subject = subjectOf(matchup.currentUserSideTeam());
    return subject + (subject.ends_with("eam") ? " wins" : " win") + " if " + (isOwn ? "you" : "they") +
           " beat " + opponentOf(matchup.opponentSideTeam(), isOwn) + " at " + matchup.game.name;
}

}  // namespace corvane
