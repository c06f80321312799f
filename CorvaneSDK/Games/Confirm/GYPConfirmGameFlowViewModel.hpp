#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

std::string title(PlayStyle style);

// A player has chosen a game: they say how it is played, put up their stake, and invite the others.
class GYPConfirmGameFlowViewModel : public ObservableObject {
 public:
    enum class CreateMatchupState : uint8_t { choosePlayStyle, enterBuyIn, share };
    // What can be explained on the way.
    enum class Category : uint8_t { game, objective, results, payout, currentPayout, format, buyIn };

    GYPConfirmGameFlowViewModel(std::string gameId, std::optional<Decimal> atStakeAmount)
        : gameId(std::move(gameId)), chosenAmount(this, atStakeAmount) {}
    void init();

    Published<CreateMatchupState> state{this, CreateMatchupState::choosePlayStyle};
    Loaded<std::optional<GYPGame>> selectedGame{this, [this] { return fetchGame(); }};

    // --- The terms ---

    Published<PlayStyle> playStyle{this, PlayStyle::groupVsGroup};
    Published<std::optional<Category>> modalCategory{this};

    std::string winCriteriaTitle() const;
    std::string payoutTitle() const;
    std::string modalTitle() const;
    std::string modalDescription() const;

    void termsAccepted();
    void trackMoreInfoPressed(Category category);

    // --- The stake ---

    // The backend's suggestion, until the player chooses another amount.
    Binding<Decimal> atStakeAmount();
    DecimalRange limits() const { return {config->minContestAmount(), config->maxContestAmount()}; }
    Decimal userBalance() const { return user->userBalance().value_or(0); }
    bool showInsufficientFundsError() const;

    Published<bool> showAddFundsScreen{this, false};
    Published<bool> kycPresented{this, false};

    // Creates the matchup, or opens what has to come first.
    void continueTapped();
    void backTapped();

    Submission creating{this};
    Published<std::optional<AlertOverlay>> alertOverlay{this};

    // --- The invitation ---

    Published<std::optional<std::string>> createdContestId{this};
    Loaded<std::optional<std::string>> shareUrl{this, [this] { return makeLink(); }};

 private:
    Async<std::optional<GYPGame>> fetchGame();
    Decimal amount() const { return chosenAmount().value_or(config->createContestDefaultAmount()); }
    void createContest();
    Async<std::optional<std::string>> makeLink();

    Injected<AnalyticsService> analytics;
    Injected<GraphQLAPI> api;
    Injected<ConfigurationService> config;
    Injected<DeeplinkService> deeplinkService;
    Injected<EventService> eventService;
    Injected<LoggingService> log;
    Injected<MoneyService> money;
    Injected<UserService> user;

    const std::string gameId;
    Published<std::optional<Decimal>> chosenAmount;
};

}  // namespace corvane
