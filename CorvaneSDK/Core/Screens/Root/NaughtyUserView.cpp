/*
 * Sorts players by account status and shows those who are shut out why, with a way to support.
 * howNaughtyIs() gives the verdict; withSupport() wraps the message in a navigation stack, which
 * it needs to open the contact screen. Barred uses both for single pieces of a host's screen: it
 * leaves the piece as it is for a nice player and otherwise turns a tap on it into the message.
 */
#include "CorvaneSDK/Core/Screens/Root/NaughtyUserView.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Controls/SignOutButton.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Without private data the status counts as unverified, and that is nice: nobody is shut out
// before their status is known. Only blocked and suspended shut a player out.
HowNaughtyIsUser howNaughtyIs(const CorvaneUser& player) {
    const auto status = player.private_ ? player.private_->accountStatus : VerificationStatus::unverified;
    if (status == VerificationStatus::blocked) return HowNaughtyIsUser::blocked;
    return status == VerificationStatus::suspended ? HowNaughtyIsUser::suspended : HowNaughtyIsUser::nice;
}

// --- The block ---

namespace {

struct Words {
    std::string picture;
    Text heading, message;
};

// Everything but blocked gets the words for suspended, so callers sort out nice players first, as
// Barred does.
Words wordsFor(HowNaughtyIsUser user) {
    if (user == HowNaughtyIsUser::blocked)
        return {"icon_blocked", text("Your account is blocked."),
                text("Your account has been blocked for violating our terms and conditions.")};
    // The address makes these words a link, but body() handles openURL itself and presents the
    // contact screen instead.
    return {
        "icon_warning_flat", text("Your account is suspended."),
        text("Your account has been suspended for suspicious activity. If you think this has been done in "
             "error, please reach out to ") +
            text("Corvane support.")
                .link("https://" + settings().webHost + "/pages/contact-us.html")
                .underline()};
}

}  // namespace

View NaughtyUserView::body(Context& context) const {
    // Taken from the surroundings, so this view has to stand inside a navigation stack, as
    // withSupport() arranges.
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    const Words words = wordsFor(howNaughtyIsUser);
    // In a flow, whoever is blocked was signed out for it.
    const bool isOut = howNaughtyIsUser == HowNaughtyIsUser::blocked &&
                       !container().resolve<AuthenticationService>()->isSignedIn.value();

    // The sign-out button is left out only for a blocked player who is already signed out. A
    // suspended player still has it, and so does a blocked one who is signed in.
    View news = vstack({.spacing = 0},
                       {
                           words.heading.font(CorvaneFont::h2).padding(Edge::vertical),
                           words.message.font(CorvaneFont::h5).padding(Edge::vertical).openURL([=] {
                               stack->present(Screen::contactUs());
                           }),
                           image(words.picture)
                               .resizable()
                               .tinted()
                               .scaledToFit()
                               .frame({.height = 100})
                               .foregroundColor(Color::yellow)
                               .padding(25),
                           isOut ? View() : SignOutButton{},
                       })
                    .textAlignment(TextAlignment::center)
                    .padding(Edge::horizontal, corvaneHorizontal)
                    .frame({.maxHeight = infinity});
    return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss}, .content = news}
        .foregroundColor(CorvaneColor::onBackground)
        .tint(CorvaneColor::onBackground)
        .apply(floodlit, CorvaneColor::background, Color::yellow);
}

// A stack of its own lets the contact screen open even where the message has replaced everything
// else.
View NaughtyUserView::withSupport(HowNaughtyIsUser user) {
    return NavigationStackView{.root = NaughtyUserView{.howNaughtyIsUser = user}};
}

// --- Pieces of a host's screen ---

namespace {

struct Barred : Component<Barred> {
    View piece;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        const auto user = howNaughtyIs(CorvaneUser::current());
        if (user == HowNaughtyIsUser::nice) return piece;
        // The order matters: the piece's own controls are switched off first, then the whole area
        // is made tappable, gaps included. Switching hit testing off last would silence this tap
        // too.
        return piece.allowsHitTesting(false).contentShape().onTap(
            [=] { stack->present(NaughtyUserView::withSupport(user)); });
    }
};

}  // namespace

View barredForNaughtyUsers(const View& piece) {
    return Barred{.piece = piece};
}

// Has a sign-out button only while somebody is signed in; the suspended one below has it in either
// case.
static const Preview blocked("Account blocked",
                             [] { return NaughtyUserView::withSupport(HowNaughtyIsUser::blocked); });
static const Preview suspended("Account suspended",
                               [] { return NaughtyUserView::withSupport(HowNaughtyIsUser::suspended); });

}  // namespace corvane
