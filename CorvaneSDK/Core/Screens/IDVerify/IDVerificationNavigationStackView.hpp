#pragma once

#include "CorvaneSDK/Core/Models/CorvaneIDVerificationProcedure.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The whole identity check. It closes by itself once the player has passed, and says whether they have.
struct IDVerificationNavigationStackView : Component<IDVerificationNavigationStackView> {
    CorvaneIDVerificationProcedure procedure = CorvaneIDVerificationProcedure::fullKYCVerification;
    Closure<void(bool verified)> onDismiss = {};

    View body(Context& context) const;
};

}  // namespace corvane
