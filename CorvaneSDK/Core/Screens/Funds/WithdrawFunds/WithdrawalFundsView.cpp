/*
 * Shows the withdrawal screen: an amount, the ways to be paid, and the available funds at the
 * bottom. Taps go to the view model, whose optional values in turn decide what lies over the
 * screen: an order opens the terms, a conversion offer opens its sheet, and news opens the closing
 * popup. A withdrawal thus runs from choosing a method, through agreeing to the terms, to the news
 * of how it ended. The tax number form may come in between, and leaving it without success closes
 * the screen. The previews fill these same values by hand to show one stage at a time.
 */
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalFundsView.hpp"

#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Screens/Funds/ConvertToCredit/ConvertToCreditOptionCellView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/ConvertToCredit/ConvertToCreditOverlaySheetView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddOptionCellView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/NuveiWebView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalFundsViewModel.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/SSNFormView.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<WithdrawalFundsViewModel>;

// The field writes into the model's amount and takes its range from the model's limits, so the
// bounds are decided in the model and not here.
View amountEntry(const Model& model) {
    const DecimalTextFieldStyle style{.minWidth = 10, .minHeight = 10, .font = CorvaneFont::displayLarge};
    return vstack(
               {.spacing = 4},
               {
                   DecimalTextField{.amount = model->amount,
                                    .range = model->limits(),
                                    .format = DecimalTextFieldFormat::moneyWithCentsIfNeeded,
                                    .style = style},
                   text(model->minimumWithdrawalText()).font(CorvaneFont::caption).padding(Edge::bottom, 20),
               })
        .padding(Edge::top, 16)
        .frame({.maxWidth = infinity});
}

// One banner at most: an error hides the warning, and an empty warning shows nothing.
View banner(const Model& model) {
    if (const auto& problem = model->errorText()) return ErrorBannerView{.text = *problem};
    const std::string warning = model->rulesWarning();
    return warning.empty() ? View() : WarningBannerView{.text = warning};
}

// Has three outcomes. Nothing is shown while the feature is off or the offer carries an error; a
// placeholder is shown while there is no offer yet; the real cell follows once there is one.
View creditEntry(const Model& model) {
    if (!model->isConvertToCreditEnabled() || model->offer.errorMessage()) return {};
    const auto offer = model->currentOffer();
    // The offer is read in the second branch alone, where it is known to be there.
    const View entry = !offer
                           ? View(ConvertToCreditPlaceholderView{})
                           : ConvertToCreditOptionCellView{.method = offer->credit,
                                                           .action = [=] { model->convertToCreditPressed(); },
                                                           .cornerRadius = 16};
    return entry.padding(Edge::top, 16);  // its pill hangs over
}

// The cells are as dim as this screen.
View outlined(const View& cell) {
    // The border lies over the cell, so it must let touches through, or it could take the taps
    // meant for the cell below.
    return cell.overlay(roundedRectangle(10)
                            .strokeBorder(CorvaneColor::onBackgroundVariant.opacity(0.4), 1)
                            .allowsHitTesting(false));
}

// A tap passes the chosen method to the model and opens nothing by itself; what follows comes from
// the model's state.
View paymentApps(const Model& model) {
    using enum AddBraintreeOptionCellView::BraintreeOption;
    if (!model->offersPaymentApps()) return {};
    const View payPalRow = AddBraintreeOptionCellView{.option = paypal,
                                                      .subtext = model->feeText(WithdrawalType::paypal),
                                                      .action = [=] { model->choose(PayPalWithdrawal{}); }};
    const View venmoRow = AddBraintreeOptionCellView{.option = venmo,
                                                     .subtext = model->feeText(WithdrawalType::venmo),
                                                     .action = [=] { model->choose(VenmoWithdrawal{}); }};
    // The Venmo row depends on the app being installed on this phone; the PayPal row has no such
    // condition.
    return vstack({.spacing = 16},
                  {outlined(payPalRow), BraintreeService::isVenmoInstalled() ? outlined(venmoRow) : View()});
}

