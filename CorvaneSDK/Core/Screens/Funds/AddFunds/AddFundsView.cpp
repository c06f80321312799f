/*
 * Builds the page on which a player picks an amount and a payment method and makes a deposit,
 * together with the sheet for choosing among methods. Page and sheet share one AddFundsViewModel:
 * amount, selection, limits, terms and alerts live there, and the views just draw them and pass
 * taps on. Deposits start with submitDeposit(), from the page's button or from the sheet's
 * CONTINUE. The model's values then decide which payment page, popup or overlay covers the
 * content, and dismissFlow closes the screen. The last part fills the shared funds service with
 * sample methods for previews.
 */
#include "CorvaneSDK/Core/Screens/Funds/AddFunds/AddFundsView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/MoneyHorizontalSelector.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MyWallet/MyWalletView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/NuveiWebView.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<AddFundsViewModel>;

View brand(double width, double height) {
    return image("poweredByCorvane")
        .resizable()
        .tinted()
        .frame(width, height)
        .foregroundColor(CorvaneColor::onBackgroundVariant);
}

// Without an offer an empty view is returned, paddings included, so no gap is left above the
// amount. The outer paddings follow the outline and keep it off the edges of the screen.
View bonusBanner(const std::string& offer) {
    if (offer.empty()) return {};
    return vstack({.spacing = 7},
                  {
                      text("LIMITED TIME ONLY").font(CorvaneFont::bodySmall(Weight::semibold)),
                      text(offer).font(CorvaneFont::caption(Weight::semibold)),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::vertical)
        .frame({.maxWidth = infinity})
        .overlay(roundedRectangle(8).stroke(CorvaneColor::corvaneTertiary, 1))
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::top, 8);
}

// What is paid with. A tap shows the others.
View methodRow(const Model& model) {
    // There may be no method selected yet, so the icon and the title each need their own fallback.
    const auto& method = model->selectedDepositMethod();
    // The keyboard goes first, as the amount field may still have the focus when the sheet comes
    // up.
    const auto choose = [=] {
        keyboard().dismiss();
        model->depositMethodsIsPresented = true;
    };
    // The fixed height equals that of the icon, 25, so the row stays as high without a method as
    // with one. A long title first shrinks to 70 percent and is then cut at its end, which leaves
    // room for "Change".
    const View label =
        hstack({.spacing = 12},
               {
                   method ? image(method->icon()).resizable().scaledToFit().frame(39, 25) : View(),
                   text(method ? method->title() : localized("Select Deposit Method"))
                       .font(CorvaneFont::bodySmall)
                       .lineLimit(1)
                       .minimumScale(0.7)
                       .truncation(Truncation::tail),
                   spacer(),
                   text("Change").underline().font(CorvaneFont::caption),
               })
            .frame({.height = 25});
    // Stands beside the button and not within it, so that a tap on the field does not open the
    // sheet. The model decides with showCVVEntry() whether it is shown.
    const View code = CorvaneTextField{.titleKey = "CVC/CVV", .text = model->cvv}
                          .font(CorvaneFont::caption(Weight::medium))
                          .apply(CorvaneTextFieldStyle{})
                          .keyboardType(KeyboardType::numberPad)
                          .frame({.maxWidth = 100});
    return hstack({.spacing = 12},
                  {
                      button(label, choose).buttonStyle(CorvaneButtonStyle::secondary),
                      model->showCVVEntry() ? code : View(),
                  })
        .padding(Edge::horizontal, 16)
        .padding(Edge::bottom, 22);
}

// Two cases look alike but are laid out differently: without any text nothing is returned and no
// room is taken, while a zero amount just hides the text.
View terms(const Model& model) {
    const std::string words = model->termsText();
    if (words.empty()) return {};
    return text(words)
        .font(CorvaneFont::caption(Weight::semibold))
        .textAlignment(TextAlignment::center)
        .frame({.maxWidth = infinity})
        .padding(Edge::horizontal, 35)
        .padding(Edge::bottom, 21)
        .apply(hidden, model->amount().isZero());  // it keeps its place while another one is typed
}

// All that a touch on a button that pays agrees to.
std::string agreement(const Model& model) {
    // The three parts are joined into one text, so a change in any of them gives a different
    // agreement. Going from method "1" to method "2" does so even if terms and offer stay the
    // same. Both buttons that can start a deposit use it.
    const auto& method = model->selectedDepositMethod();
    return (method ? method->id() : "") + model->termsText() + model->bonusOffer();
}

struct MethodsSheet : Component<MethodsSheet> {
    Model model;
    Action addMethod;

