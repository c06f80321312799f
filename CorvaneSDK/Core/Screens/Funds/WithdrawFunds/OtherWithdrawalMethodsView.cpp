/*
 * Offers two further ways to be paid, a bank transfer and a mailed check, each with a summary of
 * its conditions from the configuration. The transfer needs details, so its cell pushes the form
 * for them and stores nothing yet. The check takes its address from the current user, so its cell
 * stores the method in the funds service and goes straight back to the root of the stack. The
 * withdrawal can then read the choice from that service, as no result is handed back through
 * navigation.
 */
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/OtherWithdrawalMethodsView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddOptionCellView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalOrder.hpp"

namespace corvane {

// Worked out from the configuration at each call, not stored, so the text follows the settings at
// the time the body is built.
std::string OtherWithdrawalMethodViewModel::achDescription() const {
    return WithdrawalConditions::of(*config, WithdrawalType::ach).summary();
}

std::string OtherWithdrawalMethodViewModel::checkDescription() const {
    return WithdrawalConditions::of(*config, WithdrawalType::check).summary();
}

// Replaces whatever default method was set before. Without the user's private data it returns
// first, and the earlier default stays.
bool OtherWithdrawalMethodViewModel::selectCheck() {
    const auto& player = user->currentUser.value().private_;
    if (!player) return false;
    std::string address = player->address.value_or("");
    // The second address line is joined with a space, and only when it has text: "12 Main St" and
    // "Apt 2" give "12 Main St Apt 2", while an empty second line leaves no trailing space.
    if (const std::string more = player->addressCont.value_or(""); !more.empty()) address += " " + more;
    funds->defaultWithdrawalMethod = Check{.address = address};
    return true;
}

View OtherWithdrawalMethodsView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto model = context.owned<OtherWithdrawalMethodViewModel>();
    // The tap changes no withdrawal method; a player who turns back from the form keeps the one
    // set before.
    const View transfer = AddOptionCellView{
        .imageName = "bankIcon", .title = "ACH Deposit", .subtext = model->achDescription(), .action = [=] {
            stack->push(Screen::achInformation());
        }};
    const View check = AddOptionCellView{.imageName = "checkIcon",
                                         .title = "Physical Check",
                                         .subtext = model->checkDescription(),
                                         .action = [=] {
                                             // When selectCheck() returns false the player stays
                                             // here and can still pick the transfer.
                                             if (model->selectCheck()) stack->popToRoot();
                                         }};
    const View content = vstack({.spacing = 16},
                                {
                                    text("Choose how would you like to withdraw funds.")
                                        .font(CorvaneFont::bodySmall)
                                        .padding(Edge::vertical),
                                    transfer,
                                    check,
                                    spacer(),
                                    image("poweredByCorvane").resizable().tinted().frame(120, 30),
                                })
                             .padding(Edge::horizontal, corvaneHorizontal)
                             .padding(Edge::bottom, 25);
    // The back button goes one step back and leaves the default method as it is.
    return CorvaneNavigationView{.leading = NavBackButton{.action = [=] { stack->pop(); }},
                                 .title = NavText{.text = "Withdraw Method"},
                                 .content = content}
        .apply(onScreenGround);
}

// The body asks its environment for a NavigationStack, so the preview has to supply one.
static const Preview otherMethods("Other withdrawal methods", [] {
    return OtherWithdrawalMethodsView{}.environment(make<NavigationStack>());
});

}  // namespace corvane
