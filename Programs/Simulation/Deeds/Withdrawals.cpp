// Money out of the wallet, as it was agreed to and told: by each way there is, and as credit with a partner.
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// A hundred points for a dollar, on a good night.
struct Arcade : corvane::ConvertToCreditProvider {
    explicit Arcade(Chance& chance) : chance(chance) {}

    // convert() looks for the credit under this very label, so the offer and the tap have to get
    // their words from the same function.
    static std::string offered(const Decimal& amount) { return (amount * 100).toString() + " points"; }

    // Takes up to five seconds and then, about one time in five, throws instead of answering, so
    // conversions also meet a partner who is slow or closed.
    Async<corvane::CreditWithdrawal> withdrawMethod(Decimal amount) override {
        co_await sleepFor(chance.upTo(5));
        if (chance.happens(0.2)) throw std::runtime_error("The arcade is closed.");
        co_return corvane::CreditWithdrawal{.id = standin::newId(),
                                            .title = "Arcade",
                                            .convertedAmount = amount * 100,
                                            .convertedDisplayAmount = offered(amount)};
    }

    Chance& chance;
};

// The constructor says which ways are open tonight, and Evening draws from them. A way to withdraw
// begins with enterAmount(), picks its button and ends in agree(), which presses the final button
// and has outcome() read the answer. convert() shares the first and the last step but has its own
// confirmation.
struct Withdrawals : Deeds {
    explicit Withdrawals(Evening& evening) : Deeds(evening) {
        evening.features["release_nuvei_withdrawals"] = hasPage;
        evening.features["convert_to_credit"] = true;
        if (chance.happens(0.5)) world.backend.configure("REQUIRE_SSN_FOR_WITHDRAWAL", "true");
        if (chance.happens(0.5))
            world.backend.configure("WITHDRAW_RULES_WARNING_MESSAGE",
                                    "A deposit has to be played with first.");

        // The amount is built on at most 24 dollars, so a balance above 30 leaves room for it when
        // the deed is drawn. The balance may still change before the money is asked for.
        const auto canPay = [this] { return player() && player()->balance > Decimal(30); };
        // Takes canPay by copy, because these lambdas are called long after the constructor's
        // locals are gone. Checks and typed account numbers are there only on evenings without the
        // processor's page.
        const auto canTypeAccount = [=, this] { return canPay() && !hasPage; };
        may("withdraw by PayPal", 2, &Withdrawals::withdrawByPayPal).when(canPay).atTheScreen();
        may("withdraw by Venmo", 2, &Withdrawals::withdrawByVenmo).when(canPay).atTheScreen();
        may("withdraw by check", 2, &Withdrawals::withdrawByCheck).when(canTypeAccount).atTheScreen();
        may("withdraw into a bank account", 2, &Withdrawals::withdrawIntoAccount)
            .when(canTypeAccount)
            .atTheScreen();
        may("withdraw on the processor's page", 3, &Withdrawals::withdrawOnPage)
            .when([=, this] { return canPay() && hasPage; })
            .atTheScreen();
        may("turn money into credit", 3, &Withdrawals::convert).when(canPay).atTheScreen();
        // player() is tested first because isAskedForTaxNumber() dereferences it, and nobody may
        // be signed in.
        may("keep their tax number to themselves", 1, &Withdrawals::refuseTaxNumber)
            .when([this] { return player() && isAskedForTaxNumber(); })
            .atTheScreen();
        // The words have to match the start of the label that agree() taps. The processor's page
        // is not in this list: its withdrawals reach the ledger through heard().
        for (const char* request :
             {"PayPalWithdraw", "VenmoWithdraw", "CreateACHWithdrawal", "CreateCheckWithdrawal"}) {
            evening.umpire.ledger.guard(request);
            evening.umpire.ledger.isConfirmedBy(request, "Withdraw $");
        }
        evening.umpire.ledger.guard("CreateC2CWithdrawal");
        evening.umpire.ledger.isConfirmedBy("CreateC2CWithdrawal", "Convert Funds");
    }

    // Evening calls this at each start of the program, before any deed is drawn, so no conversion
    // finds the service without this provider.
    void programStarts() override {
        container().resolve<corvane::ConvertToCreditService>()->provider = std::make_shared<Arcade>(chance);
    }

