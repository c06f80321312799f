/*
 * Puts a component into a navigation stack of its own and listens to the user service on its
 * behalf. A change of player gives the stack a new identity, which discards its state. An error
 * opens a pop-up; OK sends an empty error through the service, and receiving that closes the
 * pop-up.
 */
#include "CorvaneSDK/Core/Components/Navigation/CorvaneSDKComponentWrapper.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

View CorvaneSDKComponentWrapper::body(Context& context) const {
    auto visit = context.state(0);
    auto player = context.state("");
    auto globalError = context.state(std::optional<std::string>());
    auto user = container().resolve<UserService>();

    const auto playerChanged = [=](const CorvaneUser& next) {
        // News about the same player changes nothing. From "" to "7" the visit stays 0, so the
        // first player to arrive doesn't reset the piece; from "7" to "8" it becomes 1. The old id
        // must be checked before it is overwritten.
        if (next.id == player()) return;
        if (!player().empty()) visit = visit() + 1;
        player = next.id;
    };
    // All that a player has opened from there goes with them.
    return NavigationStackView{.root = component}
        .id(visit())
        .onReceive(user->currentUser, playerChanged)
        .onSizeChange(onSizeChanged)
        .onReceive(user->currentUserError,
                   [=](const std::optional<APIError>& error) {
                       // Without one it is over, or was read on another piece.
                       globalError = error ? std::optional(error->errorDescription()) : std::nullopt;
                   })
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Error",
                             .message = globalError().value_or(""),
                             .primaryActionTitle = "OK",
                             .primaryAction = [=] { user->currentUserError.send(std::nullopt); },
                             .isPresented = isPresent(globalError)}});
}

}  // namespace corvane
