#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"

// Who stands where in a matchup, as the player who is signed in sees it.
namespace corvane {

namespace {

using Groups = std::vector<CorvaneMatchupGroup>;

const CorvaneMatchupGroup* firstWith(const Groups& groups, const std::string& userId) {
    return firstWhere(groups, [&](const auto& group) { return group.participant(userId); });
}

const CorvaneMatchupGroup* firstWithout(const Groups& groups, const std::string& userId) {
    return firstWhere(groups, [&](const auto& group) { return !group.participant(userId); });
}

// The user who stands for the group: the given one, if they are in it.
const CorvaneUser* representative(const CorvaneMatchupGroup* group, const std::string& preferredId = "") {
    if (!group || group->participants.empty()) return nullptr;
    const CorvaneMatchupParticipant* preferred = group->participant(preferredId);
    return preferred ? &preferred->user : &group->participants.front().user;
}

const CorvaneReward* reward(const CorvaneMatchupParticipant* participant) {
    return participant && participant->tenantReward ? &*participant->tenantReward : nullptr;
}

}  // namespace

const CorvaneMatchupParticipant* CorvaneMatchupGroup::participant(const std::string& userId) const {
    return firstWhere(participants, [&](const auto& entry) { return entry.user.id == userId; });
}

const CorvaneMatchupParticipant* CorvaneMatchupGroup::currentUserParticipant() const {
    return participant(CorvaneUser::current().id);
}

const CorvaneUser* CorvaneMatchupGroup::currentUser() const {
    const CorvaneMatchupParticipant* entry = currentUserParticipant();
    return entry ? &entry->user : nullptr;
}

const CorvaneMatchupGroup* CorvaneMatchup::group(const std::string& containingUserId) const {
    const CorvaneMatchupGroup* own = firstWith(participantGroups, containingUserId);
    return own ? own : firstWithout(participantGroups, creatorId);
}

const CorvaneMatchupGroup* CorvaneMatchup::group(MatchupSide side) const {
    const std::string& id = CorvaneUser::current().id;
    if (side == MatchupSide::currentUser) return group(id);
    return isParticipant(id) ? firstWithout(participantGroups, id) : firstWith(participantGroups, creatorId);
}

const CorvaneMatchupGroup* CorvaneMatchup::joinedGroup() const {
    return firstWith(participantGroups, CorvaneUser::current().id);
}

bool CorvaneMatchup::isParticipant(const std::string& userId) const {
    return firstWith(participantGroups, userId);
}

bool CorvaneMatchup::isCurrentUserParticipant() const {
    return isParticipant(CorvaneUser::current().id);
}

bool CorvaneMatchup::isCurrentUserCreator() const {
    return creatorId == CorvaneUser::current().id;
}

bool CorvaneMatchup::bothSidesHaveParticipants() const {
    return currentUser() && opponentUser();
}

const CorvaneUser* CorvaneMatchup::currentUser() const {
    return representative(currentUserGroup(), CorvaneUser::current().id);
}

const CorvaneUser* CorvaneMatchup::opponentUser() const {
    return representative(opponentGroup(), creatorId);
}

const CorvaneUser* CorvaneMatchup::creatorOpponentUser() const {
    return representative(firstWithout(participantGroups, creator.id));
}

std::string CorvaneMatchup::participantNames(MatchupSide side, bool useYou) const {
    const CorvaneMatchupGroup* group = this->group(side);
    if (!group) return "";
    const std::string& id = CorvaneUser::current().id;
    std::string names;
    for (const CorvaneMatchupParticipant& entry : group->participants) {
        if (&entry != &group->participants.front()) names += ", ";
        names += useYou && entry.user.id == id ? "You" : entry.user.username;
    }
    return names;
}

std::optional<Decimal> CorvaneMatchup::currentUserWager() const {
    const CorvaneMatchupGroup* group = joinedGroup();
    return group ? group->currentUserParticipant()->wager : std::nullopt;
}

const CorvaneReward* CorvaneMatchup::tenantReward() const {
    for (const CorvaneMatchupGroup& group : participantGroups)
        for (const CorvaneMatchupParticipant& entry : group.participants)
            if (entry.tenantReward) return &*entry.tenantReward;
    return nullptr;
}

const CorvaneReward* CorvaneMatchup::creatorTenantReward() const {
    const CorvaneMatchupGroup* group = firstWith(participantGroups, creatorId);
    return group ? reward(group->participant(creatorId)) : nullptr;
}

}  // namespace corvane
