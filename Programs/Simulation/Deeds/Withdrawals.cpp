// Money out of the wallet, as it was agreed to and told.
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

struct Withdrawals : Deeds {
    explicit Withdrawals(Evening& evening) : Deeds(evening) {
        for (const char* request : {"PayPalWithdraw", "CreateACHWithdrawal", "CreateCheckWithdrawal"}) {
            evening.umpire.ledger.guard(request);
            evening.umpire.ledger.isConfirmedBy(request, "Withdraw $");
        }
        const auto canPay = [this] { return player() && player()->balance > Decimal(30); };
        may("withdraw by PayPal", 3, &Withdrawals::withdrawByPayPal).when(canPay).atTheScreen();
        may("withdraw by check", 2, &Withdrawals::withdrawByCheck).when(canPay).atTheScreen();
        may("withdraw into a bank account", 2, &Withdrawals::withdrawIntoAccount).when(canPay).atTheScreen();
    }

    Async<> withdrawByPayPal() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("No Fee | Instant Transfer!");
        co_await agree("PayPalWithdraw", amount, amount.toString());
    }

    Async<> withdrawByCheck() {
        const Decimal amount = co_await enterAmount();
        co_await hands.tap("Other Options");
        co_await hands.tap("Physical Check");
        co_await agree("CreateCheckWithdrawal", amount, corvane::NumberFormatter::jsonMoney(amount));
    }

    Async<> withdrawIntoAccount() {
        const std::string account = std::to_string(10'000'000'000 + chance.below(900'000'000));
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

    Async<Decimal> enterAmount() {
        const Decimal amount = oddAmount(10 + chance.below(15));
        co_await hands.open({CorvaneFlow::withdrawFunds});
        co_await hands.enter("$10", amount.toString());
        co_return amount;
    }

    Async<> agree(const char* request, const Decimal& amount, const std::string& about) {
        const std::string agreement = "Withdraw " + corvane::formattedMoney(amount);
        co_await hands.see({agreement});
        tell("it is " + agreement);
        co_await ask({.request = request, .about = about, .pays = amount}, [=, this]() -> Async<> {
            co_await hands.tap(agreement);
            const std::string told =
                co_await hands.see({"WITHDRAWAL COMPLETE", "WITHDRAWAL PENDING", "UNABLE TO WITHDRAW",
                                    "WITHDRAWAL NOT CONFIRMED YET"});
            if (told == "UNABLE TO WITHDRAW") throw Refused();
            if (told == "WITHDRAWAL NOT CONFIRMED YET")
                throw Hands::LostSight("nobody knows what has become of the withdrawal");
        });
    }
};

const Registered<Withdrawals> withdrawals;

}  // namespace

}  // namespace simulation