    View body(Context&) const {
        const auto& method = model->selectedDepositMethod();
        // True for a hosted method that carries neither a stored card nor a bank account. CONTINUE
        // then goes on to the deposit at once; with other methods it just closes the sheet and the
        // player deposits from the page.
        const bool isNew = method && method->isHosted() && !method->card && !method->bankAccount;
        const auto goOn = [=, this] {
            // The sheet is closed before the deposit starts, so that it does not stand in the way
            // of what the deposit brings up.
            model->depositMethodsIsPresented = false;
            if (isNew) model->submitDeposit();  // it is entered where it is paid with
        };
        // The wallet is offered twice, plain and within a scroll view, and the first that fits the
        // height is taken: a short list stands still, a long one scrolls. CONTINUE carries the
        // agreement as well, because it can start a deposit.
        return vstack({.spacing = 0},
                      {
                          text("Select Payment Method").font(CorvaneFont::H5).padding(Edge::vertical, 25),
                          CorvaneDivider{}.padding(Edge::bottom, 1),
                          firstThatFits({MyWalletView{}, scrollView(MyWalletView{})}, Axis::vertical),
                          terms(model).padding(Edge::top, 30),
                          !model->canAddMethods() ? View()
                                                  : button("ADD PAYMENT METHOD", addMethod)
                                                        .buttonStyle(CorvaneButtonStyle::primarySmallExtended)
                                                        .padding(Edge::horizontal, corvaneHorizontal)
                                                        .padding(Edge::bottom, 10),
                          button("CONTINUE", goOn)
                              .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                              .padding(Edge::top, 10)
                              .padding(Edge::bottom, 25)
                              .apply(agreesTo, agreement(model)),
                          brand(120, 30).padding(Edge::bottom, 50),
                      });
    }
};

// Where the system's sheet asks for the payment, its mark stands on the button.
View depositButton(const Model& model) {
    // Without a selected method there is no button at all, so a deposit cannot be started from
    // here.
    const auto& method = model->selectedDepositMethod();
    if (!method) return {};
    // Apple Pay is the one kind that gets its icon next to the label; other methods show the plain
    // text.
    const bool isBySheet = method->kind == DepositMethod::Kind::applePay;
    const View mark = image(method->icon()).resizable().scaledToFit().frame(39, 25);
    const View label =
        isBySheet ? hstack({.spacing = 10}, {text("Deposit Funds"), mark}) : text("Deposit Funds");
    // A deposit under way disables the button, which keeps a second tap from starting another one.
    // So does a zero amount, for which the terms are hidden as well.
    return button(label, [=] { model->submitDeposit(); })
        .buttonStyle(CorvaneButtonStyle::primary)
        .disabled(model->depositing.isLoading() || model->amount().isZero())
        .padding(Edge::horizontal, 16)
        .padding(Edge::bottom, 35)
        .apply(agreesTo, agreement(model));
}

// Gets its model from outside, so that AddFundsView can pass one it owns and the previews one that
// they have prepared.
struct AddFundsContent : Component<AddFundsContent> {
    Model model;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        auto dismiss = context.environment<DismissAction>();
        auto keyboardShowing = context.state(false);
        model->listener.isOn(context.owned<MoneyScreen>());
        // Used by the button on the page and by the one in the sheet. The sheet is closed before
        // the push, since it would otherwise cover the new screen; from the page it is closed
        // already and this changes nothing.
        const auto addMethod = [=, this] {
            keyboard().dismiss();
            model->depositMethodsIsPresented = false;
            stack->push(Screen::paymentMethods());
        };
        // The field and the suggestions below are bound to the same model->amount, so a tapped
        // suggestion appears in the field and typing changes what the selector has as selected.
        const View amount = DecimalTextField{.amount = model->amount,
                                             .range = model->limits(),
                                             .format = DecimalTextFieldFormat::moneyNoCents,
                                             .style = DecimalTextFieldStyle::bigly};
        // A tap on a suggestion settles the amount, so the keyboard is put away.
        const View suggestions =
            MoneyHorizontalSelector{.amountOptions = model->suggestedDepositAmounts(),
                                    .selected = model->amount,
                                    .completion = [](const Decimal&) { keyboard().dismiss(); }};
        // The two spacers share the free height, which keeps the suggestions midway between the
        // amount and the payment method.
        const View content =
            vstack({.spacing = 0},
                   {
                       bonusBanner(model->bonusOffer()),
                       amount.padding(Edge::top, 50).focused(keyboardShowing),
                       spacer(),
                       suggestions,
                       spacer(),
                       methodRow(model),
                       terms(model),
                       !model->canAddMethods() ? View()
                                               : button("ADD PAYMENT OPTION", addMethod)
                                                     .buttonStyle(CorvaneButtonStyle::primarySmallExtended)
                                                     .padding(Edge::horizontal, corvaneHorizontal)
                                                     .padding(Edge::bottom, 35),
                       depositButton(model),
                       brand(103, 25).padding(Edge::bottom, 25),
                   });
        const auto sheet = [=, this] { return MethodsSheet{.model = model, .addMethod = addMethod}; };
        // The sheet, the permissions popup, the payment page, the loading overlay and the alert
        // are attached here, each driven by a value of the model. To bring one up, set that value;
        // nothing in this body opens them directly.
        return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                                     .title = NavText{.text = "ADD FUNDS"},
                                     .content = content}
            .apply(corvaneNavigationBarBackground, CorvaneColor::backgroundDim)
            .foregroundColor(CorvaneColor::onBackground)
            .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
            .apply(dismissKeyboardOnTap)
            .apply(corvaneKeyboardToolbar, [] { return View(); })
            .apply(CorvaneSheet{.isPresented = model->depositMethodsIsPresented,
                                .showGradientOverlay = false,
                                .interactiveDismissDisabled = model->hasDepositMethod(),
                                .contentView = sheet})
            .apply(PermissionsViewModifier{.isPresented = model->showPermissionsPopup,
                                           .dismiss = [=, this] { model->permissionsGiven(); }})
            .apply(NuveiPage{.url = model->page.nuveiURL})
            .apply(moneyOverlayPopup, model->loadingOverlayText())
            .apply(AlertOverlayPopup{.alert = model->alertOverlay})
            .onReceive(model->dismissFlow,
                       [=](bool isDone) {
                           // The flow can also report false, and then the screen stays open.
                           if (isDone) dismiss();
                       })
            .apply(trackScreenView, "AddFunds");
    }
};

}  // namespace