    // --- The ways ---

    Async<> withdrawByPayPal() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("PaypalBanner");
        co_await agree("PayPalWithdraw", amount, amount.toString());
    }

    Async<> withdrawByVenmo() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("VenmoBanner");
        co_await agree("VenmoWithdraw", amount, amount.toString());
    }

    Async<> withdrawByCheck() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("Other Options");
        co_await hands.tap("Physical Check");
        co_await agree("CreateCheckWithdrawal", amount, corvane::NumberFormatter::jsonMoney(amount));
    }

    Async<> withdrawIntoAccount() {
        // Eleven digits whatever is drawn: 123'456 gives 10000123456. The lower bound keeps the
        // length fixed without padding.
        const std::string account = std::to_string(10'000'000'000 + chance.below(900'000'000));
        // Made known before the first digit is typed, so that the number is already a secret when
        // it first appears on the screen or in a request.
        keepSecret("a bank account's number", account, {"account_number"});
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("Other Options");
        co_await hands.tap("ACH Deposit");
        co_await hands.enter("Routing Number", "021000021");
        co_await hands.enter("Account Number", account);
        co_await hands.enter("Confirm Account Number", account);
        co_await hands.tap("ACH authorization");
        co_await hands.tap("CONTINUE");
        co_await agree("CreateACHWithdrawal", amount, corvane::NumberFormatter::jsonMoney(amount));
    }

    // The money moves when the page says so. Whoever is told of it finds it in their history.
    Async<> withdrawOnPage() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("Instant Bank Transfer");
        // Held from before the agreement, since somebody else may be signed in by the time it is
        // over. The history searched below has to be that of whoever asked.
        const standin::Player& payee = present();
        co_await agree(page, amount, amount.toString());
        must(std::ranges::any_of(payee.transactions,
                                 [&](const auto& row) { return row.at("amount").decimal() == amount; }),
             "They were told of a withdrawal that isn't there");
    }

    // Hears each call that the backend has answered and picks out the page's successful
    // withdrawals. agree() has declared a payment of zero for these, so this is where the ledger
    // learns of the amount.
    void heard(const standin::Call& call) override {
        const JSON& asked = call["input"];
        if (call.name() == page && call.succeeded && asked["type"].text() == "WITHDRAWAL")
            evening.umpire.ledger.expectFromPage(call.userId, asked["amount"].decimal().value());
    }

    Async<> convert() {
        const Decimal amount = co_await enterAmount();
        const std::string credit = Arcade::offered(amount);
        co_await hands.tap(credit);
        co_await hands.see({"CONFIRM TRANSFER"});
        tell("it is for " + credit);
        // Remembers who is signed in now. The phone is shared, so the confirmation is tapped only
        // while the same player is there and the same credit is still on the screen.
        const auto isTheSame = [=, this, who = player()] { return player() == who && hands.sees(credit); };
        co_await ask({.request = "CreateC2CWithdrawal", .about = credit, .pays = amount},
                     [=, this]() -> Async<> {
                         co_await hands.tap("Convert Funds", isTheSame);
                         co_await outcome({"Transaction Completed"}, "An Error Occurred");
                     });
    }

    // --- From the amount to the outcome ---

    Async<Decimal> enterAmount() {
        // The base is 10 plus a number below 15, so from 10 to 24 dollars.
        const Decimal amount = oddAmount(10 + int(chance.below(15)));
        co_await openFunds();
        // The tax form stands in front of the amount field, so it has to be filled in before
        // anything can be entered.
        if (hands.sees(taxForm)) co_await giveTaxNumber();
        co_await hands.enter("$10", amount.toString());
        co_return amount;
    }

    // Waits for the button that names the exact amount, declares the request through ask() and
    // taps within it. Afterwards it compares the sum shown with the amount less the fee.
    Async<> agree(const char* request, const Decimal& amount, const std::string& about) {
        const std::string agreement = "Withdraw " + corvane::formattedMoney(amount);
        co_await hands.see({agreement});
        tell("it is " + agreement);
        // This compares addresses, not letters. It works because withdrawOnPage() passes the
        // constant `page` itself; the same name written out as a new literal might not be equal.
        const Decimal pays = request == page ? Decimal(0) : amount;
        // A pointer, because the lambda copies what it captures: a reference would give it a copy
        // of the player as they were before the withdrawal.
        const standin::Player* payee = &present();
        co_await ask({.request = request, .about = about, .pays = pays}, [=, this]() -> Async<> {
            // Whoever has touched another way meanwhile would agree to that one.
            co_await hands.tap(agreement, [=, this, uses = usesBefore] { return hands.timesUsed == uses; });
            co_await outcome({"WITHDRAWAL COMPLETE", "WITHDRAWAL PENDING"}, "UNABLE TO WITHDRAW",
                             request == page);
            // With an amount of 20 and a fee of 1.50 the screen has to promise 18.50. For 90
            // seconds after a change of prices another sum is let pass, since the fee shown may be
            // the old one.
            const Decimal arrives = amount - evening.umpire.ledger.feeOf(*payee, amount);
            must(hands.sees("Your " + corvane::formattedMoney(arrives)) || evening.arePricesNew(),
                 "They were told of another amount than " + corvane::formattedMoney(arrives));
        });
    }

    // Returns quietly only if one of the caller's own signs was seen. Refusals and doubts leave as
    // exceptions, so what follows the call can count on success.
    Async<> outcome(std::vector<std::string> signs, std::string refusal, bool isPage = false) {
        constexpr auto doubt = "WITHDRAWAL NOT CONFIRMED YET", earlier = "Not Confirmed Yet";
        signs.insert(signs.end(), {refusal, doubt, earlier});
        std::string told = co_await hands.see(signs);
        // An earlier withdrawal is still unsettled. insist() is tried once; if the same sign comes
        // up again, the outcome counts as unknown.
        if (told == earlier) {
            co_await insist();
            told = co_await hands.see(signs);
        }
        must(!hands.sees("self-exclusion"), "Who has excluded themselves can't get at their money");
        // Has to come before the plain refusal. A refusal around the page doesn't tell who
        // refused, so it is treated as an unknown outcome and not as a clear no.
        if (told == refusal && isPage) throw Hands::LostSight("the page, or whoever answered there, refused");
        if (told == refusal) throw Refused();
        if (told == doubt || told == earlier)
            throw Hands::LostSight("nobody knows what has become of the withdrawal");
    }

    // --- The tax form, which comes first ---

    bool isAskedForTaxNumber() const { return world.backend.requiresTaxNumber(*player()); }

    Async<> openFunds() {
        co_await hands.open({CorvaneFlow::withdrawFunds});
        usesBefore = hands.timesUsed;
        // Either heading will do, as the tax form may come first. enterAmount() and
        // refuseTaxNumber() go on from whichever is there.
        co_await hands.see({"WITHDRAW FUNDS", taxForm});
        co_await sleepFor(1);  // the form comes from the side
    }

    Async<> giveTaxNumber() {
        // Nine digits that end in 11: a draw of 123'456'789 is cut to 123'456'700 and becomes
        // 223456711.
        const std::string number = std::to_string(100'000'000 + chance.below(500'000'000) / 100 * 100 + 11);
        keepSecret("a tax number", number, {"tax_id"});
        co_await hands.enter("ssn", number);
        co_await hands.tap("Date of Birth");
        co_await hands.tap("DONE");
        co_await hands.tap("Continue");
        co_await hands.see({"WITHDRAW FUNDS"});
    }

    Async<> refuseTaxNumber() {
        co_await openFunds();
        co_await hands.tap("Back");
        // Gives the screen time to change after the tap, so that the check below doesn't judge a
        // view that is still on its way out.
        co_await sleepFor(2);
        must(!hands.sees("WITHDRAW FUNDS"), "Money can be withdrawn without a tax number");
    }

    static constexpr auto taxForm = "SSN VERIFICATION", page = "NuveiGetURL";
    // Drawn once, before the constructor's body reads it, and kept for the whole evening, so the
    // feature switch and the deeds on offer agree even after the program has been restarted.
    const bool hasPage = chance.happens(0.4);
    // The count as openFunds() found it, which agree() makes a condition of its last tap.
    int usesBefore = 0;
};

const Registered<Withdrawals> withdrawals;

}  // namespace

}  // namespace simulation
