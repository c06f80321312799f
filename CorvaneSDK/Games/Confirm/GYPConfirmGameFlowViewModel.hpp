/*
 * Keeps the state that the screens for creating a matchup share, from the terms through the stake
 * to the invitation. The screens read and bind its published fields, and report taps through
 * termsAccepted, continueTapped and backTapped. An amount of cash and a reward are held side by
 * side, and payoutFormat says which of them the stake screen asks for.
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "CorvaneSDK/Games/Accept/GYPGameTerms.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

enum class GYPPayoutFormat : uint8_t { rewards, cash };

std::string title(PlayStyle style);
std::string title(GYPPayoutFormat format);

// A player has chosen a game: they say how it is played, put up their stake, and invite the others.
class GYPConfirmGameFlowViewModel : public ObservableObject {
 public:
    enum class CreateMatchupState : uint8_t { choosePlayStyle, enterBuyIn, share };
    using Category = GYPGameTerms::Category;

    // gameId and chosenAmount are declared last and so are initialized last; nothing that runs
    // while the earlier members are built may read them. An empty atStakeAmount leaves amount() on
    // the configured default.
    GYPConfirmGameFlowViewModel(std::string gameId, std::optional<Decimal> atStakeAmount)
        : gameId(std::move(gameId)), chosenAmount(this, atStakeAmount) {}
    void init();

    Published<CreateMatchupState> state{this, CreateMatchupState::choosePlayStyle};
    // The loaders capture this, so the model has to stay at one address; the screens share it
    // through a shared_ptr.
    Loaded<std::optional<GYPGame>> selectedGame{this, [this] { return fetchGame(); }};

    // --- The terms ---

    Published<PlayStyle> playStyle{this, PlayStyle::groupVsGroup};
    Published<GYPPayoutFormat> payoutFormat{this, GYPPayoutFormat::cash};
    Published<std::optional<Category>> modalCategory{this};  // explained just now

    GYPGameTerms terms() const;
    std::string payoutTitle() const;

    void termsAccepted();
    void trackMoreInfoPressed(Category category);

    // --- The stake ---

    // The backend's suggestion, until the player chooses another amount.
    Binding<Decimal> atStakeAmount();
    DecimalRange limits() const { return {config->minContestAmount(), config->maxContestAmount()}; }
    Decimal userBalance() const { return user->userBalance().value_or(0); }
    bool showInsufficientFundsError() const;

    // The host's, where it gives any.
    Loaded<std::vector<CorvaneReward>> allRewards{this, [this] { return fetchRewards(); }};
    Published<std::optional<CorvaneReward>> selectedReward{this};
    // The terms sheet asks this once allRewards has stopped loading, and leaves out the choice
    // between rewards and cash if the list is empty.
    bool canChooseReward() const { return !allRewards().empty(); }

    Published<std::optional<FirstStep>> firstStep{this};
    Published<bool> showPermissionsPopup{this, false};

    // Creates the matchup, or opens what has to come first.
    void continueTapped();
    void backTapped();

    Submission creating{this};
    MoneyListener listener;
    Published<std::optional<AlertOverlay>> alertOverlay{this};

    // --- The invitation ---

    Published<std::optional<std::string>> createdContestId{this};
    Loaded<std::optional<std::string>> shareUrl{this, [this] { return makeLink(); }};

 private:
    Async<std::optional<GYPGame>> fetchGame();
    // The player's amount is returned as it is, while the default is first brought within
    // limits(): with limits of 10 to 100 and a default of 5, this gives 10. value_or works out its
    // argument even when an amount was chosen, so the configuration is read either way.
    Decimal amount() const {
        return chosenAmount().value_or(limits().clamp(config->createContestDefaultAmount()));
    }
    Async<std::vector<CorvaneReward>> fetchRewards();
    void playForCash();
    void playForReward();
    void createContest(const RewardType& atStake);
    void invite();
    Async<std::optional<std::string>> makeLink();

    Injected<AnalyticsService> analytics;
    Injected<GraphQLAPI> api;
    Injected<ConfigurationService> config;
    Injected<DeeplinkService> deeplinkService;
    Injected<LoggingService> log;
    Injected<MoneyService> money;
    Injected<RewardsService> rewardsService;
    Injected<UserService> user;

    const std::string gameId;
    Published<std::optional<Decimal>> chosenAmount;
};

}  // namespace corvane
