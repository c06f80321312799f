/*
 * Draws a root and the screens pushed on a NavigationStack as layers, lowest first, with whatever
 * the stack presents as a cover in front. The stack alone says what is open: body builds the
 * layers from it, while the swipe and the cover's binding only ask it to pop or to dismiss. The
 * stack and the state of the swipe go down through the environment, so that the screens, and flows
 * nested in them, share both.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

// Screens one in front of the other. Those behind the first keep all that they hold, but nobody sees, touches
// or reads them.
class Layers : public Element {
 public:
    explicit Layers(Views screens) : screens(std::move(screens)) {}

    void build(Node& node) const override { node.fit(screens); }
    // The front screen alone decides the size. back() needs at least one child, which holds
    // because body puts the root in first.
    Size measure(Node& node, Proposal offer) const override { return node.children.back()->measure(offer); }
    void place(Node& node, Proposal offer, Size size) const override {
        for (auto& screen : node.children)
            screen->place(Alignment::center.place(screen->measure(offer), size), offer);
    }
    bool shows(const Node& node, std::size_t screen) const override {
        return screen + 1 == node.children.size();
    }
    // Goes down from the front past every screen that is still moving, to the first one at rest;
    // what lies below that isn't drawn. With children 0, 1 and 2, of which only 2 is moving, it
    // draws 1 and then 2. The search ends at index 0, so the root is drawn even while it moves
    // itself.
    void draw(const Node& node, Canvas& canvas) const override {
        // A screen on its way doesn't hide yet what is behind it.
        std::size_t farthest = node.children.size() - 1;
        while (farthest > 0 && node.children[farthest]->onItsWay()) --farthest;
        for (std::size_t i = farthest; i < node.children.size(); ++i) node.children[i]->draw(canvas);
    }

 private:
    Views screens;
};

// Screens hold the stack that holds them. Once nobody shows them, somebody has to let go.
struct Showing : Object {
    explicit Showing(std::shared_ptr<NavigationStack> stack) : stack(std::move(stack)) {}
    ~Showing() override { stack->abandon(); }
    std::shared_ptr<NavigationStack> stack;
};

// Nested navigation views get the same Finger through the environment, so a flag that one of them
// sets is seen by the others.
struct SwipeBack {
    struct Finger : Object {
        bool wentBack = false;
    };
    std::shared_ptr<Finger> finger;
    bool operator==(const SwipeBack&) const = default;
};

// Gives an empty view when nothing is presented. The stack is put into the environment here again,
// because body applies the cover outside of its own environment(stack). A tapped snack bar
// presents on the same stack, so its screen replaces this one.
View presentedScreen(const std::shared_ptr<NavigationStack>& stack) {
    const auto& screen = stack->presentedView();
    if (!screen) return {};
    return SnackBarHost{.content = screen->view,
                        .presentScreenOnTap = [=](const Screen& next) { stack->present(next); }}
        .id(screen->id)
        .environment(stack);
}

}  // namespace

View NavigationStackView::body(Context& context) const {
    const auto stack = this->stack ? this->stack : context.owned<NavigationStack>();
    // Kept only for its destructor, which runs when the context lets go of it. Shared pointers
    // that hold each other in a circle are never freed by themselves.
    context.owned<Showing>(stack);

    Views layers = {root.id("root").transition(stack->transition())};
    for (const auto& screen : stack->views())
        layers.push_back(screen.view.apply(corvaneNavigationBarHideCloseButton, false)
                             .frame({.maxWidth = infinity, .maxHeight = infinity})
                             .background(View(CorvaneColor::background).ignoresSafeArea())
                             .id(screen.id)
                             .transition(stack->transition()));

    // One swipe goes back once, also where a flow with a stack of its own stands on this one.
    auto swipe = context.environment<SwipeBack>();
    // Only the outermost view makes a finger; one that is nested finds it in the environment.
    if (!swipe.finger) swipe.finger = context.owned<SwipeBack::Finger>();
    constexpr double edge = 50;
    Drag goBack{
        .changed = [=] { swipe.finger->wentBack = false; },
        .ended =
            [=](const DragValue& drag) {
                auto current = stack->currentView();
                // With the edge at 50, a drag from x = 20 by 80 goes back, but one from x = 60, or
                // by just 50, doesn't. A view with nothing pushed returns before it sets the flag,
                // and so leaves the swipe to another one.
                if (drag.start.x >= edge || drag.translation.x <= edge || !current || swipe.finger->wentBack)
                    return;
                // Set before allowsSwipeBack is asked, so a screen that forbids the swipe still
                // uses it up, and no stack whose turn comes later pops instead.
                swipe.finger->wentBack = true;
                if (current->allowsSwipeBack) stack->pop();
            },
        .minimumDistance = edge,
        .precedence = Precedence::simultaneous};

    // Reads straight from the stack, so there is no second flag to keep in step. Setting true does
    // nothing, as it names no screen to show.
    Binding<bool> isPresented([=] { return stack->presentedView().has_value(); },
                              [=](bool presented) {
                                  if (!presented) stack->dismissPresented();
                              });
    return viewOf<Layers>(layers).onDrag(goBack).environment(stack).environment(swipe).apply(
        CorvaneFullScreenCover{.isPresented = isPresented,
                               .content = [=] { return presentedScreen(stack); }});
}

// --- Previews ---

static View screenNamed(const std::string& name) {
    return CorvaneNavigationView{.leading = NavBackButton{.action = [] {}},
                                 .title = NavText{.text = name},
                                 .content = text("What stands on it").padding(20)}
        .apply(onScreenGround);
}
static const Preview pushedScreen("Navigation, pushed", [] {
    auto stack = make<NavigationStack>();
    stack->push(screenNamed("Second screen"));
    return NavigationStackView{.stack = stack, .root = screenNamed("First screen")};
});
static const Preview presentedScreen("Navigation, presented", [] {
    container().add<CorvaneSnackBarManager>(Scope::application);
    auto stack = make<NavigationStack>();
    stack->present(text("In front of it").font(CorvaneFont::largeTitle));
    mainQueue().after(1, [] {
        container().resolve<CorvaneSnackBarManager>()->show(
            {.message = "Funds deposit successful", .style = CorvaneSnackBar::Style::success});
    });
    return NavigationStackView{.stack = stack, .root = screenNamed("First screen")};
});

}  // namespace corvane
