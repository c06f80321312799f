#pragma once

#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The second step of a sign-in: the code that came by message.
struct PhoneCodeEntryView : Component<PhoneCodeEntryView> {
    std::shared_ptr<SDKInitializerViewModel> viewModel;

    View body(Context& context) const;
};

}  // namespace corvane
