#pragma once

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

// Behind the home screen: what is going on for the player, and a welcome present for those who are new, told once on each
// device.
class HomeViewModel : public ObservableObject {
 public:
    void init();

    // Kept up to date for whatever stands on the page.
    Published<bool> isLoggedIn{this, false};
    Published<std::optional<VerificationStatus>> accountStatus{this};
    Published<bool> hasNotifications{this, false};
    Published<bool> hasLiveEvents{this, false};  // games among friends, too
    // The last to change comes first.
    Published<std::optional<std::vector<CorvaneMatchup>>> liveContests{this};

    Published<bool> showMoneyRain{this, false};
    std::string rewardText() const;
    void rewardSeen();

    void appeared() const;
    void track(const std::string& event) const { analytics->trackEvent(event); }

 private:
    void offerReward(const Decimal& amount);

    Injected<AnalyticsService> analytics;
    Injected<ConfigurationService> configuration;
    Injected<ContestService> contestService;
    Injected<UserService> user;
    AnyCancellable reward;
};

}  // namespace corvane
