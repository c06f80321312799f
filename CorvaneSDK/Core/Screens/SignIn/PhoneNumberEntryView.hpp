#pragma once

#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The first step of a sign-in. It stands on a navigation stack, onto which it pushes the second.
struct PhoneNumberEntryView : Component<PhoneNumberEntryView> {
    std::shared_ptr<SDKInitializerViewModel> viewModel;

    View body(Context& context) const;
};

}  // namespace corvane
