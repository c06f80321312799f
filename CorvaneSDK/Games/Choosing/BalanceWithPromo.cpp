/*
 * Shows the balance as a button that leads to adding funds, with a promotional bubble below it
 * when there is one to show. Tapping the bubble's words leads to the same place, while its cross
 * stores that it has been put away. The view model listens to that stored value, and its change is
 * what takes the bubble down.
 */
#include "CorvaneSDK/Games/Choosing/BalanceWithPromo.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneBalanceView.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Choosing/GYPLandingViewModel.hpp"

namespace corvane {

View BalanceWithPromo::body(Context& context) const {
    const auto model = context.owned<GYPLandingViewModel>();
    const auto loadUp = [=, stack = context.environment<NavigationStack>()] { model->loadUpTapped(stack); };
    // Nothing is hidden here directly: the dismissal writes false to the user defaults, and the
    // model's published flag follows. The animation goes with the bubble's opacity transition.
    const auto putAway = [=] {
        withAnimation(Animation::easeInOut(0.2), [=] { model->tooltipDismissed(); });
    };
    // A triangle with its tip at the top centre. Drawn 14 wide and set 30 in from the trailing
    // edge, its tip points up 37 from that edge, towards the balance.
    const Shape arrow([](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::top))
            .line(room.at(UnitPoint::bottomTrailing))
            .line(room.at(UnitPoint::bottomLeading))
            .close();
    });
    const View words =
        hstack({.spacing = 0},
               {
                   button(text(model->depositPromoMessage())
                              .font(CorvaneFont::caption(Weight::semibold))
                              .padding(Edge::vertical, 10),
                          loadUp),
                   button(symbol("xmark").resizable().frame(9, 9).padding(10).contentShape(), putAway)
                       .accessibilityLabel("Dismiss"),
               })
            .padding(Edge::leading, 14)
            .foregroundColor(CorvaneColor::onCorvanePrimary)
            .background(roundedRectangle(12).fill(CorvaneColor::corvanePrimary));
    const View bubble =
        vstack({.alignment = HorizontalAlignment::trailing, .spacing = 0},
               {
                   arrow.fill(CorvaneColor::corvanePrimary).frame(14, 7).padding(Edge::trailing, 30),
                   words,
               })
            .transition(Transition::opacity());
    const View funds =
        button(hstack({.spacing = 8},
                      {
                          image("add_money").resizable().scaledToFit().frame(18, 18),
                          CorvaneBalanceView{.style = CorvaneBalanceView::CorvaneBalanceViewStyle::small},
                      })
                   .padding(Edge::horizontal, 14)
                   .padding(Edge::vertical, 8)
                   .background(capsule().fill(CorvaneColor::surface)),
               loadUp)
            .accessibilityLabel("Load up funds");
    // Both are needed: the flag is true until a dismissal is stored, so without a message the
    // bubble would come up empty.
    const bool isPromoted = model->shouldShowDepositNowTooltip() && !model->depositPromoMessage().empty();
    return vstack({.alignment = HorizontalAlignment::trailing, .spacing = 4},
                  {funds, isPromoted ? bubble : View()})
        .frame({.maxWidth = infinity, .alignment = Alignment::trailing});
}

// The message is set before the component is built, since an empty one would leave the bubble out.
// The navigation stack is supplied because body() takes it from the environment.
static const Preview balance("Balance with the host's promotion", [] {
    container().resolve<TooltipService>()->depositPromoTooltipMessage =
        "Deposit $20 tonight, and the first round of popcorn is on us";
    return previewScreen({BalanceWithPromo{}}).environment(make<NavigationStack>());
});

}  // namespace corvane