// Shows one row or none. The hosted page comes first, so where it is offered the "Other Options"
// row stays away even if other methods are on offer too.
View bankRow(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    if (model->offersHostedPage())
        return outlined(AddOptionCellView{.title = "Instant Bank Transfer",
                                          .subtext = model->feeText(WithdrawalType::nuvei),
                                          .action = [=] { model->choose(NuveiWithdrawal{}); }});
    if (!model->offersOtherMethods()) return {};
    // The model has the last word on whether the next screen opens. The keyboard is dismissed
    // before it is asked, so it goes away even when the answer is no.
    const auto showOthers = [=] {
        keyboard().dismiss();
        if (model->asksForOthers()) stack->push(Screen::otherWithdrawalMethods());
    };
    return outlined(AddOptionCellView{
        .title = "Other Options", .subtext = "ACH Deposit, Physical Check", .action = showOthers});
}

// The whole strip is the button, not just the info symbol, and a tap on it runs the given action.
View availableFunds(const Model& model, const Action& explain) {
    const View balance =
        hstack({.spacing = 8}, {
                                   text(NumberFormatter::withDollarSymbolAndCents(model->availableBalance()))
                                       .font(CorvaneFont::body(Weight::medium)),
                                   symbol("info.circle.fill").resizable().frame(18, 18),
                               });
    const View label = vstack({.spacing = 10},
                              {
                                  text("AVAILABLE FUNDS").font(CorvaneFont::caption).padding(Edge::top, 17),
                                  balance.padding(Edge::bottom, 20),
                              })
                           .frame({.maxWidth = infinity})
                           .foregroundColor(CorvaneColor::onBackgroundInverse)
                           .background(View(CorvaneColor::backgroundInverse).ignoresSafeArea());
    return button(label, explain);
}

// What the player agrees to, and nothing else, is sent.
struct TermsSheet : Component<TermsSheet> {
    // Needed for the two ways out of the sheet: withdrawing, and emptying the order.
    Model model;
    // The sheet's own copy. Its words and its button title stay whole even when the model's order
    // is emptied while the sheet is still on screen.
    WithdrawalOrder order;

    View body(Context&) const {
        // The sheet is shown for as long as the model holds an order, so emptying it is what
        // closes the sheet. No withdrawal is started on this path.
        const auto close = [this] { model->order = std::nullopt; };
        const Gradient glow = radialGradient(
            {CorvaneColor::corvanePrimary.opacity(0.25), CorvaneColor::corvanePrimary.opacity(0)},
            UnitPoint::top, 0, 260);
        // An order without a destination, such as the PayPal one in the previews, shows its terms
        // alone, without a gap above them.
        const View destination = order.destination.empty()
                                     ? View()
                                     : text(order.destination)
                                           .font(CorvaneFont::bodySmall(Weight::semibold))
                                           .padding(Edge::top, 20);
        const View words = vstack({.spacing = 0},
                                  {
                                      destination,
                                      text(order.terms())
                                          .font(CorvaneFont::caption)
                                          .padding(Edge::top, 36)
                                          .padding(Edge::bottom, 32),
                                  })
                               .textAlignment(TextAlignment::center)
                               .padding(Edge::horizontal, 24)
                               .frame({.maxWidth = infinity});
        // The amount on the button comes from the same order as the terms above it, not from the
        // amount field: an order of 25 names 25 in both places.
        return vstack({.spacing = 0},
                      {
                          CorvaneNavigationBarView{.leading = NavCloseButton{.action = close},
                                                   .title = NavText{.text = "TERMS"}},
                          words,
                          button(localized("Withdraw %@", {formattedMoney(order.amount)}),
                                 [this] { model->withdraw(); })
                              .buttonStyle(CorvaneButtonStyle::primaryBold)
                              .padding(Edge::horizontal, 24)
                              .padding(Edge::bottom, 24),
                      })
            .background(roundedRectangle(25, Corner::top).fill(glow).ignoresSafeArea(Edge::bottom));
    }
};

