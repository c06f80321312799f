/*
 * Turns a games matchup into the texts, colour and avatar rows of its card, seen from the
 * signed-in player. Free-for-alls are told as one list of names, other matchups as two sides. The
 * same limits on shown players serve the avatar rows and the titles.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCardViewModel.hpp"

#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

static constexpr std::size_t roomForAll = 5, roomForSide = 2;

// Beside names there is room for a number, so it hides none of them.
static std::string sideText(const CorvaneMatchupGroup& side) {
    MatchupPlayers players;
    for (const auto& participant : side.participants) players.push_back({participant.user});
    if (players.empty()) return localized("TBD");
    // Index roomForSide exists only because the size is greater. With four players, the entry at
    // index 2 gets a remainingAmount of 2 and the list is cut to three: two names and the count.
    if (players.size() > roomForSide) {
        players[roomForSide].remainingAmount = std::int64_t(players.size() - roomForSide);
        players.resize(roomForSide + 1);
    }
    return namesOf(players);
}

CorvaneColor GYPMatchupCardViewModel::statusColor() const {
    return matchup.status == CorvaneMatchupStatus::pendingOutcomes ? CorvaneColor::corvaneTertiary
                                                                   : CorvaneColor::onSurfaceVariant;
}

std::string GYPMatchupCardViewModel::titleText() const {
    if (matchup.isFreeForAll()) return namesOf(groupItems());
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    // Both sides have to be known; with one missing the title stays empty rather than naming half
    // a matchup.
    return own && other ? sideText(*own) + " vs " + sideText(*other) : "";
}

std::string GYPMatchupCardViewModel::playStyleText() const {
    return localized(matchup.isFreeForAll() ? "Free for All" : "Versus");
}

// A reward takes precedence over money. Otherwise the player's own wager counts before the game's
// buy-in, and a stake of exactly zero leaves the text empty.
std::string GYPMatchupCardViewModel::atStakeText() const {
    if (const auto reward = matchup.creatorTenantReward()) return uppercased(reward->title);
    std::optional<Decimal> stake = matchup.currentUserWager();
    if (!stake && matchup.recreationGameExtension)  // what whoever takes no part yet would pay
        stake = matchup.recreationGameExtension->buyInAmount;
    return stake == Decimal(0) ? "" : formattedMoney(stake.value_or(0)) + " MATCHUP";
}

MatchupPlayers GYPMatchupCardViewModel::currentUserSideItems() const {
    return shownPlayers(matchup.currentUserGroup(), roomForSide);
}
MatchupPlayers GYPMatchupCardViewModel::opponentSideItems() const {
    return shownPlayers(matchup.opponentGroup(), roomForSide);
}
MatchupPlayers GYPMatchupCardViewModel::groupItems() const {
    return firstOfEachSide(matchup, roomForAll);
}

}  // namespace corvane
