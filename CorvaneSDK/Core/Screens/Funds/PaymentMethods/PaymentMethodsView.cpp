#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/PaymentMethodsView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddOptionCellView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/BankAccountLinkingView.hpp"

namespace corvane {

View PaymentMethodsView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto showBankAccountLinking = context.state(false);
    const auto config = container().resolve<ConfigurationService>();

    const View card =
        AddOptionCellView{.imageName = "creditCardIcon",
                          .title = "Add Credit/Debit card",
                          .subtext = joinedDisplayNames(config->supportedCardIssuers()),
                          .action = [=] { stack->push(Screen::addCard(AddCreditCardViewCardType::credit)); }};
    const View account = AddOptionCellView{.imageName = "bankIcon",
                                           .title = "Add Bank Account",
                                           .subtext = "Link your bank account to deposit",
                                           .action = [=] { showBankAccountLinking = true; }};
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
                                              showBankAccountLinking = false;
                                              stack->popToRoot();
                                          }};
    };
    return CorvaneNavigationView{.leading = NavBackButton{.action = [=] { stack->pop(); }},
                                 .title = NavText{.text = "Add Payment Method"},
                                 .content = content}
        .apply(onScreenGround)
        .fullScreenCover(showBankAccountLinking, linking);
}

static const Preview paymentMethods("Payment methods",
                                    [] { return PaymentMethodsView{}.environment(make<NavigationStack>()); });

}  // namespace corvane
