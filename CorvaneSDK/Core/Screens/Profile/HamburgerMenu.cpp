/*
 * Lays a side menu over its surroundings: a dimmed ground, and above it a panel with rows that
 * lead elsewhere. Everything hangs on the isShowing binding, which comes from the owner; a row, a
 * tap on the ground and a drag to the right all set it to false through close. Permissions and
 * signing out are handed in as actions, whereas the other rows present their screens on the
 * navigation stack.
 */
#include "CorvaneSDK/Core/Screens/Profile/HamburgerMenu.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneList.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/DebugMenu/DebugMenu.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

namespace {

constexpr Color dimming(0x001035, 0.9);

// Whoever hasn't said where they are may be in production.
bool isSandbox() {
    const auto environment = settings().environment;
    return environment != CorvaneEnvironment::production && environment != CorvaneEnvironment::unknown;
}

View brand() {
    return vstack({.spacing = 20},
                  {
                      image("poweredByCorvane").resizable().tinted().scaledToFit().frame(140, 36),
                      text(localized("SDK Version: %@", {settings().sdkVersion}))
                          .font(CorvaneFont::caption(Weight::bold))
                          .foregroundColor(CorvaneColor::onBackground.opacity(0.6)),
                  })
        .frame({.maxWidth = infinity})
        .padding(Edge::vertical, 25);
}

}  // namespace

View HamburgerMenu::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    // The change is made inside withAnimation so that the ground fades and the panel slides by the
    // transitions given to them below.
    const auto close = [this] { withAnimation(Animation::standard(), [this] { isShowing = false; }); };
    const auto row = [=](const View& label, const Action& act) {
        return button(label.font(CorvaneFont::bodySmall(Weight::semibold))
                          .padding(Edge::vertical, 16)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .contentShape(),
                      [=] {
                          // The action comes first, so a row has presented its screen before the
                          // menu begins to close.
                          act();
                          close();
                      });
    };
    // The debug menu shares this menu's binding, so it can change whether the menu shows.
    const auto debugMenu = [=, this] { stack->present(DebugMenu{.isShowing = isShowing}, "debugMenu"); };
    const View debugLabel = hstack({
        symbol("exclamationmark.triangle.fill").foregroundColor(CorvaneColor::warning),
        text("Sandbox Debug Menu"),
    });
    const CorvaneList places{
        .content = {
            row(text("My Matchups"), [=] { stack->present(Screen::myContests()); }),
            row(text("Transaction History"), [=] { stack->present(Screen::transactionHistory()); }),
            row(text("Corvane Support"), [=] { stack->present(Screen::contactUs()); }),
            row(text("Responsible Gaming"), [=] { stack->present(Screen::responsibleGaming()); }),
            row(text("Permissions"), showPermissions),
            isSandbox() ? row(debugLabel, debugMenu) : View(),
            row(text("Sign out of Corvane"), signOut),
        }};
    // A drag closes the menu if it ends to the right of its start, the way the panel leaves. With
    // the minimum of 45, a drag of 60 to the right closes it, while 60 to the left does nothing.
    // Simultaneous precedence lets it be recognised beside the rows' own gestures.
    const Drag away{.ended =
                        [=](const DragValue& drag) {
                            if (drag.translation.x > 0) close();
                        },
                    .minimumDistance = 45,
                    .precedence = Precedence::simultaneous};

    // On a screen 400 wide the panel takes 320 and leaves 80 of the ground free to tap; the side
    // paddings leave 260 for the rows.
    const View panel = vstack({.spacing = 0}, {places.padding(Edge::top, 25), brand()})
                           .padding(Edge::horizontal, 30)
                           .frame({.width = screen().size().width * 0.8, .maxHeight = infinity})
                           .foregroundColor(CorvaneColor::onBackground)
                           .background(View(CorvaneColor::background).ignoresSafeArea())
                           .onDrag(away)
                           .transition(Transition::move(Edge::trailing));
    const View ground =
        View(dimming).ignoresSafeArea().onTap(close).apply(wayBack).transition(Transition::opacity());
    // Holds the room while the others leave, or they would slide as it shrinks.
    const View room = View(Color::clear).allowsHitTesting(false);
    // Later children lie on top, so the panel has to come after the ground. Both come and go with
    // the same flag, while room stays.
    return zstack(Alignment::topTrailing,
                  {room, isShowing() ? ground : View(), isShowing() ? panel : View()});
}

static const Preview menu("Profile menu", [] {
    return HamburgerMenu{
        .isShowing = Binding<bool>::constant(true), .showPermissions = [] {}, .signOut = [] {}}
        .environment(make<NavigationStack>());
});

}  // namespace corvane
