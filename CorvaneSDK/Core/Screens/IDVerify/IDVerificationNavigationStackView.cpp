/*
 * Runs the identity form on a navigation stack of its own, watches the player's record and closes
 * at the first status that passes the procedure. The outcome is reported on disappearing, so
 * closing the form by hand reports false.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/IDVerificationNavigationStackView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View IDVerificationNavigationStackView::body(Context& context) const {
    auto stack = context.owned<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    auto verificationSuccess = context.state(false);

    const auto playerArrived = [=, this](const CorvaneUser& player) {
        if (!player.private_ || verificationSuccess()) return;
        if (!hasPassed(player.private_->accountStatus, procedure)) return;
        // Set before dismissing, because onDisappear reads it, and later records then stop at the
        // first check.
        verificationSuccess = true;
        dismiss();
    };
    return NavigationStackView{.stack = stack, .root = IDDetailsView{.procedure = procedure}}
        .onReceive(container().resolve<UserService>()->currentUser, playerArrived)
        .onDisappear([=, this] {
            if (onDismiss) onDismiss(verificationSuccess());
        });
}

}  // namespace corvane
