/*
 * Shows the number step with a view model that it owns, built around the completion for a finished
 * sign-in.
 */
#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerView.hpp"

#include "CorvaneSDK/Core/Screens/SignIn/PhoneNumberEntryView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View SDKInitializerView::body(Context& context) const {
    return PhoneNumberEntryView{.viewModel = context.owned<SDKInitializerViewModel>(completion)};
}

}  // namespace corvane
