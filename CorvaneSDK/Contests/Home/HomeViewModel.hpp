#pragma once

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

// Behind the home screen: a welcome present for those who are new, told once on each device.
class HomeViewModel : public ObservableObject {
 public:
    void init();

    Published<bool> showMoneyRain{this, false};
    std::string rewardText() const;
    void rewardSeen();

    void appeared() const;
    void track(const std::string& event) const { analytics->trackEvent(event); }

 private:
    void offerReward(const Decimal& amount);

    Injected<AnalyticsService> analytics;
    Injected<ConfigurationService> configuration;
    Injected<UserService> user;
    AnyCancellable reward;
};

}  // namespace corvane
