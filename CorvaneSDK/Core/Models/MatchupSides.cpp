/*
 * Works out which group is the user's side and which the opponent's, and reads users, names,
 * wagers and rewards from the groups. Lookups go by user id through participantGroups, and the
 * first group that fits is taken. Someone who takes no part is still given a side, the first group
 * without the creator, and then faces the creator's group. sideOf() makes that choice, while
 * joinedGroup() finds nothing for such a user.
 */
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

// Who stands where in a matchup, as the player who is signed in sees it.
namespace corvane {

namespace {

using Groups = std::vector<CorvaneMatchupGroup>;

// Null when the user isn't in the group, which contains() turns into false.
const CorvaneMatchupParticipant* entryOf(const CorvaneMatchupGroup& group, const std::string& userId) {
    return pointerToFirst(group.participants, [&](const auto& entry) { return entry.user.id == userId; });
}

const CorvaneMatchupGroup* firstWith(const Groups& groups, const std::string& userId) {
    return pointerToFirst(groups, [&](const auto& group) { return group.contains(userId); });
}

// A group without participants fits too, since the user isn't in it. representative() then finds
// nobody there.
const CorvaneMatchupGroup* firstWithout(const Groups& groups, const std::string& userId) {
    return pointerToFirst(groups, [&](const auto& group) { return !group.contains(userId); });
}

// The user who stands for the group: the given one, if they are in it.
Found<CorvaneUser> representative(const CorvaneMatchupGroup* group, const std::string& preferredId = "") {
    if (!group || group->participants.empty()) return {};
    const CorvaneMatchupParticipant* preferred = entryOf(*group, preferredId);
    // front() may be read because empty groups were turned away above.
    return preferred ? preferred->user : group->participants.front().user;
}

}  // namespace

bool CorvaneMatchupGroup::contains(const std::string& userId) const {
    return entryOf(*this, userId);
}

Found<CorvaneMatchupParticipant> CorvaneMatchupGroup::participant(const std::string& userId) const {
    return Found(entryOf(*this, userId));
}

Found<CorvaneMatchupParticipant> CorvaneMatchupGroup::currentUserParticipant() const {
    return participant(CorvaneUser::current().id);
}

Found<CorvaneUser> CorvaneMatchupGroup::currentUser() const {
    const CorvaneMatchupParticipant* entry = entryOf(*this, CorvaneUser::current().id);
    return Found(entry ? &entry->user : nullptr);
}

std::string CorvaneMatchupGroup::participantNames(bool useYou) const {
    std::string names;
    for (const CorvaneMatchupParticipant& entry : participants) {
        // The first entry is told by its address, not its contents, so a later entry equal to it
        // still gets a comma.
        if (&entry != &participants.front()) names += ", ";
        names += useYou ? entry.user.displayName("You") : entry.user.username;
    }
    return names;
}

std::string CorvaneMatchupGroup::nameOr(const std::string& otherwise) const {
    // A missing name and an empty one are treated alike. Past this test the name is certain to be
    // set, so it can be dereferenced.
    return name.value_or("").empty() ? otherwise : *name;
}

const CorvaneMatchupGroup* CorvaneMatchup::sideOf(const std::string& userId) const {
    const CorvaneMatchupGroup* own = firstWith(participantGroups, userId);
    // With the creator in group A and nobody else in group B, an outsider is given B. Null if the
    // creator is in every group.
    return own ? own : firstWithout(participantGroups, creatorId);
}

const CorvaneMatchupGroup* CorvaneMatchup::sideOf(MatchupSide side) const {
    const std::string& id = CorvaneUser::current().id;
    if (side == MatchupSide::currentUser) return sideOf(id);
    // The counterpart of sideOf(id), so the two sides are never the same group. A participant
    // faces the first group they aren't in; further groups play no part. An outsider was given a
    // group without the creator, so here they get the one with the creator.
    return isParticipant(id) ? firstWithout(participantGroups, id) : firstWith(participantGroups, creatorId);
}

Found<CorvaneMatchupGroup> CorvaneMatchup::joinedGroup() const {
    return Found(firstWith(participantGroups, CorvaneUser::current().id));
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
    // False if either group is absent or has nobody in it.
    return currentUser() && opponentUser();
}

Found<CorvaneUser> CorvaneMatchup::currentUser() const {
    return representative(sideOf(MatchupSide::currentUser), CorvaneUser::current().id);
}

Found<CorvaneUser> CorvaneMatchup::opponentUser() const {
    // The creator speaks for the opponents if they are among them. If they are on the user's own
    // side, the first participant of the other group does.
    return representative(sideOf(MatchupSide::opponent), creatorId);
}

Found<CorvaneUser> CorvaneMatchup::creatorOpponentUser() const {
    return representative(firstWithout(participantGroups, creator.id));
}

std::string CorvaneMatchup::participantNames(MatchupSide side, bool useYou) const {
    const CorvaneMatchupGroup* group = sideOf(side);
    return group ? group->participantNames(useYou) : "";
}

std::optional<Decimal> CorvaneMatchup::currentUserWager() const {
    const auto group = joinedGroup();
    // joinedGroup() looked for the same id, so the participant is there whenever the group is.
    return group ? group->currentUserParticipant()->wager : std::nullopt;
}

Found<CorvaneReward> CorvaneMatchup::tenantReward() const {
    // The first reward in the order of groups and participants counts, whoever it belongs to.
    for (const CorvaneMatchupGroup& group : participantGroups)
        for (const CorvaneMatchupParticipant& entry : group.participants)
            if (entry.tenantReward) return *entry.tenantReward;
    return {};
}

Found<CorvaneReward> CorvaneMatchup::creatorTenantReward() const {
    const CorvaneMatchupGroup* group = firstWith(participantGroups, creatorId);
    if (!group) return {};
    // The group was chosen because the creator is in it, so the entry can't be null.
    const auto& reward = entryOf(*group, creatorId)->tenantReward;
    return Found(reward ? &*reward : nullptr);
}

}  // namespace corvane
