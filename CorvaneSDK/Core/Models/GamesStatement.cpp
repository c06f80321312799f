/*
 * Writes the sentence that says who wins a game if they beat whom. Both kinds of matchup are first
 * reduced to two sides, each a list of names and a mark for the reader's own, and then share the
 * same wording. Whether the reader is involved chooses between "you" and "they".
 */
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"

namespace corvane {

namespace {

struct Side {
    std::vector<std::string> names;
    bool isOwn = false;  // of whoever reads it
};

// A template because the two kinds of matchup have different member types; each needs only a user.
template <class Member>
Side sideOf(const std::vector<Member>& members) {
    Side side;
    for (const Member& member : members) {
        side.names.push_back(member.user.username);
        if (member.user == CorvaneUser::current()) side.isOwn = true;
    }
    return side;
}

std::string winning(const Side& side) {
    if (side.names.empty()) return "The team wins";
    const bool isAlone = side.names.size() == 1;
    if (side.isOwn) return isAlone ? "You win" : "Your team wins";
    return side.names.front() + (isAlone ? " win" : "'s team wins");
}

// Only a lone opponent is named; several become friends, of the reader or of the players. An
// onlooker sees "their friend" where the name is empty.
std::string beaten(const Side& side, bool isOwnMatchup) {
    if (side.names.empty()) return "the opponent";
    if (side.names.size() > 1) return isOwnMatchup ? "your friends" : "their friends";
    const std::string& name = side.names.front();
    return name.empty() && !isOwnMatchup ? "their friend" : name;
}

std::string sentence(const Side& side, const Side& other, bool isOwnMatchup, const std::string& game) {
    return winning(side) + " if " + (isOwnMatchup ? "you" : "they") + " beat " + beaten(other, isOwnMatchup) +
           " at " + game;
}

}  // namespace

// An invited player who can still join is addressed as "you" as well.
static bool concernsReader(const GamesMatchup& matchup) {
    return matchup.isCurrentUserInMatchup() || matchup.canJoinInvitedTeam();
}

std::pair<GamesMatchupTeam, GamesMatchupTeam> sidesOf(const GamesMatchup& matchup) {
    // A matchup without teams goes this way too, since teams[0] below needs one;
    // currentUserSideTeam then puts the reader on a side of their own.
    if (concernsReader(matchup) || matchup.teams.empty())
        return {matchup.currentUserSideTeam(), matchup.opponentSideTeam()};
    // An onlooker's opponentTeam is the second team, so this pairs it with the first.
    const auto other = matchup.opponentTeam();
    return {matchup.teams[0], other ? *other : GamesMatchupTeam{.id = "tbd"}};
}

std::string gamesStatement(const GamesMatchup& matchup) {
    const auto [own, other] = sidesOf(matchup);
    return sentence(sideOf(own.users), sideOf(other.users), concernsReader(matchup), matchup.game.name);
}

std::string gamesStatement(const CorvaneMatchup& matchup) {
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    if (!own || !other) return "";
    Side side = sideOf(own->participants);
    // Only the local list grows, which changes the wording: an empty group gives "You win", while
    // one that already holds ann gives "Your team wins".
    if (!side.isOwn && matchup.status == CorvaneMatchupStatus::open) {  // what holds once they have joined
        side.names.push_back(CorvaneUser::current().username);
        side.isOwn = true;
    }
    const auto& extension = matchup.recreationGameExtension;
    return sentence(side, sideOf(other->participants), side.isOwn,
                    extension ? extension->game.name : "the game");
}

}  // namespace corvane
