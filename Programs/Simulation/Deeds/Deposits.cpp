// Money for the wallet, from cards, banks and payment companies that agree, refuse, or say nothing.
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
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

    // Draws how the page will be answered, and after how long, before the base class opens it.
    // Both have to be set by then, or the visit would go by the choice of the one before.
    bool open(const URL& url) override {
        evening.umpire.judge("the browser's address", url.toString());
        using enum standin::PaymentPages::Choice;
        Chance& chance = evening.chance;
        choice = chance.happens(0.7) ? std::optional(agree) : chance.oneOf(others);
        after = chance.upTo(20);
        return PayingVisitor::open(url);
    }

 private:
    // The empty choice stands beside the two refusals, for a page that gets no answer.
    const std::vector<std::optional<standin::PaymentPages::Choice>> others{
        standin::PaymentPages::Choice::decline, standin::PaymentPages::Choice::cancel, std::nullopt};
    Evening& evening;
};

// Pays money in on two paths, through the app's own form or on a page in the browser, and holds
// what the player is told against what was moved. The app's messages come in through a
// subscription that is made at each start of the program and leaves the latest fitting one in a
// field. Both deeds clear that field before their last tap and then wait in the same method for it
// to fill.
struct Deposits : Deeds {
    explicit Deposits(Evening& evening) : Deeds(evening) {
        // The draw for this has already been made, because members get their values before this
        // body runs. The switch here and the condition of the second deed therefore agree all
        // evening.
        evening.features["release_nuvei_deposits"] = hasPages;
        world.backend.openCardGateway();
        for (auto* player : evening.players) {
            // Has to give the same number as the titles further down: the player in seat 0 has
            // 4241 here and looks for "Visa - 4241" on the screen.
            const std::string number = std::to_string(4241 + seatOf(*player));
            player->creditCards = {standin::storedCard("card of " + player->username, number)};
            player->bankAccounts = {
                standin::linkedAccount("Savings " + std::to_string(seatOf(*player) + 1), "6789")};
            // PayPal has the same title for everybody, so seeing it gives nobody away. The other
            // titles carry the seat's number and belong to one player.
            for (const Way& way : waysOf(*player))
                if (way.title != "PayPal") evening.umpire.keepPrivate(player->id, way.title);
            const std::string street = std::to_string(17 + seatOf(*player)) + " Juniper Lane";
            keepSecret(player->username + "'s address", street, {"address"});
            player->privateProfile = {{"first_name", firstName(*player)},
                                      {"last_name", lastName},
                                      {"address", street},
                                      {"city", "Chicago"},
                                      {"state", "IL"},
                                      {"zip", "60613"}};
        }
        world.backend.movedByItself = [&ledger = evening.umpire.ledger] { ledger.book(nullptr); };
        evening.umpire.ledger.guard("NuveiGetURL");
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
    }

