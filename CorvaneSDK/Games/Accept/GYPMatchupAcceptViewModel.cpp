#include "CorvaneSDK/Games/Accept/GYPMatchupAcceptViewModel.hpp"

namespace corvane {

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

bool GYPMatchupAcceptViewModel::isFull(const CorvaneMatchupGroup& team) {
    constexpr std::size_t room = 20;
    return team.participants.size() >= room;
}

std::optional<std::string> GYPMatchupAcceptViewModel::groupIdToJoin(const CorvaneMatchup& matchup) const {
    for (const auto& group : matchup.participantGroups)
        if (matchup.isFreeForAll() ? group.participants.empty()
                                   : group.id == selectedTeamId() && !isFull(group))
            return group.id;
    return std::nullopt;
}

bool GYPMatchupAcceptViewModel::canAccept(const CorvaneMatchup& matchup) const {
    return matchup.isFreeForAll() || groupIdToJoin(matchup);
}

void GYPMatchupAcceptViewModel::acceptTapped(const CorvaneMatchup& matchup) {
    analytics->trackEvent(event(matchup, "Accept"));
    if (canAccept(matchup)) accept({.matchup = matchup, .groupId = groupIdToJoin(matchup)});
}

}  // namespace corvane