// Tells how a withdrawal or a conversion ended, and picks its buttons by the kind of news. After a
// failure the player can stay and try again; after the other kinds the first button leaves the
// withdrawal screen.
struct NewsPopup : Component<NewsPopup> {
    Model model;
    WithdrawalNews news;
    // Handed in by the caller rather than looked up in the environment, as this popup is drawn in
    // a cover over the screen.
    std::shared_ptr<NavigationStack> stack;
    Action leave;

    View body(Context&) const {
        using enum WithdrawalNews::Kind;
        const bool hasFailed = news.kind == failed;
        // Help is presented over the present screen, while the history below is pushed onto the
        // stack as a next step.
        const Action askForHelp = [this] { stack->present(Screen::contactUs()); };
        const Action showHistory = [this] { stack->push(Screen::transactionHistory()); };
        // A failure offers support, a conversion gets an empty title, and the remaining news, such
        // as a payout, offers the history.
        const std::string more = hasFailed                ? "Contact support"
                                 : news.kind == converted ? ""
                                                          : "Transaction history";
        // The first button does nothing of its own after a failure, which leaves the form and its
        // amount in place for another attempt. The popup is bound to the model's news, so it is up
        // while there is some.
        return OverlayPopupView{.title = news.title,
                                .message = news.message,
                                .primaryActionTitle = news.kind == converted ? "DONE" : "Ok",
                                .primaryAction = hasFailed ? Action([] {}) : leave,
                                .secondaryActionTitle = more,
                                .secondaryAction = hasFailed ? askForHelp : showHistory,
                                .isPresented = isPresent(model->news)};
    }
};

// Puts everything that can cover the screen around it in one chain. Each part is tied to a value
// in the model, so opening or closing one means changing that value, not calling a function here.
View presentations(const View& screen, const Model& model, const std::shared_ptr<NavigationStack>& stack,
                   const Action& leave) {
    // Reads the optional without a check, as the two builders below do. That holds because the
    // sheet is presented by the presence of the same value; a builder must not be run while its
    // value is empty.
    const auto terms = [=] { return TermsSheet{.model = model, .order = *model->order()}; };
    const auto conversion = [=] {
        // A copy, which the button's action keeps. The conversion then gets the offer the player
        // was shown, even if the model's own value has been emptied or replaced in the meantime.
        const auto offered = *model->conversion();
        return ConvertToCreditOverlaySheetView{
            .isPresented = isPresent(model->conversion),
            .amount = NumberFormatter::withDollarSymbolAndCents(offered.amount),
            .creditWithdrawal = offered.credit,
            .isLoading = false,
            .action = [=] { model->convert(offered); }};
    };
    const auto news = [=] {
        return NewsPopup{.model = model, .news = *model->news(), .stack = stack, .leave = leave};
    };
    // The news cover is applied last in this chain, around the sheets and the loading popup. It
    // can't be tapped away, so the player has to answer it with one of its buttons.
    return screen.apply(CorvanePartialSheet{.isPresented = isPresent(model->order), .contentView = terms})
        .apply(CorvanePartialSheet{.isPresented = isPresent(model->conversion), .contentView = conversion})
        .apply(PermissionsViewModifier{.isPresented = model->showPermissionsPopup, .dismiss = [] {}})
        .apply(NuveiPage{.url = model->page.nuveiURL})
        .apply(moneyOverlayPopup, model->loadingOverlayText())
        .apply(AlertOverlayPopup{.alert = model->question})
        .apply(CorvaneFullScreenCover{
            .isPresented = isPresent(model->news), .allowTapToDismiss = false, .content = news});
}

