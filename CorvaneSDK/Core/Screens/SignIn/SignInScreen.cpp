/*
 * Lays out one step of the sign-in, with the question and its answer in a scrolling area and the
 * small print and Continue held at the bottom. The caller owns the data; kept here are only
 * whether the on-screen keyboard is up and whether the answer has the focus. The button and the
 * field's submit share one closure.
 */
#include "CorvaneSDK/Core/Screens/SignIn/SignInScreen.hpp"

#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Keyboard.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View SignInScreen::body(Context& context) const {
    auto typing = context.state(false);    // on the screen's own keyboard, which leaves little room
    auto answering = context.state(true);  // one can type at once
    // On a small device the layout stays tight even without the keyboard.
    const bool isTight = typing() || isSmallDevice();
    // Loading disables the button but not the submit from the keyboard, so the check here keeps a
    // second request from starting.
    auto next = [this] {
        keyboard().dismiss();
        if (!isLoading) onContinue();
    };

    // Beside the small print a small phone has no room for both, and the problem is what to read now.
    View request = isTight && problem && smallPrint ? View()
                                                    : text(localized(explanation))
                                                          .font(CorvaneFont::bodySmall(Weight::regular))
                                                          .padding(Edge::horizontal, corvaneHorizontal);
    View question = vstack({.spacing = isTight ? 16.0 : 25.0},
                           {
                               text(localized(title))
                                   .font(CorvaneFont::H2(Weight::medium))
                                   .padding(Edge::top, isTight ? 0 : 48)
                                   .padding(Edge::horizontal, corvaneHorizontal),
                               request,
                               problem ? ErrorBannerView{.text = *problem}.padding(Edge::horizontal) : View(),
                               answer.padding(Edge::horizontal).focused(answering).onSubmit(next),
                               isLoading ? LoadingPlus{.delayShowing = 1} : View(),
                           })
                        .textAlignment(TextAlignment::center)
                        .animation(Animation::easeInOut(), typing());

    // Continue has dismissed the keyboard, so after a failure the focus has to be given back. It
    // acts only when a flag turns true: a problem being cleared, or another step coming in front,
    // leaves the focus alone.
    const auto answerAgain = [=](bool isDue) {
        if (isDue) answering = true;
    };

    View footer = vstack({
        smallPrint.padding(Edge::bottom, isTight ? 0 : 34),
        button("Continue", next)
            .buttonStyle(CorvaneButtonStyle::primary)
            .disabled(isLoading)
            .padding(Edge::vertical),
        image("poweredByCorvane")
            .resizable()
            .scaledToFit()
            .opacity(0.5)
            .frame(120, 30)
            .padding(Edge::bottom, 10),
    });

    // The footer is an inset and not part of the scrolled content, so Continue stays in view
    // however long the question is. A keyboard that reports a height of 0 doesn't count as typing.
    // Watching has_value() means that one problem replaced directly by another doesn't ask for the
    // focus again.
    return CorvaneNavigationView{.leading = leading,
                                 .title = NavText{.text = "AUTHENTICATION"},
                                 .content = scrollView({.indicators = false}, question)}
        .safeAreaInset(Edge::bottom, footer.padding(Edge::horizontal))
        .onReceive(keyboard().willShow(), [=](double height) { typing = height > 0; })
        .onReceive(keyboard().willHide(), [=] { typing = false; })
        .onChange(problem.has_value(), answerAgain)
        .onChange(isInFront, answerAgain)
        .foregroundColor(CorvaneColor::onBackground)
        .apply(floodlit, CorvaneColor::backgroundDim, CorvaneColor::corvanePrimary);
}

}  // namespace corvane
