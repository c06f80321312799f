/*
 * Links a bank account through a dialogue that runs outside the screen. When the view appears, the
 * model fetches a token and opens the widget with it; the widget's success message is then parsed
 * and its credentials go to the funds service. Two submissions divide this: opening lasts until
 * the widget has been called, adding covers the storing. The view watches isClosed and isLinked,
 * and calls its owner's closures when they change.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/BankAccountLinkingView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OutsidePageView.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

static constexpr auto category = "AerosyncViewModel";
static constexpr auto notLinked = "Your bank account couldn't be linked. Please try again.";

void BankAccountLinkingViewModel::init() {
    opening.onFailure(LoggedFailure{
        .log = "getAeropayInfo failed with error= ", .category = category, .player = "Please try again."});
    // An APIError brings words fit for the player, so they are passed on as they are. Other
    // errors, such as JSON that can't be parsed, give the general sentence, and their details go
    // to the log alone.
    adding.onFailure([this](const std::exception& error) {
        log->error(std::string("addAerosyncAccount failed with error = ") + error.what(), category);
        return dynamic_cast<const APIError*>(&error) ? error.what() : notLinked;
    });
}

void BankAccountLinkingViewModel::fetchAerosyncToken() {
    opening.start([this]() -> Async<> {
        const auto token = co_await api->mutation(AerosyncToken());
        // A missing token and an empty one both fail the submission here, before any dialogue
        // opens.
        if (!token || token->empty()) throw APIError("there is no token for it");
        open(*token);
    });
}

// An environment without a case of its own counts as staging, so production has to be named to be
// used.
std::string BankAccountLinkingViewModel::aerosyncEnvironment() const {
    switch (settings().environment) {
        case CorvaneEnvironment::production:
            return "production";
        case CorvaneEnvironment::unknown:
            log->error("Found unknown aerosyncEnvironment", category);
            return "";
        default:
            return "staging";
    }
}

// The dialogue may outlive the screen, which then hears nothing more.
void BankAccountLinkingViewModel::open(const std::string& token) {
    // Wraps each reaction so that the widget's callbacks hold just a weak pointer to the model.
    // The lock keeps the model alive while one reaction runs.
    const auto tell = [weak = weak_from_this()](auto react) {
        return [weak, react](const std::string& message) {
            if (auto alive = weak.lock()) react(static_cast<BankAccountLinkingViewModel&>(*alive), message);
        };
    };
    widget->open(
        token, aerosyncEnvironment(),
        {.onSuccess = tell([](auto& self, const auto& message) { self.addAerosyncAccount(message); }),
         .onClose = tell([](auto& self, const auto&) {
             self.log->debug("AerosyncViewModel onClose response= (hidden)", category);
             // The dialogue may close while the account is still being stored. Leaving then would
             // hide the result, so the screen stays until adding has succeeded or failed.
             if (!self.adding.isLoading()) self.isClosed = true;
         }),
         .onError = tell([](auto& self, const auto&) {
             self.log->error("AerosyncViewModel onError response= (hidden)", category);
             // The error comes through a callback, outside the coroutine in fetchAerosyncToken(),
             // so the message is set by hand instead of by an exception.
             self.opening.errorMessage = notLinked;
         }),
         .onEvent = tell([](auto& self, const auto&) {
             self.log->debug("AerosyncViewModel onEvent response= (hidden)", category);
         }),
         .onLoad = tell([](auto& self, const auto&) {
             self.log->debug("AerosyncViewModel onLoad response= (hidden)", category);
         })});
}

// The message holds the key to the account: nothing of it may be logged.
void BankAccountLinkingViewModel::addAerosyncAccount(const std::string& aerosyncResponse) {
    // The message is captured as a copy, because the reference need not outlive the widget's
    // callback.
    adding.start([=, this]() -> Async<> {
        const JSON response = JSON::parse(aerosyncResponse);
        log->debug("AerosyncViewModel onSuccess response= " + std::string(response["type"].text()), category);
        const auto id = response["payload"]["user_id"].string();
        const auto password = response["payload"]["user_password"].string();
        // Both credentials are needed. This is no APIError, so the player reads notLinked and the
        // log gets these words.
        if (!id || !password) throw std::runtime_error("the bank's answer is incomplete");
        co_await funds->addBank(*id, *password);
        // Reached only if addBank() didn't throw; the view takes the change as success.
        isLinked = true;
    });
}

View BankAccountLinkingView::body(Context& context) const {
    auto model = context.owned<BankAccountLinkingViewModel>();
    // A failure to store the account goes before one to open the dialogue. Either replaces the
    // explanation and ends the waiting, and openAgain then starts over with a new token.
    const auto& problem =
        model->adding.errorMessage() ? model->adding.errorMessage() : model->opening.errorMessage();
    return OutsidePageView{
        .title = "Add Bank Account",
        .headline = problem ? "That didn't work" : "Finish at your bank",
        .explanation = problem.value_or("Sign in there and choose the account with which you "
                                        "want to pay. It shows up here automatically."),
        .isWaiting = !problem,
        .openAgain = [=] { model->fetchAerosyncToken(); },
        .close = onCloseContainerView}
        .apply(loadingOverlayWhile, model->adding.isLoading() || model->opening.isLoading(), "Loading...")
        .onReceive(notificationCentre().publisher(Notification::browserDidFail),
                   [=](Unit) { model->opening.errorMessage = "Nothing on this device opens web pages."; })
        .onAppear([=] { model->fetchAerosyncToken(); })
        .onChange(model->isClosed(), onCloseContainerView)
        .onChange(model->isLinked(), addAccountSuccess);
}

}  // namespace corvane
