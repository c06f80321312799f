#pragma once

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/TooltipService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

// What leads away from choosing a game: to all the others, and to more money.
class GYPLandingViewModel : public ObservableObject {
 public:
    void init() {
        const auto isShown = [](const JSON& stored) { return stored.boolean().value_or(true); };
        cancellables.push_back(
            assign(userDefaults().publisher(tooltipKey).map(isShown), shouldShowDepositNowTooltip));
    }

    // The host's word on deposits, until the player has put it away.
    Published<bool> shouldShowDepositNowTooltip{this, true};
    const std::string& depositPromoMessage() const { return tooltipService->depositPromoTooltipMessage; }
    void tooltipDismissed() const { userDefaults().set(tooltipKey, false); }

    void loadUpTapped(const std::shared_ptr<NavigationStack>& stack) const {
        stack->present(Screen::addFunds());
        analytics->trackEvent("GYP_ChooseGameLoadUp");
    }
    void searchTapped() const { analytics->trackEvent("GYP_ChooseGameSearch"); }

 private:
    static constexpr auto tooltipKey = "shouldShowDepositNowTooltip";

    Injected<AnalyticsService> analytics;
    Injected<TooltipService> tooltipService;
};

}  // namespace corvane
