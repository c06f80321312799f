#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CreatorsDecision.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Follows a game among friends for as long as its details are open, and carries out what its creator decides.
class GYPMatchupDetailsViewModel : public ObservableObject {
 public:
    enum class OverlayState : uint8_t {
        inviteViaQR,
        inviteViaText,
        options,
        enterResults,
        editAtStake,
        addFunds,
        kyc,
    };

    explicit GYPMatchupDetailsViewModel(std::string matchupId) : matchupId(std::move(matchupId)) {}
    void init();

    const std::string matchupId;
    Loaded<std::optional<CorvaneMatchup>> matchup{this, [this] { return updates(); }};

    // --- What stands in front of it ---

    Published<std::optional<OverlayState>> overlayState{this};
    Published<bool> showShareSheet{this, false};  // for those who have joined: it asks others to their side
    Published<bool> showManageMatchupSheet{this, false};
    Published<bool> showPayoutDetails{this, false};
    Published<bool> showTeamParticipants{this, false};
    Published<bool> showRematchSheet{this, false};
    Published<bool> showLetsPlay{this, false};  // for a moment, when the game begins
    Published<std::optional<std::string>> loadingMessage{this};
    Submission action{this};  // one at a time

    // --- What its creator does ---

    bool canManageMatchup() const;
    Published<std::string> shareUrl{this};
    Published<std::optional<std::string>> ffaSelectedWinningTeam{this};  // its id

    void loadShareUrl(OverlayState state);
    void startMatchup();
    void sendOutcome(WinState ofCurrentUser);
    void ffaSubmitWinningGroup();
    void cancelMatchup();

    void redeemReward();
    Published<int> claims{this, 0};
    void trackEvent(std::string name) const;  // knows what "{PlayStyle}" is

 private:
    AsyncStream<Update<MatchupByIdFiringQuery>> updates() const;
    void matchupChanged(const std::optional<CorvaneMatchup>& before);
    void trackScreenViewed();
    void announce(Event::Kind kind) const;

    void perform(const std::string& message, std::function<Async<>()> work);
    Async<> sendResult(bool isTie, std::optional<std::string> winnerGroupId);

    Injected<AnalyticsService> analytics;
    Injected<DeeplinkService> deeplinks;
    Injected<EventService> events;
    Injected<GraphQLAPI> api;
    Injected<LoggingService> log;
    Injected<RewardsService> rewards;
    Injected<UserService> user;

    bool isScreenTracked = false;
    CreatorsDecision decision{matchupId, matchup};
    AnyCancellable splash;
};

}  // namespace corvane
