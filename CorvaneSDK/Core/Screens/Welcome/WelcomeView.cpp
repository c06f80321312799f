/*
 * Shows the welcome screen over a full background and leaves it by the close button or by "Let's
 * play!". Both let the view model record the visit first and then go the same way out. Where
 * completion runs depends on dismissOnCTA: directly on leaving, or only after the screen has
 * disappeared.
 */
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeView.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeViewModel.hpp"

namespace corvane {

View WelcomeView::body(Context& context) const {
    auto model = context.owned<WelcomeViewModel>();
    auto dismiss = context.environment<DismissAction>();

    // Despite its name, the flag applies to the close button as well. When it is set, completion
    // is left to onDisappear below, so the two places don't both run it.
    auto leave = [=, this] { dismissOnCTA ? dismiss() : completion(); };
    auto close = [=] {
        // Recording comes before leaving, so that completion already finds the welcome screen
        // marked as viewed.
        model->closeTapped();
        leave();
    };
    auto play = [=] {
        model->ctaTapped();
        leave();
    };
    View picture = CorvaneAsyncImage{.url = model->welcomeBackgroundUrl(), .resize = ContentMode::fit}.frame(
        {.maxWidth = infinity, .maxHeight = infinity});
    // The picture is fitted, not stretched, so the gradient fills what it leaves free and stands
    // alone while there is no picture.
    View background = zstack({View(linearGradient({Color(0x0D0441), Color(0x290FBE)})), picture});

    return CorvaneNavigationView{.leading = NavCloseButton{.action = close}.foregroundColor(Color::white),
                                 .content = text("")}
        .safeAreaInset(Edge::bottom, button(text("Let's play!").font(CorvaneFont::h6), play)
                                         .buttonStyle(CorvaneButtonStyle::primary)
                                         .disabled(model->buttonTapped())
                                         .padding(Edge::horizontal, 50)
                                         .padding(Edge::bottom, 50))
        .background(background.ignoresSafeArea())
        .onDisappear([this] {
            // Without dismissOnCTA, leave has already run completion.
            if (dismissOnCTA) completion();
        })
        .apply(trackScreenView, "WelcomeScreen");
}

// Behind it stands the sign-in, which is over.
Screen Screen::welcome(const Action& completion, bool dismissOnCTA) {
    return {"welcome", WelcomeView{.dismissOnCTA = dismissOnCTA, .completion = completion}, false};
}

static const Preview welcome("Welcome", [] { return WelcomeView{}; });

}  // namespace corvane