struct WithdrawalFundsContent : Component<WithdrawalFundsContent> {
    // Passed in instead of made here, so that a preview can show a model in a chosen state.
    Model model;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        // Closes this whole screen, whereas the stack moves between the screens within it.
        auto dismiss = context.environment<DismissAction>();
        // Whether the explanation of the available funds is open concerns this view alone, so it
        // is kept here and not in the model.
        auto infoViewPresented = context.state(false);
        // Stands in body(), so it runs again whenever the body is built and must bear being
        // repeated.
        model->listener.isOn(context.owned<MoneyScreen>());
        const Action leave = [=] { dismiss(); };
        // Called when the screen appears, and again when the requirement changes. The first covers
        // a requirement that is already known, the second one that becomes known while the screen
        // is open.
        const auto askForTaxNumber = [=, this](bool isRequired) {
            // A change may also go from required to not required, and then there is nothing to
            // ask.
            if (!isRequired) return;
            // The model is told before the form goes up, not after the player has answered.
            model->taxNumberAsked();
            // Any state but success closes the withdrawal screen as well, so a player who gives up
            // on the form does not land on a withdrawal that still requires it.
            stack->push(Screen::ssnForm([=](SSNFormViewState state) {
                if (state != SSNFormViewState::success) dismiss();
            }));
        };
        // The helpers return an empty view for what is not on offer, so this list needs no
        // conditions and its order stays fixed.
        const View options = vstack({.spacing = 16},
                                    {
                                        amountEntry(model),
                                        banner(model),
                                        creditEntry(model),
                                        paymentApps(model),
                                        bankRow(model, stack),
                                        image("poweredByCorvane")
                                            .resizable()
                                            .tinted()
                                            .frame(103, 26)
                                            .foregroundColor(CorvaneColor::onBackgroundVariant)
                                            .padding(Edge::top, 24)
                                            .padding(Edge::bottom, 35),
                                    })
                                 .padding(Edge::horizontal, corvaneHorizontal);
        // The funds strip stands outside the scroll view, which takes up the remaining height. It
        // therefore keeps its place at the bottom while the options scroll.
        const View content =
            vstack({.spacing = 0}, {
                                       scrollView(options).frame({.maxHeight = infinity}),
                                       availableFunds(model, [=] { infoViewPresented = true; }),
                                   });
        // The close button leaves the screen at once and asks nothing.
        const View screen = CorvaneNavigationView{.leading = NavCloseButton{.action = leave},
                                                  .title = NavText{.text = "WITHDRAW FUNDS"},
                                                  .content = content}
                                .apply(corvaneNavigationBarBackground, CorvaneColor::backgroundDim)
                                .foregroundColor(CorvaneColor::onBackground)
                                .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
                                .apply(dismissKeyboardOnTap)
                                .apply(corvaneKeyboardToolbar, [] { return View(); });
        // The explanation of the funds is added here and not in presentations(), because it hangs
        // on this view's own state. It goes around all of those layers, and its button has no
        // further action.
        return presentations(screen, model, stack, leave)
            .apply(OverlayPopup{
                {.title = "AVAILABLE FUNDS",
                 .message = "Available funds are deposits or winnings that can be withdrawn.\n\nPromotional "
                            "funds don’t appear here and must be used in a matchup before they can be "
                            "withdrawn.",
                 .primaryActionTitle = "Ok",
                 .primaryAction = [] {},
                 .isPresented = infoViewPresented}})
            .onAppear([=, this] { askForTaxNumber(model->requiresSSN()); })
            .onChange(model->requiresSSN(), askForTaxNumber)  // the makers' wishes may arrive later
            .apply(trackScreenView, "WithdrawFunds");
    }
};

}  // namespace

// The model belongs to this view's context. The previews go past this view and hand their own
// model to the content.
View WithdrawalFundsView::body(Context& context) const {
    return WithdrawalFundsContent{.model = context.owned<WithdrawalFundsViewModel>()};
}

