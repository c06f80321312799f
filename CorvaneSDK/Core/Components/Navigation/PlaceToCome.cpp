/*
 * Builds a Screen that shows only a picture, the given name and a short notice, with a button to
 * leave it. Which button depends on the stack in the environment: body asks it whether the
 * placeholder was pushed, and then either pops it or calls the DismissAction.
 */
#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

struct NotYet : Component<NotYet> {
    std::string name;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        auto dismiss = context.environment<DismissAction>();
        // What is presented stands in front of all that is pushed. So one screen pushed and
        // nothing presented gives true, but one pushed and one presented gives false. An empty
        // stack gives false too, as there is nothing to pop.
        const bool wasPushed = stack->currentView() && !stack->presentedView();
        View leave = wasPushed ? View(NavBackButton{.action = [=] { stack->pop(); }})
                               : View(NavCloseButton{.action = [=] { dismiss(); }});
        View news = vstack({.spacing = 12},
                           {
                               image("corvane_icon_purple").resizable().scaledToFit().frame(72, 72),
                               text(name).font(CorvaneFont::H3(Weight::bold)),
                               text("This screen isn't there yet.")
                                   .font(CorvaneFont::bodySmall)
                                   .foregroundColor(CorvaneColor::onBackgroundVariant),
                           })
                        .textAlignment(TextAlignment::center)
                        .padding(Edge::horizontal, corvaneHorizontal);
        return CorvaneNavigationView{.leading = leave, .content = news.frame({.maxHeight = infinity})}
            .foregroundColor(CorvaneColor::onBackground)
            .apply(floodlit, CorvaneColor::background, CorvaneColor::corvanePrimary);
    }
};

}  // namespace

Screen placeToCome(const std::string& id, const std::string& name) {
    return {id, NotYet{.name = name}};
}

// body uses the stack without a check, so the preview has to bring one. It is empty, which leads
// to the close button.
static const Preview preview("Screen to come", [] {
    return placeToCome("preview", "Add funds").view.environment(make<NavigationStack>());
});

}  // namespace corvane