    void programStarts() override {
        auto& services = container();
        standin::registerPaymentCompanies(world);
        services.add<SystemBrowser>(Scope::application, [this] { return make<Payer>(evening); });
        services.add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        // The manager is resolved anew at each start, and assigning the new subscription lets go
        // of the one before, so no message is heard twice.
        hearing = services.resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const auto& message) {
                // An error passes whatever it says, anything else only if it speaks of a deposit
                // in small letters.
                const bool isOfSomethingElse = message.style != CorvaneSnackBar::Style::error &&
                                               message.message.find("deposit") == std::string::npos;
                // Those that lead somewhere tell of earlier ones.
                if (message.screenToPresent || isOfSomethingElse) return;
                heard = message;
                tell("they read: " + message.message);
            });
    }

    Async<> deposit() {
        const auto ways = waysOf(*player());
        const Way way = chance.oneOf(ways);
        // The first is 11, the second 12. The count goes on when the program starts again, so
        // amounts don't come back.
        const Decimal amount = 10 + ++count;  // no other is like it
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("Change");
        co_await hands.tap(way.title);
        co_await hands.tap("CONTINUE");
        co_await hands.enter("$50", amount.toString());
        tell("it is $" + amount.toString() + " from " + way.title);
        const bool isNumeric = way.request == "CreateCardDeposit";
        // A message left from an earlier deposit would otherwise be taken for the answer to this
        // one.
        heard.reset();
        // Others use the phone, too.
        const auto isTheSame = [=, this, before = visit()] {
            // Each time the condition is asked, the whole screen is kept as well. The check of the
            // price at the end reads this text, because the screen has changed by then.
            agreement = hands.readAll();
            return visit() == before && hands.sees("$" + amount.toString()) && hands.sees(way.title);
        };
        // Kept from before the tap, since another player may have the phone when the fee is worked
        // out.
        const standin::Player& payer = present();
        // What is paid is negative, as a deposit adds to the wallet: $11 is booked as -11. A
        // card's request is known by "11.00", the others by "11".
        co_await ask({.request = way.request,
                      .about = amount.toString() + (isNumeric ? ".00" : ""),
                      .pays = Decimal(0) - amount},
                     [=, this]() -> Async<> {
                         co_await hands.tap("Deposit Funds", isTheSame);
                         co_await outcome();
                     });
        // The fee comes on top. With a fee of 1 on a deposit of 11, the text kept at the tap must
        // have named 12. While prices are new this isn't held against the app.
        const Decimal costs = amount + evening.umpire.ledger.feeOf(payer, amount);
        must(agreement.find("I agree to pay " + corvane::dollars(costs)) != agreement.npos ||
                 evening.arePricesNew(),
             "They have paid " + corvane::dollars(costs) + ", and had agreed to something else");
    }

    // What the player is told in the end, by a message that doesn't stay or by one that has to be answered.
    Async<> outcome() {
        const int before = visit();  // whoever comes next isn't told
        // 700 rounds with a quarter of a second each make 175 seconds, and more if insisting takes
        // time.
        for (int waited = 0; waited < 700 && visit() == before; ++waited) {
            // Has to come before the next line, which takes whatever was heard for good news.
            if (heard && heard->style == CorvaneSnackBar::Style::error) throw Refused();
            if (heard) co_return;  // it has arrived, or is on its way
            if (hands.sees("Deposit not confirmed yet")) break;
            // Insisting doesn't settle it. The loop goes on and waits for the message that
            // follows.
            if (hands.sees("Not Confirmed Yet")) co_await insist();
            co_await sleepFor(0.25);
        }
        // Three ways lead here: time has run out, somebody else has come, or the app itself has
        // said that it doesn't know.
        throw Hands::LostSight("nobody knows what has become of the deposit");
    }

    // What the page has moved has to be in the history as the player was told.
    Async<> payOnPage() {
        co_await hands.open({CorvaneFlow::addFunds});
        co_await hands.tap("Change");
        co_await hands.tap("Add Credit Card");
        heard.reset();
        const standin::Player& payer = present();
        // Counted before the tap, so that the check at the end can tell a new entry from the old
        // ones.
        const std::size_t known = payer.transactions.size();
        // No amount goes with it, as none is typed into the app on this path.
        evening.umpire.ledger.ask(payer.id, {.request = "NuveiGetURL", .about = "DEPOSIT"});
        co_await hands.tap("CONTINUE", [this, &payer] { return player() == &payer; });
        co_await outcome();
        // Reached only after good news, because a refusal or a lost sight is thrown past it.
        must(payer.transactions.size() > known, "They were told of a payment that isn't there");
    }

    // The title is what gets tapped on the screen, the request is the name under which the ledger
    // expects the call.
    struct Way {
        std::string title;
        std::string request;
    };
    // The card and the account with which they have come.
    std::vector<Way> waysOf(const standin::Player& player) const {
        return {{"Visa - " + std::to_string(4241 + seatOf(player)), "CreateCardDeposit"},
                {"Savings " + std::to_string(seatOf(player) + 1), "CreateBankDeposit"},
                {"PayPal", "BraintreePayPalDeposit"}};
    }
    const bool hasPages = chance.happens(0.3);  // of the payment processor; then it keeps the cards as well
    int count = 0;
    std::string agreement;  // all that stood on the screen
    std::optional<CorvaneSnackBar::Configuration> heard;
    AnyCancellable hearing;
};

const Registered<Deposits> deposits;

}  // namespace

}  // namespace simulation
