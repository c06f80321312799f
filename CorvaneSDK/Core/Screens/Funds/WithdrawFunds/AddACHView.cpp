/*
 * Shows a form for a bank account and, once it passes the checks, makes that account the default
 * withdrawal method. The fields write straight into the view model, which the content shares by
 * pointer with its button and tap handlers. CONTINUE runs the model's submit(), which stores
 * either the first problem, shown as a banner on top of the form, or the account. After a success
 * the navigation stack goes back to its root; after a failure the form stays as it was filled in.
 */
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/AddACHView.hpp"

#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/UI/Keyboard.hpp"

namespace corvane {

// Every check is worked out before the first return, so the log line has its results whichever
// message is given. The order of the returns decides which of several problems the player reads: a
// mismatch comes before an invalid number, and the terms come last.
std::optional<std::string> AddACHViewModel::problem() const {
    const bool isAccountValid = isValidAccountNumber(accountNumber().reveal());
    const bool isRoutingValid = isValidRoutingNumber(routingNumber());
    const bool isRepeated = accountNumber() == repeatAccountNumber();
    const bool isValid = isAccountValid && isRoutingValid && isRepeated && tosChecked();
    const auto told = [](bool is) -> std::string { return is ? "true" : "false"; };
    // The results are logged as true or false; the account and routing numbers stay out of the
    // log.
    log->debug("ach valid: " + told(isValid) + " " + told(isAccountValid) + " " + told(isRoutingValid));

    if (!isRepeated) return "account number does not match repeat account number";
    if (!isAccountValid) return "account number is not valid";
    if (!isRoutingValid) return "routing number is not valid";
    if (!tosChecked()) return "please accept our terms of service below";
    return std::nullopt;
}

bool AddACHViewModel::submit() {
    // Assigned on success too, where the empty optional takes away the banner of an earlier
    // attempt.
    inputErrorString = problem();
    if (inputErrorString()) return false;
    // The account has to be put together before the fields are emptied below, or it would hold an
    // empty account number.
    funds->defaultWithdrawalMethod = ACHAccount{
        .accountNumber = accountNumber(), .routingNumber = routingNumber(), .accountType = accountType()};
    // Both copies of the account number are emptied once it is handed over. This is reached on
    // success alone, so a player with a problem to mend keeps what was typed.
    accountNumber = SecretText();
    repeatAccountNumber = SecretText();
    return true;
}

namespace {

using Model = std::shared_ptr<AddACHViewModel>;

// The compiler joins these pieces into one text, so a piece that ends between two words needs its
// trailing space.
constexpr const char* authorization =
    "By checking this box, you authorize Interchecks Technologies, Inc. (the \"Company\") to send credit "
    "entries (and appropriate debit and adjustment entries), electronically or by any other commercially "
    "accepted method, to the account indicated and to other accounts you identify in the future (the "
    "\"Account\"). This authorizes the financial institution holding the Account to post all such entries. "
    "You "
    "agree that the ACH transactions authorized herein shall comply with all applicable U.S. Law and that "
    "the "
    "information you provided is accurate. This authorization will be in effect until the Company receives a "
    "written termination notice from you and has a reasonable opportunity to act on it.";

// Two of these work as a pair of radio buttons, because both read the one accountType. With
// checking held, a tap on Savings writes savings, and the Checking box then reads false. The
// setter ignores the value it is given and writes its own type.
View typeBox(const Model& model, const char* title, ACHAccount::ACHAccountType type) {
    // The one that is ticked stays so until the other one is.
    const Binding<bool> checked([=] { return model->accountType() == type; },
                                [=](bool) { model->accountType = type; });
    return CheckBoxOptionView{.text = title, .checked = checked, .font = CorvaneFont::bodySmall}.frame(
        {.maxWidth = infinity, .alignment = Alignment::leading});
}

struct AddACHContent : Component<AddACHContent> {
    Model model;

    View body(Context& context) const {
        using enum ACHAccount::ACHAccountType;
        // Taken from the environment, so whoever shows this content has to put a NavigationStack
        // there; the previews do.
        auto stack = context.environment<NavigationStack>();
        const auto framed = [](const View& field) {
            return field.apply(CorvaneTextFieldStyle{}).keyboardType(KeyboardType::numberPad);
        };
        // The keyboard goes away whether or not the form is accepted. A success goes to the root
        // of the stack instead of one step back, since the method has been chosen by then.
        const auto submit = [=, this] {
            keyboard().dismiss();
            if (model->submit()) stack->popToRoot();
        };
        const auto& problem = model->inputErrorString();
        // The box and the row around it change the same tosChecked, so a tap on the long text
        // ticks it as well.
        const View agreement = hstack({.alignment = VerticalAlignment::top, .spacing = 12},
                                      {
                                          CheckBoxView{.checked = model->tosChecked}.frame(20, 20),
                                          text(authorization).font(CorvaneFont::caption),
                                      })
                                   .padding(Edge::vertical, 10)
                                   .contentShape()
                                   .onTap([this] { model->tosChecked = !model->tosChecked(); })
                                   .accessibilityIdentifier("ACH authorization");
        // With no problem an empty view takes the banner's place, so the list of children keeps
        // its shape.
        const View form =
            vstack({.spacing = 16},
                   {
                       problem ? View(ErrorBannerView{.text = *problem}) : View(),
                       text("please enter the following account details")
                           .font(CorvaneFont::bodySmall)
                           .padding(Edge::bottom),
                       framed(CorvaneTextField{.titleKey = "Routing Number", .text = model->routingNumber}),
                       framed(secureField("Account Number", model->accountNumber)),
                       framed(secureField("Confirm Account Number", model->repeatAccountNumber)),
                       hstack({typeBox(model, "Checking", checking), typeBox(model, "Savings", savings)}),
                       CorvaneDivider{},
                       agreement,
                       button("CONTINUE", submit).buttonStyle(CorvaneButtonStyle::primaryBold),
                   });
        return CorvaneNavigationView{
            .leading = NavBackButton{.action = [=] { stack->pop(); }},
            .title = NavText{.text = "Enter ACH Information"},
            .content = scrollView({.indicators = false},
                                  form.padding(Edge::horizontal, corvaneHorizontal).padding(Edge::vertical))}
            .apply(onScreenGround)
            .apply(dismissKeyboardOnTap)
            .apply(corvaneKeyboardToolbar, [] { return View(); });
    }
};

}  // namespace

// The model belongs to this view's context. The content takes it as a field, which lets the
// previews pass one they have prepared.
View AddACHView::body(Context& context) const {
    return AddACHContent{.model = context.owned<AddACHViewModel>()};
}

// Sets the message directly, without submit(), so the banner can be seen over an empty form.
static View preview(const std::optional<std::string>& problem) {
    auto model = make<AddACHViewModel>();
    model->inputErrorString = problem;
    return AddACHContent{.model = model}.environment(make<NavigationStack>());
}
static const Preview bankAccount("Bank account", [] { return preview({}); });
// Uses the same words that problem() returns for a mismatch.
static const Preview wrongAccount("Bank account, wrong", [] {
    return preview("account number does not match repeat account number");
});

}  // namespace corvane
