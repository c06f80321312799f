#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/ConfettiCannon.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

enum class OverlayPopupStyle {
    legacy,  // in the colours of the screen
    new_,    // in the opposite ones
};

// A card with news or a question and up to three answers. Each answer closes it after its action; a button needs
// both a title and an action.
struct OverlayPopupView : Component<OverlayPopupView> {
    OverlayPopupStyle style = OverlayPopupStyle::new_;
    std::string title = {};
    std::string message = {};
    View content = {};  // below the message
    std::string primaryActionTitle = {};
    Action primaryAction = {};
    std::string secondaryActionTitle = {};
    Action secondaryAction = {};
    std::string tertiaryActionTitle = {};
    Action tertiaryAction = {};
    std::optional<CorvaneConfettiCannonStyle> confettiStyle = {};
    Binding<bool> isPresented;
    Action onDismissed = {};  // whatever closed it

    View body(Context& context) const;
};

// Shows the card in front of the screen while its flag is set:
//
//     view.apply(OverlayPopup{{.title = "Leave the game?",
//                              .primaryActionTitle = "LEAVE", .primaryAction = [=] { model->leave(); },
//                              .isPresented = model->leaving}})
struct OverlayPopup {
    OverlayPopupView popup;
    bool allowTapToDismiss = true;
    Site site = {};

    View operator()(const View& screen) const;
};

// Says why something has failed until the player has read it:
// view.apply(FailurePopup{.title = "Card", .problem = model->adding.errorMessage})
struct FailurePopup {
    OverlayPopupStyle style = OverlayPopupStyle::new_;
    std::string title = {};
    Binding<std::optional<std::string>> problem;
    std::string answer = "OK";
    Site site = {};

    View operator()(const View& screen) const;
};

// Shows a view model's alerts: view.apply(AlertOverlayPopup{model->alertOverlay}). The action of an alert may
// raise the next one.
struct AlertOverlayPopup {
    Binding<std::optional<AlertOverlay>> alert;
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
