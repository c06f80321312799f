/*
 * Lays out the form for a new card: the supported issuers' logos, the card's data, the billing
 * address and the button that submits. The view model holds what is entered and decides whether it
 * is enough; the view adds only the focus and whether the expiry wheels are open. NEXT above the
 * keyboard leads through the fields, with the wheels between card number and CVC. Submitting shows
 * an overlay while it runs, then either a popup with the error or, once isAdded changes, the way
 * back.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp"
#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/DatePickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<AddCreditCardViewModel>;
// The expiry isn't among them, because it is chosen on wheels and not typed. The address block
// counts as a single field, so its city, state and zip have no entries.
enum class CreditCardViewField { cardNumber, cvvCvc, firstName, lastName, address };
using Focus = State<std::optional<CreditCardViewField>>;

// The label goes to the style, which draws it, and not to the field's own title.
View field(const std::string& label, const FieldText& text) {
    return CorvaneTextField{.titleKey = "", .text = text}.apply(CorvaneTextFieldStyle{.label = label});
}

View promise() {
    return hstack({.spacing = 5}, {
                                      symbol("lock.fill").resizable().scaledToFit().frame(16, 16),
                                      text("Your card information is encrypted").font(CorvaneFont::h5),
                                  });
}

// Dims the logos that don't fit the number typed so far. As long as the issuer is unknown, all of
// them stay at full strength; once a number starts with 4, those with another picture than Visa's
// drop to 0.2.
View issuers(const std::vector<CardIssuer>& supported, CardIssuer detected) {
    const auto logo = [=](CardIssuer issuer) {
        // Some have two names and one logo.
        const bool isOther = detected != CardIssuer::unknown && iconOf(issuer) != iconOf(detected);
        return image(iconOf(issuer))
            .resizable()
            .scaledToFit()
            .frame({.height = 30, .maxWidth = 47})
            .opacity(isOther ? 0.2 : 1);
    };
    // The issuer's number serves as the key, since a picture shared by two issuers couldn't tell
    // them apart.
    return hstack({.spacing = 10}, {forEach(
                                       supported, [](CardIssuer issuer) { return int(issuer); }, logo)})
        .frame({.height = 30});
}

// The pattern of the card number has room for 4 + 4 + 4 + 7 = 19 digits. That of the CVC has five
// places, but the view model puts the old value back when a fifth digit comes. The expiry only
// displays its value and calls chooseExpiry.
View card(const Model& model, const Focus& focus, const Action& chooseExpiry) {
    using enum CreditCardViewField;
    return vstack(
        {.spacing = 16},
        {
            field("Card Number", model->cardNumber)
                .digits("XXXX XXXX XXXX XXXXXXX")
                .keyboardType(KeyboardType::numberPad)
                .focused(focus, cardNumber),
            hstack({.spacing = 15},
                   {
                       CorvaneDropDownField{
                           .label = "Exp Month/Year", .value = model->selectedDate(), .action = chooseExpiry},
                       field("CVC/CVV", model->cvc)
                           .digits("XXXXX")
                           .keyboardType(KeyboardType::numberPad)
                           .focused(focus, cvvCvc),
                   }),
        });
}

// While the account's address is used, the name and address can't be edited, because they follow
// the profile. They are still checked before submitting, like typed ones.
View owner(const Model& model, const Focus& focus) {
    using enum CreditCardViewField;
    return vstack(
               {.spacing = 15},
               {
                   hstack({.spacing = 15}, {field("First Name", model->firstName).focused(focus, firstName),
                                            field("Last Name", model->lastName).focused(focus, lastName)}),
                   AutoFillAddressView{.address = model->address,
                                       .addressContinued = model->addressContinued,
                                       .city = model->city,
                                       .state = model->state,
                                       .zip = model->zip}
                       .focused(focus, address),
               })
        .disabled(model->useMyAccountAddress());
}

}  // namespace

View AddCreditCardView::body(Context& context) const {
    using enum CreditCardViewField;
    // A model passed in, as in the previews, takes precedence over one owned by the context.
    const Model model = viewModel ? viewModel : context.owned<AddCreditCardViewModel>();
    auto stack = context.environment<NavigationStack>();
    auto focus = context.state(std::optional<CreditCardViewField>());
    auto showExpirationDateOverlay = context.state(false);

    // CONTINUE and the last NEXT both end here. NEXT isn't disabled for incomplete entries, so the
    // view model checks them again.
    const auto submit = [=] {
        keyboard().dismiss();
        model->submit();
    };
    // Whoever closes the wheels at once means what they have seen there.
    const auto chooseExpiry = [=] {
        if (!model->expDate()) model->expDate = Date::now();
        showExpirationDateOverlay = true;
    };
    // After the card number the focus isn't moved here: the wheels open, and closing them leads to
    // the CVC. With the account's address in use there is nothing left to type after the CVC, so
    // NEXT submits. Otherwise it goes on to first name, last name and address.
    const auto next = [=] {
        if (focus() == cardNumber)
            chooseExpiry();
        else if (focus() == cvvCvc && model->useMyAccountAddress())
            submit();
        else if (focus() == cvvCvc)
            focus = firstName;
        else if (focus() == firstName)
            focus = lastName;
        else if (focus() == lastName)
            focus = address;
    };
    // The address is the last stop, so there is no NEXT on it.
    const View toNext =
        focus() == address ? View() : button("NEXT", next).buttonStyle(CorvaneButtonStyle::secondarySmall);

    // The issuers and the detected one are asked for each time the body is built, which is how the
    // logos follow the typing. The account's address can be ticked only when the profile is
    // complete.
    const View content =
        vstack({.spacing = 16},
               {
                   promise().padding(Edge::top, 8),
                   issuers(container().resolve<ConfigurationService>()->supportedCardIssuers(),
                           model->detectedIssuer()),
                   card(model, focus, chooseExpiry),
                   text("Enter your billing address").font(CorvaneFont::h6).padding(Edge::top, 8),
                   CheckBoxOptionView{.text = "Use my account address",
                                      .checked = model->useMyAccountAddress,
                                      .font = CorvaneFont::h6}
                       .accessibilityIdentifier("useMyAccountAddress")
                       .disabled(!model->isAccountAddressKnown())
                       .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                   owner(model, focus),
                   button("CONTINUE", submit)
                       .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                       .disabled(!model->addCardActionEnabled())
                       .padding(Edge::top, 8),
                   image("poweredByCorvane").resizable().tinted().frame(120, 30),
               })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 25);

    // Without a date the wheels show today, but reading it stores nothing. That is why
    // chooseExpiry sets the date before they open: a form without one can't be submitted.
    const Binding<Date> expiry{[=] { return model->expDate().value_or(Date::now()); },
                               [=](Date date) { model->expDate = date; }};
    // The range starts now, so an expired month can't be chosen, and the day is left out.
    const auto wheel = [=] {
        using enum DatePickerWheel::Components;
        return DatePickerWheel{
            .selection = expiry, .range = {.from = Date::now()}, .displayedComponents = {month, year}};
    };
    // An error without words still opens the popup, which then falls back on a general text.
    const std::string problem = model->addingCardErrorMessage().value_or("");
    return CorvaneNavigationView{.leading = NavBackButton{.action = [=] { stack->pop(); }},
                                 .title = NavText{.text = "Add Credit/Debit Card"},
                                 .content = scrollView({.indicators = false}, content)}
        .apply(onScreenGround)
        .apply(dismissKeyboardOnTap)
        .apply(corvaneKeyboardToolbar, [=] { return toNext; })
        .apply(PickerWheelOverlay{
            .title = "Select Expiration Date", .isPresented = showExpirationDateOverlay, .wheel = wheel})
        .apply(loadingOverlayWhile, model->adding.isLoading(), "Adding your card...")
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Error adding card",
                             .message = problem.empty() ? "Please try again later." : problem,
                             .primaryActionTitle = "OK",
                             .primaryAction = [] {},
                             .isPresented = isPresent(model->addingCardErrorMessage)}})
        .onChange(showExpirationDateOverlay(),
                  [=] {
                      // This runs on opening as well as on closing, and only closing may move the
                      // focus.
                      if (!showExpirationDateOverlay()) focus = cvvCvc;  // as on the card
                  })
        // Whoever has gone back meanwhile is somewhere else by now.
        .onChange(model->isAdded(), [=] {
            // One pop takes away this form, the other the screen below it, from which it was
            // opened.
            stack->pop();
            stack->pop();
        });
}

// The body takes a NavigationStack from the environment, so one has to be supplied here.
static View preview(const std::function<void(AddCreditCardViewModel&)>& fill) {
    auto model = make<AddCreditCardViewModel>();
    fill(*model);
    return AddCreditCardView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview emptyCard("Add card", [] { return preview([](auto&) {}); });
// All that is required is filled in, so CONTINUE is enabled; a card that expires this month still
// counts as valid.
static const Preview filledCard("Add card, filled", [] {
    return preview([](AddCreditCardViewModel& model) {
        model.cardNumber = SecretText("4242424242424242");
        model.cvc = SecretText("123");
        model.expDate = Date::now();
        model.firstName = "Maximiliana";
        model.lastName = "Featherstonehaugh-Cholmondeley";
        model.address = "1060 West Addison Street";
        model.city = "Chicago";
        model.state = "IL";
        model.zip = "60613";
    });
});
// Setting the message is enough to open the popup, with no submission behind it.
static const Preview refusedCard("Add card, refused", [] {
    return preview([](AddCreditCardViewModel& model) {
        model.addingCardErrorMessage = "The card number is not valid.";
    });
});

}  // namespace corvane
