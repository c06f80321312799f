/*
 * Keeps the player's choice of side and the term being explained, tracks what is tapped, and
 * decides which group an acceptance goes to. The group is worked out anew from the matchup passed
 * in, so a choice made earlier counts only while that group exists and has room.
 */
#include "CorvaneSDK/Games/Accept/GYPMatchupAcceptViewModel.hpp"

namespace corvane {

// The kind of game goes in front, so "Join" becomes "GYP_FFAJoin" in a free-for-all and
// "GYP_VSJoin" otherwise.
static std::string event(const CorvaneMatchup& matchup, const std::string& name) {
    return (matchup.isFreeForAll() ? "GYP_FFA" : "GYP_VS") + name;
}

void GYPMatchupAcceptViewModel::screenViewed(const CorvaneMatchup& matchup) const {
    analytics->trackScreen(event(matchup, "Join"));
}

void GYPMatchupAcceptViewModel::declineTapped(const CorvaneMatchup& matchup) const {
    analytics->trackEvent(event(matchup, "Decline"));
}

void GYPMatchupAcceptViewModel::select(const CorvaneMatchup& matchup, const std::string& teamId) {
    const auto own = matchup.currentUserGroup();
    analytics->trackEvent(own && own->id == teamId ? "GYP_VSJoinTeam1" : "GYP_VSJoinTeam2");
    selectedTeamId = teamId;
}

void GYPMatchupAcceptViewModel::showMoreInfo(GYPGameTerms::Category category) {
    modalCategory = category;
    analytics->trackEvent(GYPGameTerms::moreInfoEvent(category));
}

// --- Where there is room ---

// A backend may add places, too; then it says itself which it is.
std::string GYPMatchupAcceptViewModel::freePlace(const CorvaneMatchup& matchup) {
    // An empty string means that no group is without players.
    const auto free =
        firstWhere(matchup.participantGroups, [](const auto& group) { return group.participants.empty(); });
    return free ? free->id : "";
}

// In a free-for-all the first free group is used whether or not the player has tapped for a place;
// otherwise the selected team is.
std::optional<std::string> GYPMatchupAcceptViewModel::groupIdToJoin(const CorvaneMatchup& matchup) const {
    const std::string chosen = matchup.isFreeForAll() ? freePlace(matchup) : selectedTeamId().value_or("");
    const auto group =
        firstWhere(matchup.participantGroups, [&](const auto& group) { return group.id == chosen; });
    return group && !isFull(*group) ? std::optional(chosen) : std::nullopt;
}

// A free-for-all needs no group id, so accept() may get an empty one there.
bool GYPMatchupAcceptViewModel::canAccept(const CorvaneMatchup& matchup) const {
    return closedReason(matchup).empty() && (matchup.isFreeForAll() || groupIdToJoin(matchup));
}

void GYPMatchupAcceptViewModel::acceptTapped(const CorvaneMatchup& matchup) {
    analytics->trackEvent(event(matchup, "Accept"));
    if (canAccept(matchup)) accept({.matchup = matchup, .groupId = groupIdToJoin(matchup)});
}

}  // namespace corvane
