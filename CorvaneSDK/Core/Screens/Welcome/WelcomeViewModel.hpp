#pragma once

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"

namespace corvane {

class WelcomeViewModel : public ObservableObject {
 public:
    std::string welcomeBackgroundUrl() const { return config->welcomeScreenBackgroundUrl(); }
    Published<bool> buttonTapped{this, false};

    void closeTapped();
    void ctaTapped();

    // Once on each device, and only when the backend has a picture for it.
    static bool isDue();

 private:
    void leave(const std::string& event);

    Injected<AnalyticsService> analytics;
    Injected<ConfigurationService> config;
};

}  // namespace corvane
