/*
 * Lists what the app holds about its settings and the current player as plain text, with buttons
 * to sign out and to copy the player's IDs. The text is put together anew by facts() whenever the
 * body is drawn, so it follows the current player. The reward line alone needs a request: a task
 * started with the view fetches it into local state, and the change of state draws the list again.
 */
#include "CorvaneSDK/Core/Screens/DebugMenu/DebugMenu.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

constexpr auto notSet = "Not set";

void copy(const std::string& text) {
    container().resolve<Pasteboard>()->setString(text);
}

// Gets the reward as a parameter because it is fetched asynchronously by the view, while the other
// values can be read on the spot.
Text facts(const std::string& reward) {
    const CorvaneUser& player = CorvaneUser::current();
    // Without private data an empty PrivateInfo stands in, so the lines below need no check of
    // their own. Its balances and names are then defaults and not the player's.
    const PrivateInfo known = player.private_.value_or(PrivateInfo());
    const auto birth = CorvaneUser::dateOfBirth();
    const auto& money = NumberFormatter::withDollarSymbolAndCents;

    // An array of pairs and not a map, because the lines are shown in just this order.
    const std::pair<const char*, std::string> all[] = {
        {"Environment", std::string(rawValue(settings().environment))},
        {"URL", settings().apiBaseUrl},
        {"ID", player.id},
        {"Global ID", known.globalId.value_or("Unknown")},
        {"Cash Balance", money(known.cashBalance)},
        {"CorvaneBucks Balance", money(known.corvaneBucksBalance)},
        {"Username", player.username},
        {"Phone", known.phoneNumber.value_or("")},
        {"Email", known.email.value_or("")},
        {"First Name", known.firstName},
        {"Last Name", known.lastName},
        {"Account Status", player.private_ ? std::string(rawValue(known.accountStatus)) : "Unknown"},
        {"Address", known.address.value_or("")},
        {"Address Cont", known.addressCont.value_or("")},
        {"City", known.city.value_or("")},
        {"State", known.state.value_or("")},
        {"Zip", known.zip.value_or("")},
        {"DOB", birth ? DateFormatter::monthDayYear(*birth) : notSet},
        {"Biometrics Disabled", player.testingOverrides.disableBiometrics ? "true" : "false"},
        {"Reward", reward},
    };
    Text list("");
    // Empty for the first line and a line break from then on, so the text neither starts nor ends
    // with one: "Environment: …", then "\nURL: …".
    std::string lineBreak;
    for (const auto& [name, value] : all) {
        list = list + text(lineBreak + name + ": ").bold() + text(value);
        lineBreak = "\n";
    }
    return list;
}

}  // namespace

View DebugMenu::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    auto isLoggingOut = context.state(false);
    auto reward = context.state(notSet);

    // Both closings come after the sign-out has finished. isShowing closes the menu underneath and
    // dismiss() closes this screen; the new button title shows in the meantime that something is
    // going on.
    auto logOut = [=, this]() -> Async<> {
        isLoggingOut = true;
        co_await container().resolve<AuthenticationService>()->signOut();
        isShowing = false;
        dismiss();
    };
    // Takes the title of the first reward. With no provider or an empty list the state is left
    // alone, and the line keeps saying "Not set".
    auto findReward = [=]() -> Async<> {
        const auto provider = container().resolve<RewardsService>()->provider;
        if (!provider) co_return;
        const auto rewards = co_await provider->availableRewards();
        if (!rewards.empty()) reward = rewards.front().title;
    };
    View content = vstack({.spacing = 25},
                          {
                              button(isLoggingOut() ? "LOGGING OUT..." : "LOG OUT", logOut),
                              button("COPY USER ID TO CLIPBOARD", [] { copy(CorvaneUser::current().id); }),
                              button("COPY USER GLOBAL ID TO CLIPBOARD",
                                     [] {
                                         // Read at the moment of the tap, not when the button was
                                         // drawn. Without private data or a global ID an empty
                                         // text is copied, though the list shows "Unknown" for it.
                                         const auto& known = CorvaneUser::current().private_;
                                         copy(known ? known->globalId.value_or("") : "");
                                     }),
                              facts(reward()).font(CorvaneFont::bodySmall),
                          })
                       .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                       .frame({.maxWidth = infinity})
                       .padding(Edge::horizontal, corvaneHorizontal)
                       .padding(Edge::vertical);
    // The close button dismisses just this screen and leaves isShowing as it is, unlike the
    // sign-out.
    return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                                 .title = NavText{.text = "Debug Menu"},
                                 .content = scrollView(content)}
        .apply(onScreenGround)
        .task(findReward);
}

static const Preview debugMenu("Debug menu",
                               [] { return DebugMenu{.isShowing = Binding<bool>::constant(true)}; });

}  // namespace corvane