View AddFundsView::body(Context& context) const {
    // The model is owned by the context and not made afresh here, so a typed amount outlasts a
    // redraw.
    return AddFundsContent{.model = context.owned<AddFundsViewModel>(dismissOnSuccess)};
}

namespace {

// Prepares a model for the previews. The methods are put into the FundsService from the container,
// not into the model, so a preview that calls this replaces what an earlier one left there. The
// false is the model's dismissOnSuccess.
Model furnished(const std::vector<DepositMethod>& methods) {
    auto model = make<AddFundsViewModel>(false);
    auto funds = container().resolve<FundsService>();
    funds->depositMethods.stop() = methods;
    // The first method becomes the default. The check for an empty list is needed because front()
    // on an empty vector is undefined; the default is then cleared.
    funds->defaultDepositMethod = methods.empty() ? std::nullopt : std::optional(methods.front());
    return model;
}

std::vector<DepositMethod> everyMethod() {
    using enum DepositMethod::Kind;
    // One entry for each sort of row: a saved card, a bank account and three methods without
    // stored details. The long bank name tries out how a title is shortened.
    return {
        CreditDebitCard{.id = "1",
                        .cardToken = "",
                        .last4 = "4242",
                        .expMonth = 1,
                        .expYear = 2030,
                        .issuer = CardIssuer::visa},
        BankAccount{
            .id = "2", .name = "The Farmers' and Mechanics' Savings Bank of Minneapolis", .last4 = "6789"},
        applePay, paypal, venmo};
}

View shown(const Model& model) {
    // The content takes its NavigationStack from the environment, so the previews have to supply
    // one.
    return AddFundsContent{.model = model}.environment(make<NavigationStack>());
}

const Preview addFunds("Add funds", [] { return shown(furnished(everyMethod())); });
const Preview addFundsAnywhere("Add funds, all phones", Size{1209, 926},
                               [] { return shown(furnished(everyMethod())).apply(allPreviewDevices); });
const Preview addFundsFirst("Add funds, no method yet", [] { return shown(furnished({})); });
const Preview bonus("Deposit bonus", [] {
    return previewScreen({bonusBanner("We'll match 50% of your deposit, up to $100!")});
});
const Preview addFundsManyMethods("Add funds, many methods", [] {
    auto methods = everyMethod();
    // Adds ten accounts with the IDs 10 to 19, which do not clash with "1" and "2" above. That
    // makes 15 methods, to try out the sheet with a long list.
    for (int i = 10; i < 20; ++i)
        methods.push_back(
            BankAccount{.id = std::to_string(i), .name = "Savings " + std::to_string(i), .last4 = ""});
    auto model = furnished(methods);
    model->depositMethodsIsPresented = true;
    return shown(model);
});
const Preview addFundsAfterwards("Add funds, afterwards", [] {
    auto model = furnished(everyMethod());
    // With a zero amount the terms are hidden but keep their place, and the deposit button is
    // disabled.
    model->amount = 0;
    return shown(model);
});
const Preview addFundsInDoubt("Add funds, one not confirmed yet", [] {
    auto model = furnished(everyMethod());
    const MoneyTrace trace{
        .place = MoneyTrace::Place::wallet, .looks = "", .wish = "deposit of $50.00", .done = "arrived"};
    const OpenAttempt open{.id = "", .userID = "", .trace = trace, .sentAt = Date::now()};
    // The task throws StillOpen right away, so the state of an unconfirmed deposit can be looked
    // at without making one.
    startOnce(model->depositing, model->alertOverlay, [=]() -> Async<> { throw StillOpen(open); });
    return shown(model);
});
const Preview addFundsMethods("Add funds, methods", [] {
    auto model = furnished(everyMethod());
    // Opens the sheet from the start, here with the short list of five methods.
    model->depositMethodsIsPresented = true;
    return shown(model);
});

}  // namespace

}  // namespace corvane
