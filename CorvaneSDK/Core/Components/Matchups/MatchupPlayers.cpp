/*
 * Gathers the players of one side, of all sides or the first of each, and passes each list through
 * one shared step that orders it and cuts it to size. The text of names works on a list that is
 * already cut.
 */
#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"

#include <algorithm>

#include "Platform/Storage/Localized.hpp"

namespace corvane {

static MatchupPlayers shown(MatchupPlayers players, std::size_t room) {
    const auto own = std::ranges::find(players, CorvaneUser::current(), &ParticipantsCarouselItem::user);
    // This comes before the cut, or the player's own entry could be lost among those that don't
    // fit.
    if (own != players.end()) std::swap(*own, players.front());
    if (players.size() > room) {
        // The last visible place gives way to the count, so its player is counted too: 5 players
        // with room for 3 leave two names and 5 - 3 + 1 = 3 others.
        const std::size_t hidden = players.size() - room + 1;
        players.resize(room);
        // With room for 0 the list is empty by now, and back() needs an element.
        if (!players.empty()) players.back().remainingAmount = std::int64_t(hidden);
    }
    return players;
}

static void add(const CorvaneMatchupGroup& side, MatchupPlayers& players) {
    for (const CorvaneMatchupParticipant& participant : side.participants)
        players.push_back({participant.user});
}

MatchupPlayers shownPlayers(const std::optional<CorvaneMatchupGroup>& side, std::size_t room) {
    MatchupPlayers players;
    if (side) add(*side, players);
    return shown(std::move(players), room);
}

MatchupPlayers playersOfAllSides(const CorvaneMatchup& matchup, std::size_t room) {
    MatchupPlayers players;
    for (const CorvaneMatchupGroup& side : matchup.participantGroups) add(side, players);
    return shown(std::move(players), room);
}

MatchupPlayers firstOfEachSide(const CorvaneMatchup& matchup, std::size_t room) {
    MatchupPlayers players;
    for (const CorvaneMatchupGroup& group : matchup.participantGroups)
        if (!group.participants.empty()) players.push_back({group.participants.front().user});
    return shown(std::move(players), room);
}

std::string namesOf(const MatchupPlayers& players) {
    std::string all;
    for (const auto& [user, remainingAmount] : players) {
        if (!all.empty()) all += ", ";
        all += remainingAmount > 0 ? othersText(remainingAmount) : user.displayName(localized("You"));
    }
    return all;
}

}  // namespace corvane
