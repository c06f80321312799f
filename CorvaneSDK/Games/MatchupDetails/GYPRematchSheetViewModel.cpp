/*
 * Creates a matchup like the former one and invites those who played in it. rematchTapped goes
 * through the first steps to the creation, which is given createdMatchupId to fill and
 * inviteFormerPlayers to go on with; that reads the new matchup back and shares it. The two stages
 * fail separately, so the inviting can be tried again without creating another matchup.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPRematchSheetViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SharingRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

// The handlers are attached before refresh starts the loading, so its outcome finds them in place.
// Rewards are loaded only for a matchup that had one, which is why onSet may dereference the
// former reward.
void GYPRematchSheetViewModel::init() {
    rewards.onFailure(LoggedFailure{.log = "Failed to load rewards: ",
                                    .player = "The rewards couldn't be loaded. Please try again."});
    rewards.onSet([this](const auto&) {
        // Under another id: no reward can be won twice.
        const CorvaneReward before = *former.creatorTenantReward();
        selectedReward = firstWhere(rewards(), [&](const CorvaneReward& reward) {
            return reward.title == before.title && reward.descriptor == before.descriptor;
        });
    });
    creating.onFailure([this](const std::exception& error) {
        log->error(std::string("error creating matchup ") + error.what(), "Corvane");
        if (dynamic_cast<const NotKnownYet*>(&error) && isForReward())
            rewards.load();  // the chosen one may have been put up
        alertOverlay = creationFailure(error);
        return std::string(error.what());
    });
    inviting.onFailure(LoggedFailure{.log = "Failed to share rematch: "});
    if (isForReward()) rewards.refresh();
}

// --- What is at stake ---

Decimal GYPRematchSheetViewModel::buyIn() const {
    const auto& extension = former.recreationGameExtension;
    return extension ? extension->buyInAmount : 0;
}

Async<std::vector<CorvaneReward>> GYPRematchSheetViewModel::fetchRewards() const {
    const auto provider = rewardsService->provider;
    if (!provider) co_return {};
    co_return co_await answerInTime([provider] { return provider->availableRewards(); });
}

void GYPRematchSheetViewModel::rematchTapped() {
    // With createdMatchupId set, another tap must not create a second matchup; at most the
    // inviting is left to do.
    if (createdMatchupId() || !former.recreationGameExtension || (isForReward() && !selectedReward())) return;
    const CreateGame game{
        .gameId = former.recreationGameExtension->gameId,
        .atStake =
            isForReward() ? RewardType{.tenantReward = selectedReward()} : RewardType{.cashReward = buyIn()},
        .playStyle = former.isFreeForAll() ? PlayStyle::freeForAll : PlayStyle::groupVsGroup,
        .teamsCount = std::ssize(former.participantGroups),
    };
    // Keeps its own copy of game, as it may run after rematchTapped has returned.
    const auto create = [this, game] {
        return createAndGoOn(money->confirm(game), listener, Event::Kind::gamesMatchupCreated,
                             createdMatchupId, [this] { inviteFormerPlayers(); });
    };
    startOnce(creating, alertOverlay, [=, this] { return afterFirstSteps(firstStep, game.terms(), create); });
}

// --- The others ---

void GYPRematchSheetViewModel::inviteFormerPlayers() {
    if (areInvited() || !createdMatchupId()) return;
    inviting.start([this]() -> Async<> {
        co_await shareWithFormerPlayers(*createdMatchupId());
        areInvited = true;
    });
}

// Takes the id by value, so the coroutine holds its own copy across the waits. The rematch is
// fetched because invitations() needs the ids of its sides, which are not those of the former
// ones.
Async<> GYPRematchSheetViewModel::shareWithFormerPlayers(std::string matchupId) {
    const PlayersVisit visit;
    const auto rematch = co_await fetchMatchup(api, matchupId, user->userId());
    visit.requireStillHere();
    if (!rematch || !co_await api->mutation(ShareContest{matchupId, invitations(*rematch)}))
        throw APIError("Please try again, or invite them yourself.");
}

// The former side decides where a player belongs, the new matchup gives the id. After ann and bob
// against you and dana, dana gets the id of your new side, ann and bob that of the other. In a
// free for all, or where the new side is missing, the invitation carries the player alone.
std::vector<ShareItem> GYPRematchSheetViewModel::invitations(const CorvaneMatchup& rematch) const {
    const auto own = rematch.currentUserGroup(), other = rematch.opponentGroup();
    std::vector<ShareItem> invitations;
    for (const CorvaneMatchupGroup& side : former.participantGroups)
        for (const CorvaneMatchupParticipant& player : side.participants) {
            if (player.user == CorvaneUser::current()) continue;
            const auto& place = side.containsCurrentUser() ? own : other;
            if (former.isFreeForAll() || !place)
                invitations.push_back({ShareItem::User{player.user}});
            else
                invitations.push_back({ShareItem::TeamUser{player.user, place->id}});
        }
    return invitations;
}

}  // namespace corvane
