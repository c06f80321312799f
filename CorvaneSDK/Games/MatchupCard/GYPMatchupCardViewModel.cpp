/*
 * Turns one matchup into the texts, the status colour and the avatar rows of its card. A side is
 * flattened by itemsOf and then cut to its room, by shown for a row of pictures or by sideText for
 * a line of names. Free for all takes one player per group instead, and its title is written from
 * that cut row. Nothing is kept between calls: the result follows from matchup and the signed-in
 * user.
 */
#include "CorvaneSDK/Games/MatchupCard/GYPMatchupCardViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Items = GYPMatchupCardViewModel::Items;

static constexpr std::size_t roomForAll = 5, roomForSide = 2;

static Items itemsOf(const std::optional<CorvaneMatchupGroup>& side) {
    Items items;
    if (side)
        for (const CorvaneMatchupParticipant& participant : side->participants)
            items.push_back({participant.user});
    return items;
}

// Swaps the signed-in player with whoever is first, before the cut, so a long list can't hide
// them. The last place is given up for the count, hence the + 1: 7 players with room for 5 leave 4
// pictures and a last item with 7 - 5 + 1 = 3.
static Items shown(Items items, std::size_t room) {
    auto own = std::ranges::find(items, CorvaneUser::current(), &ParticipantsCarouselItem::user);
    if (own != items.end()) std::swap(*own, items.front());
    if (items.size() > room) {
        std::size_t hidden = items.size() - room + 1;
        items.resize(room);
        items.back().remainingAmount = std::int64_t(hidden);
    }
    return items;
}

static std::string names(const Items& items) {
    std::string all;
    // An item with a count prints that count and leaves its user unnamed.
    for (const auto& [user, remainingAmount] : items) {
        if (!all.empty()) all += ", ";
        all +=
            remainingAmount > 0 ? "+" + std::to_string(remainingAmount) : user.displayName(localized("You"));
    }
    return all;
}

// Beside names there is room for a number, so it hides none of them.
static std::string sideText(const CorvaneMatchupGroup& side) {
    Items items = itemsOf(side);
    if (items.empty()) return localized("TBD");
    if (items.size() > roomForSide) {
        // The item after the last name only carries the number: 5 players give two names and "+3".
        items[roomForSide].remainingAmount = std::int64_t(items.size() - roomForSide);
        items.resize(roomForSide + 1);
    }
    return names(items);
}

CorvaneColor GYPMatchupCardViewModel::statusColor() const {
    return matchup.status == CorvaneMatchupStatus::pendingOutcomes ? CorvaneColor::corvaneTertiary
                                                                   : CorvaneColor::onSurfaceVariant;
}

std::string GYPMatchupCardViewModel::titleText() const {
    if (matchup.subtype == CorvaneMatchupSubtype::freeForAll) return names(groupItems());
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    return own && other ? sideText(*own) + " vs " + sideText(*other) : "";
}

std::string GYPMatchupCardViewModel::playStyleText() const {
    return localized(matchup.subtype == CorvaneMatchupSubtype::freeForAll ? "Free for All" : "Versus");
}

std::string GYPMatchupCardViewModel::atStakeText() const {
    // A reward goes before money: the wager is looked at when there is none.
    if (const auto reward = matchup.creatorTenantReward()) return uppercased(reward->title);
    std::optional<Decimal> wager = matchup.currentUserWager();
    return wager == Decimal(0) ? "" : formattedMoney(wager.value_or(0)) + " MATCHUP";
}

Items GYPMatchupCardViewModel::currentUserSideItems() const {
    return shown(itemsOf(matchup.currentUserGroup()), roomForSide);
}
Items GYPMatchupCardViewModel::opponentSideItems() const {
    return shown(itemsOf(matchup.opponentGroup()), roomForSide);
}
Items GYPMatchupCardViewModel::groupItems() const {
    // Groups without players are passed over, since front() needs one.
    Items items;
    for (const CorvaneMatchupGroup& group : matchup.participantGroups)
        if (!group.participants.empty()) items.push_back({group.participants.front().user});
    return shown(items, roomForAll);
}

}  // namespace corvane
