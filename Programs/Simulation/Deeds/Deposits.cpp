// Money for the wallet, from cards, banks and payment companies that agree, refuse, or say nothing.
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "StandIn/PaymentCompanies.hpp"
#include "StandIn/WillingOwner.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;
using corvane::CorvaneSnackBar;
using corvane::CorvaneSnackBarManager;

// Agrees most of the time. Nothing that opens there may tell a secret.
class Payer : public standin::PayingVisitor {
 public:
    explicit Payer(Evening& evening) : PayingVisitor(evening.world), evening(evening) {}

    bool open(const URL& url) override {
        evening.umpire.judge("the browser's address", url.toString());
        using enum standin::PaymentPages::Choice;
        Chance& chance = evening.chance;
        choice = chance.happens(0.7) ? std::optional(agree) : chance.oneOf(others);
        after = chance.upTo(20);
        return PayingVisitor::open(url);
    }

 private:
    const std::vector<std::optional<standin::PaymentPages::Choice>> others{
        standin::PaymentPages::Choice::decline, standin::PaymentPages::Choice::cancel, std::nullopt};
    Evening& evening;
};

struct Deposits : Deeds {
    explicit Deposits(Evening& evening) : Deeds(evening) {
        evening.features["release_nuvei_deposits"] = hasPages;
        world.backend.openCardGateway();
        for (auto* player : evening.players) {
            player->creditCards = {standin::storedCard("card of " + player->username)};
            player->bankAccounts = {standin::linkedAccount("My savings", "6789")};
            player->privateProfile = {{"first_name", player->username},
                                      {"last_name", "Lee"},
                                      {"address", "1 Main St"},
                                      {"city", "Chicago"},
                                      {"state", "IL"},
                                      {"zip", "60613"}};
        }
        world.backend.movedByItself = [&ledger = evening.umpire.ledger] { ledger.book(nullptr); };
        for (const char* request : {"CreateCardDeposit", "CreateBankDeposit", "BraintreePayPalDeposit"}) {
            evening.umpire.ledger.guard(request);
            evening.umpire.ledger.isConfirmedBy(request, "Deposit Funds");
        }
        may("deposit money", 4, &Deposits::deposit)
            .when([this] { return player() != nullptr; })
            .atTheScreen();
        may("pay on a page", 2, &Deposits::payOnPage)
            .when([this] { return player() && hasPages; })
            .atTheScreen();
        may("link a bank account", 2, &Deposits::linkAccount)
            .when([this] { return player() && !hasPages; })
            .atTheScreen();
        may("add a card", 2, &Deposits::addCard).when([this] { return player() != nullptr; }).atTheScreen();
    }

    void programStarts() override {
        auto& services = container();
        standin::registerPaymentCompanies(world);
        services.add<SystemBrowser>(Scope::application, [this] { return make<Payer>(evening); });
        services.add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        hearing = services.resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const auto& message) { heard = message; });
    }

    // Whoever comes next isn't told.
    void playerChanged() override { visits++; }

    Async<> deposit() {
        const Way way = chance.oneOf(ways);
        const Decimal amount = 10 + ++count;  // no other is like it
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("Change");
        co_await hands.tap(way.title);
        co_await hands.tap("CONTINUE");
        co_await hands.enter("$50", amount.toString());
        tell("it is $" + amount.toString() + " from " + way.title);
        const bool isNumeric = way.request == "CreateCardDeposit";
        heard.reset();
        // Others use the phone, too.
        const auto isTheSame = [=, this, visit = visits] {
            return visit == visits && hands.sees("$" + amount.toString()) && hands.sees(way.title);
        };
        co_await ask({.request = way.request,
                      .about = amount.toString() + (isNumeric ? ".00" : ""),
                      .pays = Decimal(0) - amount},
                     [=, this]() -> Async<> {
                         co_await hands.tap("Deposit Funds", isTheSame);
                         co_await outcome();
                     });
    }

    // What the player is told in the end, by a message that doesn't stay or by one that has to be answered.
    Async<> outcome() {
        const int visit = visits;
        for (int waited = 0; waited < 700 && visit == visits; ++waited) {
            if (heard && heard->style == CorvaneSnackBar::Style::success) co_return;
            if (heard && heard->style == CorvaneSnackBar::Style::error) throw Refused();
            if (hands.sees("Deposit not confirmed yet")) break;
            co_await sleepFor(0.25);
        }
        throw Hands::LostSight("nobody knows what has become of the deposit");
    }

    // What the page has moved has to be in the history as the player was told.
    Async<> payOnPage() {
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("Change");
        co_await hands.tap("Add Credit Card");
        const std::size_t known = player()->transactions.size();
        heard.reset();
        co_await hands.tap("CONTINUE");
        co_await outcome();
        must(player()->transactions.size() > known, "They were told of a payment that isn't there");
    }

    Async<> linkAccount() {
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("ADD PAYMENT OPTION");
        co_await hands.tap("Add Bank Account");
        co_await hands.see({"First Bank"});
    }

    Async<> addCard() {
        const std::string number = cardNumber(), code = std::to_string(1'000 + chance.below(9'000));
        keepSecret("a card's number", number, {});
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("ADD PAYMENT OPTION");
        co_await hands.tap("Add Credit/Debit card");
        co_await hands.enter("Card Number", number);
        co_await hands.enter("CVC/CVV", code);
        co_await hands.tap("Exp Month/Year");
        co_await hands.tap("DONE");
        co_await hands.tap("Use my account address");
        co_await sleepFor(1);  // news about the address moves the button
        co_await hands.tap("CONTINUE");
        co_await hands.see({"Visa - " + number.substr(12)});
    }

    // A good one: its last digit proves the others.
    std::string cardNumber() {
        std::string number = "4" + std::to_string(10'000'000'000'000 + chance.below(90'000'000'000'000));
        int sum = 0;
        for (std::size_t i = 0; i < number.size(); ++i) {
            const int value = (number[i] - '0') * (i % 2 == 0 ? 2 : 1);
            sum += value > 9 ? value - 9 : value;
        }
        return number + std::to_string((10 - sum % 10) % 10);
    }

    struct Way {
        std::string title;
        std::string request;
    };
    const std::vector<Way> ways{{"Visa - 4242", "CreateCardDeposit"},
                                {"My savings", "CreateBankDeposit"},
                                {"PayPal", "BraintreePayPalDeposit"}};
    const bool hasPages = chance.happens(0.3);  // of the payment processor; then it keeps the cards as well
    int count = 0, visits = 0;
    std::optional<CorvaneSnackBar::Configuration> heard;
    AnyCancellable hearing;
};

const Registered<Deposits> deposits;

}  // namespace

}  // namespace simulation
