/*
 * Keeps a local arrangement of players next to the matchup that the subscription delivers. Moves
 * and removals change only groups; update sends them after the location question and a check that
 * the players are still the same. News from the server passes through matchupChanged, which
 * decides whether the local arrangement stands or gives way. Failures end up in updating, which
 * the screen shows.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPManageMatchupViewModel.hpp"

#include "CorvaneSDK/Core/Components/Matchups/CreatorsDecision.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Games/MatchupDetails/SamePlayers.hpp"

namespace corvane {

void GYPManageMatchupViewModel::init() {
    // Set before refresh, so that the first matchup to arrive fills groups.
    matchup.onSet([this](const auto& before) { matchupChanged(before); });
    updating.onFailure(LoggedFailure{.log = "Failed to update matchup users: "});
    matchup.refresh();
}

AsyncStream<Update<MatchupByIdFiringQuery>> GYPManageMatchupViewModel::updates() const {
    return api->subscriptionFiringQuery(
        MatchupByIdFiringQuery{.id = matchupId, .currentUserId = CorvaneUser::current().id});
}

// --- Who plays where ---

// The same news again must not undo what was moved meanwhile, and no other may do so in silence.
void GYPManageMatchupViewModel::matchupChanged(const std::optional<CorvaneMatchup>& before) {
    if (!matchup()) {
        updating.errorMessage = "No matchup found";
        return;
    }
    const auto& latest = matchup()->participantGroups;
    if (before) {
        // Say ann was in A and has been moved to B here. News with her still in A changes nothing
        // and returns early. News that bob has joined differs from both, so the move is dropped
        // with a message. News that has her in B is what was arranged, and is taken over quietly.
        const auto then = places(before->participantGroups), now = places(latest);
        if (now == then) return;
        const auto arranged = places(groups());
        if (arranged != then && arranged != now) updating.errorMessage = playersHaveChanged().what();
    }
    groups = latest;
}

bool GYPManageMatchupViewModel::isFreeForAll() const {
    return matchup() && matchup()->isFreeForAll();
}

std::string GYPManageMatchupViewModel::gameName() const {
    const auto& extension = matchup() ? matchup()->recreationGameExtension : std::nullopt;
    return extension ? extension->game.name : "Game";
}

std::optional<CorvaneMatchupGroup> GYPManageMatchupViewModel::team(MatchupSide side) const {
    // The side is settled by the matchup as delivered, and only its id is looked up in groups.
    // Otherwise the columns would trade places once the player moves their own card.
    const auto original = matchup() ? matchup()->group(side) : Found<CorvaneMatchupGroup>();
    if (!original) return std::nullopt;
    return firstWhere(groups(), [&](const auto& group) { return group.id == original->id; });
}

std::vector<CorvaneUser> GYPManageMatchupViewModel::allParticipants() const {
    std::vector<CorvaneUser> all;
    for (const auto& group : groups())
        for (const auto& participant : group.participants) all.push_back(participant.user);
    return all;
}

bool GYPManageMatchupViewModel::move(const std::string& userId, MatchupSide side) {
    const auto target = team(side);
    const auto source = firstWhere(groups(), [&](const auto& group) { return group.contains(userId); });
    if (!target || !source || source->id == target->id) return false;
    // A copy, taken before the loop below erases the original.
    auto player = *source->participant(userId);
    player.wager = std::nullopt;
    groups.modify([&](std::vector<CorvaneMatchupGroup>& all) {
        for (auto& group : all) {
            std::erase_if(group.participants, [&](const auto& entry) { return entry.user.id == userId; });
            if (group.id == target->id) group.participants.push_back(player);
        }
    });
    return true;
}

bool GYPManageMatchupViewModel::remove(const std::string& userId) {
    if (userId == CorvaneUser::current().id) {
        updating.errorMessage = "You cannot delete yourself.";
        return false;
    }
    groups.modify([&](std::vector<CorvaneMatchupGroup>& all) {
        // In free for all a player is a side, so the whole group goes; a team stays, even when
        // empty.
        if (isFreeForAll())
            std::erase_if(all, [&](const auto& group) { return group.contains(userId); });
        else
            for (auto& group : all)
                std::erase_if(group.participants, [&](const auto& entry) { return entry.user.id == userId; });
    });
    return true;
}

Async<bool> GYPManageMatchupViewModel::send(UpdateRecreationalMatchupGroups arrangement) {
    try {
        co_return co_await api->mutation(std::move(arrangement));
    } catch (const APIError& error) {
        if (!answerWasLost(error)) throw;
        // The change may have been made although no answer came, so the matchup is fetched again
        // to show what holds.
        matchup.refresh();
        throw std::runtime_error(lostDecision);
    }
}

void GYPManageMatchupViewModel::update() {
    if (!matchup()) return;
    // Both are copied at the tap: news that replaces the member groups meanwhile can't alter what
    // is sent.
    updating.start([this, arranged = *matchup(), groups = groups()]() -> Async<> {
        isAskingForPlace = true;
        co_await location->requestWhenInUseAuthorization();
        // After leave nothing more may happen, so this comes before the flag and the request.
        if (co_await taskCancelled()) co_return;
        isAskingForPlace = false;
        co_await location->requestLocation();
        co_await requireSamePlayers(arranged, matchup, api);  // who has joined would lose their place
        success = co_await send({matchupId, groups});
        if (!success()) throw std::runtime_error("Failed to update groups. Please try again later");
    });
}

void GYPManageMatchupViewModel::leave() {
    // Once the question is answered, the update runs on.
    if (!isAskingForPlace()) return;
    isAskingForPlace = false;
    updating.abandon();
}

}  // namespace corvane