namespace {

// The common start for the previews: 1234.50 available and 25 entered. They change from there just
// what they want to show.
Model furnished() {
    auto model = make<WithdrawalFundsViewModel>();
    model->availableBalance = 1234.5_decimal;
    model->amount = 25;
    return model;
}

// Supplies the NavigationStack that the content looks for in its environment.
View shown(const Model& model) {
    return WithdrawalFundsContent{.model = model}.environment(make<NavigationStack>());
}

// Puts an order into the model directly, so the terms open without a method being tapped. The type
// in the conditions is derived from the method, which keeps the two in step.
View asked(const WithdrawalMethod& method, const std::string& destination = "") {
    auto model = furnished();
    // The fee and the delay are samples, the same for whichever method is previewed.
    const WithdrawalConditions conditions{.type = typeOf(method), .fee = 2.99_decimal, .delay = "5-7"};
    model->order =
        WithdrawalOrder{.amount = 25, .method = method, .conditions = conditions, .destination = destination};
    // The backend's own fees have arrived by then.
    mainQueue().after(1, [config = container().resolve<ConfigurationService>(), fee = conditions.fee] {
        // Gives the PayPal fee setting the same 2.99 as the order, so the row behind the sheet can
        // agree with the terms. The fee is captured by value because this runs a second later,
        // when the local conditions are gone. The service comes from the shared container, so the
        // change reaches beyond this one preview.
        config->paypalWithdrawFeeFixed = fee;
    });
    return shown(model);
}

// Shows the closing popup without a withdrawal having run, since the presence of news is enough to
// open it.
View told(const WithdrawalNews& news) {
    auto model = furnished();
    model->news = news;
    return shown(model);
}

const Preview withdraw("Withdraw funds", [] { return shown(furnished()); });
// Takes a canvas of its own size, as several devices are drawn in it side by side.
const Preview anywhere("Withdraw funds, all phones", Size{1209, 926},
                       [] { return shown(furnished()).apply(allPreviewDevices); });
// Sets a long amount and the error text by hand. It shows how the large digits fit, and that the
// error banner stands under them.
const Preview problem("Withdraw funds, wrong amount", [] {
    auto model = furnished();
    model->amount = 1234567.89_decimal;
    model->errorText = "Please enter an amount between $10.00 and $100.00";
    return shown(model);
});
const Preview paypalTerms("Withdraw funds, terms", [] { return asked(PayPalWithdrawal{}); });
// Several lines of destination with a long name try the room above the terms.
const Preview checkTerms("Withdraw funds, check", [] {
    return asked(Check{}, "Maximiliana Featherstonehaugh\n1600 Pennsylvania Avenue Apt 2\nChicago, IL 60613");
});
// The account itself stays empty, because the sheet shows the destination text, here a masked
// number, and not the fields of the method.
const Preview accountTerms("Withdraw funds, bank account", [] {
    return asked(ACHAccount{.accountNumber = SecretText(), .routingNumber = ""}, "*****6789");
});
// A loading text is all it takes to bring up the overlay.
const Preview submitting("Withdraw funds, submitting", [] {
    auto model = furnished();
    model->loadingOverlayText = "Submitting Withdrawal...";
    return shown(model);
});
// Title and message come from a real order of 25 with a fee of 1.50, so the preview shows the
// wording that WithdrawalOrder produces.
const Preview complete("Withdraw funds, complete", [] {
    const WithdrawalOrder order{
        .amount = 25, .method = PayPalWithdrawal{}, .conditions = {WithdrawalType::paypal, 1.5_decimal}};
    return told({WithdrawalNews::Kind::paidOut, order.successTitle(), order.successMessage()});
});
// The failed kind brings the "Contact support" button, and its first button leaves the form open.
const Preview refused("Withdraw funds, refused", [] {
    return told({WithdrawalNews::Kind::failed, "UNABLE TO WITHDRAW",
                 "PayPal didn't take the money. Nothing was withdrawn.\n\nThere was an error with the "
                 "withdrawal. You can try again or contact our support for assistance."});
});

}  // namespace

}  // namespace corvane
