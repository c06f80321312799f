/*
 * Plays the payment providers by asking a person on a web page and turning consent into a nonce.
 * Each provider fills in a Page, and ask() opens it in the system browser and suspends until a
 * button is pressed. What was agreed goes into world.backend.nonces, which they all share: the key
 * is the nonce, and the value is the amount it stands for, or nothing where no amount was fixed.
 */
#include "StandIn/PaymentCompanies.hpp"

#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace standin {

using namespace corvane;

namespace {

using Choice = PaymentPages::Choice;

// Waits for the person's answer, for as long as that takes.
Async<Choice> ask(World& world, PaymentPages::Page page) {
    co_return co_await withContinuation<Choice>([&](const Continuation<Choice>& answer) {
        // The handler must be in place before the page is moved into the store, because opening
        // the path is what lets an answer arrive.
        page.answered = [answer](Choice choice) { answer.resume(choice); };
        const std::string path = world.backend.pages.open(std::move(page));
        // A browser that can't open is reported in a later turn of the main queue, not from inside
        // this callback. The report doesn't resume the continuation.
        if (!container().resolve<SystemBrowser>()->open(*URL::parse(world.backend.address + path)))
            mainQueue().post([] { notificationCentre().post(Notification::browserDidFail); });
    });
}

class Client : public PaymentClient {
 public:
    explicit Client(World& world) : world(world) {}

    Async<std::string> collectDeviceData() override { co_return R"({"correlation_id":"stand-in"})"; }
    // No amount is known at this point, so the nonce is stored with an empty one. PayPal's carries
    // the parsed amount, so "20" gives a nonce for 20.
    Async<AccountNonce> tokenizeVenmo() override {
        return tokenize(
            {.company = "Venmo", .question = "Let Corvane take one payment?", .agreement = "Allow"},
            std::nullopt);
    }
    Async<AccountNonce> tokenizePayPal(std::string amount) override {
        return tokenize({.company = "PayPal", .question = "Pay $" + amount + " to Corvane?"},
                        Decimal::parse(amount));
    }

 private:
    Async<AccountNonce> tokenize(PaymentPages::Page page, std::optional<Decimal> amount) {
        // Copied first, since the page is moved away in the next step and the refusal message
        // still needs the name.
        const std::string company = page.company;
        const Choice choice = co_await ask(world, std::move(page));
        // Both ways of saying no leave by an exception, so a nonce comes into being only after
        // consent. It is stored before it is returned, and the backend knows it by the time the
        // caller can use it.
        if (choice == Choice::cancel) throw std::runtime_error("You have cancelled the payment.");
        if (choice == Choice::decline) throw std::runtime_error(company + " has declined the payment.");
        const std::string nonce = newId();
        world.backend.nonces[nonce] = amount;
        co_return AccountNonce{.nonce = nonce, .providerUserId = "payer"};
    }

    World& world;
};

class Gateway : public PaymentGateway {
 public:
    explicit Gateway(World& world) : world(world) {}

    // The authorization has to be a key in the backend's nonces, otherwise there is no client. It
    // is only looked up and stays there, so the same one can give several clients, unlike the
    // token in BankLink::open.
    std::shared_ptr<PaymentClient> client(const std::string& authorization) override {
        return world.backend.nonces.contains(authorization) ? std::make_shared<Client>(world) : nullptr;
    }
    bool isVenmoInstalled() const override { return true; }
    void setReturnURLScheme(const std::string&) override {}
    bool handleReturn(const URL&) override { return false; }  // its pages answer by themselves

 private:
    World& world;
};

class Sheet : public PaymentSheet {
 public:
    explicit Sheet(World& world) : world(world) {}

    Async<std::optional<std::string>> authorize(PaymentRequest request) override {
        std::vector<std::string> lines;
        for (const auto& [label, amount] : request.summaryItems)
            lines.push_back(label + ": $" + amount.toString());
        const Choice choice = co_await ask(
            world, {.company = "Apple Pay", .question = "Pay with this device?", .details = lines});
        if (choice == Choice::decline) throw std::runtime_error("Apple Pay has declined the payment.");
        // Cancelling is an ordinary outcome here and gives an empty result, while a refusal
        // throws. Client::tokenize throws for both.
        if (choice != Choice::agree) co_return std::nullopt;
        const std::string nonce = newId();
        world.backend.nonces[nonce] = request.summaryItems.front().amount;
        co_return nonce;
    }
    void complete(bool) override {}

 private:
    World& world;
};

class BankLink : public BankLinkWidget {
 public:
    explicit BankLink(World& world) : world(world) {}

    void open(const std::string& token, const std::string&, Callbacks callbacks) override {
        // The task outlives this call, so it holds its own copies of the token and the callbacks.
        // It also uses this object, which must still exist when the person answers.
        Task([this, token, callbacks]() -> Async<> {
            // erase returns how many entries it removed: 1 for a known token, which is thereby
            // used up, and 0 for an unknown one or a second attempt with the same one.
            if (!world.backend.nonces.erase(token)) co_return callbacks.onError("Unknown token");
            if (callbacks.onLoad) callbacks.onLoad("{}");
            const Choice choice = co_await ask(world, {.company = "First Bank",
                                                       .question = "Let Corvane use your account?",
                                                       .details = {"Account ending in 6789"},
                                                       .agreement = "Link it"});
            // Cancelling counts as closing the dialogue, a refusal as an error. Apart from onLoad,
            // the callbacks are called without a check, so the caller has to set them.
            if (choice == Choice::cancel) co_return callbacks.onClose("{}");
            if (choice == Choice::decline) co_return callbacks.onError("The bank has declined.");
            const std::string password = newId();
            // The password is itself a nonce without an amount. It reaches the caller only inside
            // the JSON text, as user_password under payload, next to a fresh user_id.
            world.backend.nonces[password] = std::nullopt;
            const JSON pair = JSON::object({{"user_id", newId()}, {"user_password", password}});
            callbacks.onSuccess(JSON::object({{"type", "pageSuccess"}, {"payload", pair}}).toString());
        });
    }

 private:
    World& world;
};

}  // namespace

// The factories keep a reference to the world, which must outlive them and the services they make.
void registerPaymentCompanies(World& world) {
    auto& services = container();
    services.add<PaymentGateway>(Scope::application, [&world] { return make<Gateway>(world); });
    services.add<PaymentSheet>(Scope::application, [&world] { return make<Sheet>(world); });
    services.add<BankLinkWidget>(Scope::application, [&world] { return make<BankLink>(world); });
}

}  // namespace standin
