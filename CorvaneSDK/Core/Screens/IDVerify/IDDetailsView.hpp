#pragma once

#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Asks for the details by which the backend checks who a player is.
struct IDDetailsView : Component<IDDetailsView> {
    CorvaneIDVerificationProcedure procedure = CorvaneIDVerificationProcedure::fullKYCVerification;
    std::shared_ptr<IDDetailsViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
