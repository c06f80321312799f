/*
 * Offers the ways to pay that the configuration allows, and asks for the device's owner before any
 * of them can be added. A tap hands the intended step to confirmOwner(), which runs it after the
 * biometric check: the card row pushes a screen onto the navigation stack, the bank row raises a
 * cover over this one. While the check runs a loading overlay is shown, and if it fails the popup
 * tells why and the player stays here.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/PaymentMethodsView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/Explanation.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddOptionCellView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/BankAccountLinkingView.hpp"

namespace corvane {

void PaymentMethodsViewModel::init() {
    confirming.onFailure(explanation);
}

// The result of authenticate() isn't looked at: an exception from it is what keeps next from
// running, and ends up with the handler set in init(). The coroutine holds its own copy of next,
// as the caller's may be gone by the time the check is over.
void PaymentMethodsViewModel::confirmOwner(const Action& next) {
    confirming.start([=, this]() -> Async<> {
        co_await biometrics->authenticate();
        next();
    });
}

View PaymentMethodsView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto model = context.owned<PaymentMethodsViewModel>();
    // Set by linkAccount once the check has passed, and cleared by both closures in linking. The
    // cover at the end of body() follows it.
    auto showBankAccountLinking = context.state(false);
    const auto config = container().resolve<ConfigurationService>();

    const auto addCard = [=] { stack->push(Screen::addCard(AddCreditCardViewCardType::credit)); };
    const auto linkAccount = [=] { showBankAccountLinking = true; };
    // The caption is made from the configured issuers, so it changes with them and needs no edit
    // here.
    const View card = AddOptionCellView{.imageName = "creditCardIcon",
                                        .title = "Add Credit/Debit card",
                                        .subtext = joinedDisplayNames(config->supportedCardIssuers()),
                                        .action = [=] { model->confirmOwner(addCard); }};
    const View account = AddOptionCellView{.imageName = "bankIcon",
                                           .title = "Add Bank Account",
                                           .subtext = "Link your bank account to deposit",
                                           .action = [=] { model->confirmOwner(linkAccount); }};
    // A method that is switched off leaves an empty View in its place. With both off, the sentence
    // and the logo remain.
    const View content = vstack({.spacing = 16},
                                {
                                    text("Choose a deposit method below to continue.")
                                        .font(CorvaneFont::bodySmall)
                                        .padding(Edge::vertical),
                                    config->addCreditCardEnabled() ? card : View(),
                                    config->addBankAccountEnabled() ? account : View(),
                                    spacer(),
                                    image("poweredByCorvane").resizable().tinted().frame(120, 30),
                                })
                             .padding(Edge::horizontal, corvaneHorizontal)
                             .padding(Edge::bottom, 25);
    const auto linking = [=] {
        return BankAccountLinkingView{.onCloseContainerView = [=] { showBankAccountLinking = false; },
                                      .addAccountSuccess =
                                          [=] {
                                              // The cover is lowered before the stack is emptied
                                              // down to its root, so the flag doesn't stay set on
                                              // a screen that is going away. Closing without a
                                              // linked account lowers the cover alone and leaves
                                              // the player on this screen, free to choose again.
                                              showBankAccountLinking = false;
                                              stack->popToRoot();
                                          }};
    };
    return CorvaneNavigationView{.leading = NavBackButton{.action = [=] { stack->pop(); }},
                                 .title = NavText{.text = "Add Payment Method"},
                                 .content = content}
        .apply(onScreenGround)
        .apply(loadingOverlayWhile, model->confirming.isLoading(), "Loading...")
        .apply(FailurePopup{
            .style = OverlayPopupStyle::legacy, .title = "Error", .problem = model->confirming.errorMessage})
        .fullScreenCover(showBankAccountLinking, linking);
}

// body() takes the stack from the environment, so the preview has to supply one.
static const Preview paymentMethods("Payment methods",
                                    [] { return PaymentMethodsView{}.environment(make<NavigationStack>()); });

}  // namespace corvane
