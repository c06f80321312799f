#pragma once

#include <functional>

#include "CorvaneSDK/Core/Models/Analytic.hpp"

namespace corvane {

// For hosts that want to know how their players use the SDK.
struct CorvaneAnalytics {
    // From now on the listener gets every item; a later listener replaces it.
    static void registerAnalyticsListener(std::function<void(const Analytic&)> listener);
};

}  // namespace corvane
