#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"

namespace corvane {

static constexpr auto category = "IRLCreateContest";

void GYPConfirmGameFlowViewModel::init() {
    selectedGame.onFailure([log = log](const std::exception& error) {
        log->error(std::string("Failed to load game by pk: ") + error.what(), category);
        return "This game isn't available at the moment.";
    });
    shareUrl.onFailure([log = log](const std::exception& error) {
        log->error(error.what(), category);
        return "Failed to create share link. Please try again.";
    });
    creating.onFailure([this](const std::exception& error) {
        const bool isDoubtful = dynamic_cast<const NotKnownYet*>(&error);
        alertOverlay =
            AlertOverlay{.message = isDoubtful ? "Matchup Not Confirmed Yet" : "Error Creating Matchup",
                         .subtitle = error.what(),
                         .actionTitle = "DONE"};
        return std::string(error.what());
    });

    const auto trackPlayStyle = [this] {
        analytics->trackEvent(playStyle() == PlayStyle::freeForAll ? "GYP_FreeForAll" : "GYP_Versus");
    };
    playStyle.onSet([trackPlayStyle](auto) { trackPlayStyle(); });
    trackPlayStyle();
    selectedGame.refresh();
}

Async<std::optional<GYPGame>> GYPConfirmGameFlowViewModel::fetchGame() {
    const auto data = co_await api->fetch(GraphSchema::GYPGameByIdQuery{.gameId = gameId});
    const auto games = data.gamesIrl();
    if (games.empty()) throw APIError("There is no such game");
    co_return GYPGame::from(games.front());
}

// --- The terms ---

void GYPConfirmGameFlowViewModel::termsAccepted() {
    if (selectedGame()) state = CreateMatchupState::enterBuyIn;
}

// --- The stake ---

Binding<Decimal> GYPConfirmGameFlowViewModel::atStakeAmount() {
    auto self = std::static_pointer_cast<GYPConfirmGameFlowViewModel>(shared_from_this());
    return {[self] { return self->amount(); }, [self](Decimal amount) { self->chosenAmount = amount; }};
}

bool GYPConfirmGameFlowViewModel::showInsufficientFundsError() const {
    return user->checkEligibility(amount()) == UserEligibility::insufficientFunds;
}

void GYPConfirmGameFlowViewModel::backTapped() {
    if (!creating.isLoading()) state = CreateMatchupState::choosePlayStyle;
}

void GYPConfirmGameFlowViewModel::continueTapped() {
    // A field that was just tapped is empty, and shows its amount again once it is left.
    if (state() != CreateMatchupState::enterBuyIn || limits().clamp(amount()) != amount()) return;
    switch (user->checkEligibility(amount())) {
        case UserEligibility::eligible:
            return createContest();
        case UserEligibility::insufficientFunds:
            showAddFundsScreen = true;
            return;
        case UserEligibility::verificationRequired:
            kycPresented = true;
    }
}

void GYPConfirmGameFlowViewModel::createContest() {
    constexpr int64_t mostPlayers = 20;
    const CreateGame game{.gameId = gameId,
                          .atStake = {.cashReward = amount()},
                          .playStyle = playStyle(),
                          .teamsCount = playStyle() == PlayStyle::freeForAll ? mostPlayers : 2};
    creating.start([this, game]() -> Async<> {
        const auto outcome = co_await money->confirm(game).send();
        createdContestId = outcome.answer();
        eventService->event.send(Event{.kind = Event::Kind::gamesMatchupCreated, .id = outcome.answer()});
        shareUrl.load();
        state = CreateMatchupState::share;
    });
}

// --- The invitation ---

Async<std::optional<std::string>> GYPConfirmGameFlowViewModel::makeLink() {
    const CorvaneUser player = user->currentUser.value();
    co_return co_await deeplinkService->makeDeeplink(ReferralDeeplink{
        .code = player.id, .referredByDisplayName = player.username, .gamesMatchupId = createdContestId()});
}

}  // namespace corvane
