/*
 * Holds the state of the confirm flow and turns taps into a matchup. init loads game and rewards;
 * accepted terms lead to the buy in, and continuing there checks the stake and calls
 * createContest. When that succeeds, invite loads the share link and moves on to the last step.
 * The creation can stop halfway for the permissions popup, and is then started again from
 * continueTapped.
 */
#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"

#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionPrimer.hpp"
#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/GYPGameByIdQuery.hpp"

namespace corvane {

using enum GYPPayoutFormat;

static constexpr auto category = "IRLCreateContest";

std::string title(PlayStyle style) {
    return style == PlayStyle::freeForAll ? "Free For All" : "Versus";
}

std::string title(GYPPayoutFormat format) {
    return format == rewards ? "Rewards" : "Cash";
}

void GYPConfirmGameFlowViewModel::init() {
    // A host may suggest anything.
    if (chosenAmount()) chosenAmount = limits().clamp(chosenAmount()->rounded(2));
    // The handlers are set before the two refreshes below, so the first answers already meet them.
    selectedGame.onFailure(LoggedFailure{.log = "Failed to load game by pk: ",
                                         .player = "This game isn't available at the moment."});
    allRewards.onFailure(LoggedFailure{.log = "Failed to load rewards: ", .category = category});
    // Runs for each new list, so a reload can switch the payout between rewards and cash.
    allRewards.onSet([this](const auto&) { payoutFormat = canChooseReward() ? rewards : cash; });
    shareUrl.onFailure(LoggedFailure{.player = "Failed to create share link. Please Try again."});
    creating.onFailure([this](const std::exception& error) {
        log->error(std::string("error creating matchup ") + error.what(), category);
        // NotKnownYet leaves open whether the matchup came about, so the rewards on offer may be
        // out of date.
        if (dynamic_cast<const NotKnownYet*>(&error) && payoutFormat() == rewards)
            allRewards.refresh();  // the chosen one may have been put up
        alertOverlay = creationFailure(error);
        return std::string(error.what());
    });

    const auto trackPlayStyle = [this] {
        analytics->trackEvent(playStyle() == PlayStyle::freeForAll ? "GYP_FreeForAll" : "GYP_Versus");
    };
    playStyle.onSet([trackPlayStyle](auto) { trackPlayStyle(); });
    // Called once by hand, so that the style the flow starts with is tracked and not just later
    // changes.
    trackPlayStyle();
    selectedGame.refresh();
    allRewards.refresh();
}

Async<std::optional<GYPGame>> GYPConfirmGameFlowViewModel::fetchGame() {
    const auto data = co_await api->fetch(GraphSchema::GYPGameByIdQuery{.gameId = gameId});
    const auto games = data.gamesIrl();
    // Thrown rather than returned as nothing, so that an unknown id ends in the failure message
    // set in init().
    if (games.empty()) throw APIError("There is no such game");
    co_return GYPGame::from(games.front());
}

// --- The terms ---

GYPGameTerms GYPConfirmGameFlowViewModel::terms() const {
    const bool isFreeForAll = playStyle() == PlayStyle::freeForAll;
    return {
        .game = selectedGame(),
        .subtype = isFreeForAll ? CorvaneMatchupSubtype::freeForAll : CorvaneMatchupSubtype::groupVsGroup};
}

std::string GYPConfirmGameFlowViewModel::payoutTitle() const {
    return payoutFormat() == rewards ? "Rewards & Discounts" : terms().payoutFormatTitle();
}

void GYPConfirmGameFlowViewModel::termsAccepted() {
    // Without a loaded game the tap does nothing, and the buy in is never reached without one this
    // way.
    if (selectedGame()) state = CreateMatchupState::enterBuyIn;
}

void GYPConfirmGameFlowViewModel::trackMoreInfoPressed(Category category) {
    modalCategory = category;
    analytics->trackEvent(GYPGameTerms::moreInfoEvent(category));
}

// --- The stake ---

Binding<Decimal> GYPConfirmGameFlowViewModel::atStakeAmount() {
    // Both closures share ownership, so the binding can outlive the view that asked for it. The
    // model itself must be held by a shared_ptr, or shared_from_this throws.
    auto self = std::static_pointer_cast<GYPConfirmGameFlowViewModel>(shared_from_this());
    return {[self] { return self->amount(); }, [self](Decimal amount) { self->chosenAmount = amount; }};
}

bool GYPConfirmGameFlowViewModel::showInsufficientFundsError() const {
    return user->checkEligibility(amount()) == UserEligibility::insufficientFunds;
}

Async<std::vector<CorvaneReward>> GYPConfirmGameFlowViewModel::fetchRewards() {
    // An empty list is a normal answer here and not a failure. The provider isn't asked at all.
    if (!co_await config->isFreeToPlayAvailable()) co_return {};
    co_return co_await answerInTime(
        [provider = rewardsService->provider] { return provider->availableRewards(); });
}

void GYPConfirmGameFlowViewModel::backTapped() {
    // While a creation is running its step must stay, as success moves the state on to share.
    if (!creating.isLoading()) state = CreateMatchupState::choosePlayStyle;
}

void GYPConfirmGameFlowViewModel::continueTapped() {
    // Also called when the permissions popup closes. Outside the buy in step a call has no effect,
    // so a late tap can't create a second matchup after the invitation has opened.
    if (state() != CreateMatchupState::enterBuyIn) return;
    payoutFormat() == rewards ? playForReward() : playForCash();
}

void GYPConfirmGameFlowViewModel::playForCash() {
    // With limits of 1 to 100, an amount of 250 is set to 100 and nothing is created until the
    // player continues again. An amount of 0 is left as it is, and nothing is created either.
    if (const Decimal allowed = limits().clamp(amount()); allowed != amount()) {
        // A field that was just tapped is empty, and shows its amount again once it is left. Otherwise the limits have
        // changed, and the player sees first what they can put up.
        if (!amount().isZero()) chosenAmount = allowed;
        return;
    }
    chosenAmount = amount();  // stays, whatever is suggested while something else has to come first
    createContest({.cashReward = amount()});
}

// A missing reward ends in an alert, and the player stays on the same step.
void GYPConfirmGameFlowViewModel::playForReward() {
    if (!selectedReward())
        alertOverlay =
            AlertOverlay{.message = "Please select your reward before continuing", .actionTitle = "OK"};
    else
        createContest({.tenantReward = selectedReward()});
}

void GYPConfirmGameFlowViewModel::createContest(const RewardType& atStake) {
    constexpr int64_t mostPlayers = 20;
    // In a free for all each player counts as a team, so there is room for 20; versus has two
    // sides. The lambda below copies this value, as it runs after this method has returned.
    const CreateGame game{.gameId = gameId,
                          .atStake = atStake,
                          .playStyle = playStyle(),
                          .teamsCount = playStyle() == PlayStyle::freeForAll ? mostPlayers : 2};
    const auto create = [this, game]() -> Async<> {
        const auto attempt = money->confirm(game);
        showPermissionsPopup = isPermissionPrimerDue();
        // Leaves before createAndGoOn, so nothing has been created yet. Closing the popup leads
        // through continueTapped() back to here, and the creation goes on once the primer is no
        // longer due.
        if (showPermissionsPopup()) co_return;
        co_await createAndGoOn(attempt, listener, Event::Kind::gamesMatchupCreated, createdContestId,
                               [this] { invite(); });
    };
    // create is handed over and not called here: it has its turn after the first steps. Its
    // progress and failure show in creating, whose handler from init() sets the alert.
    startOnce(creating, alertOverlay, [=, this] { return afterFirstSteps(firstStep, game.terms(), create); });
}

void GYPConfirmGameFlowViewModel::invite() {
    // Loading starts before the step changes, so the link is already on its way when the share
    // step appears. createdContestId has to be set by then.
    shareUrl.load();
    state = CreateMatchupState::share;
}

// --- The invitation ---

Async<std::optional<std::string>> GYPConfirmGameFlowViewModel::makeLink() {
    // A copy, so that the id and name in the link belong to the same player even if the current
    // user changes during the wait.
    const CorvaneUser player = user->currentUser.value();
    co_return co_await deeplinkService->makeDeeplink(ReferralDeeplink{
        .code = player.id, .referredByDisplayName = player.username, .gamesMatchupId = createdContestId()});
}

}  // namespace corvane
