/*
 * Hands the host's listener on to sendAnalyticsTo and keeps nothing itself.
 */
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

namespace corvane {

void CorvaneAnalytics::registerAnalyticsListener(std::function<void(const Analytic&)> listener) {
    sendAnalyticsTo(std::move(listener));
}

}  // namespace corvane
