#include <algorithm>

#include "Platform/Values/Encoding.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace standin {

namespace {

using Choice = PaymentPages::Choice;

constexpr double bankTakes = 30;  // seconds until its money is there

// The one whose column holds that value, if there is one.
Row* find(std::vector<Row>& rows, const char* column, const JSON& value) {
    const auto row = std::ranges::find_if(rows, [&](Row& row) { return row[column] == value; });
    return row == rows.end() ? nullptr : &*row;
}

void later(double seconds, std::function<void()> work) {
    Task([=]() -> Async<> {
        co_await sleepFor(seconds);
        work();
    });
}

}  // namespace

// What a company has handed out pays once, and only what it was made for.
void Backend::spendNonce(const std::string& nonce, const Decimal& amount) {
    const auto known = nonces.extract(nonce);
    if (!known) throw Refusal("Payment method nonce not found or already used.");
    if (known.mapped() && *known.mapped() != amount)
        throw Refusal("The payment was authorized for another amount.");
}

// The player gets a part of each deposit on top, for as long as there is something left for them.
void Backend::addBonus(Player& player, const Decimal& deposited) {
    const Decimal bonus = std::min(player.depositBonus, deposited * configured("DEPOSIT_BONUS_MULTIPLIER"));
    if (bonus <= Decimal(0)) return;
    player.depositBonus -= bonus;
    pay(player, bonus, TransactionType::deposit, TransactionMethod::depositBonus);
}

void Backend::answerForDeposits() {
    // All is checked before anything moves.
    const auto deposit = [this](const Call& call, const JSON& asked, TransactionMethod method, auto charge) {
        Player& player = this->player(call);
        requireLocation(asked["geo_packet"]);
        const Decimal amount = asked["amount"].decimal().value_or(0);
        requireMayPlay(player, 0);
        requireVerified(player);
        requireWithinBounds(amount, "DEPOSIT");
        charge(player, amount);
        pay(player, amount, TransactionType::deposit, method);
        addBonus(player, amount);
        return amount;
    };
    const JSON success = JSON::object({{"success", true}});

    on({"CreateCardDeposit"}, [=, this](const Call& call) {
        const Decimal amount =
            deposit(call, call.variables, TransactionMethod::card, [&](Player& player, const Decimal&) {
                const Row* card = find(player.creditCards, "provider_token", call["token"]);
                if (!card) throw Refusal("This card isn't yours.");
                if (card->contains("declines")) throw Refusal("Your card was declined.");
            });
        const Decimal fee =
            amount * configured("CREDIT_CARD_DEPOSIT_FEE_RATE") + configured("CREDIT_CARD_DEPOSIT_FEE_FIXED");
        return JSON::object(
            {{"create_card_deposit",
              JSON::object({{"amount", amount}, {"fee", fee}, {"total_amount", amount + fee}})}});
    });
    on({"CreateBankDeposit"}, [=](const Call& call) {
        deposit(call, call.variables, TransactionMethod::bankAccount, [&](Player& player, const Decimal&) {
            if (!find(player.bankAccounts, "id", call["bank_account_id"]))
                throw Refusal("This bank account isn't yours.");
        });
        return JSON::object({{"create_bank_deposit", success}});
    });

    // --- What other companies have agreed to ---

    on({"BraintreeGenerateClientToken"}, [this](const Call& call) {
        player(call);
        requireLocation(call["params"]["geo_packet"]);
        const std::string token = "client " + newId();
        nonces[token] = std::nullopt;
        return JSON::object({{"braintree_generate_client_token", JSON::object({{"client_token", token}})}});
    });
    const auto depositWithNonce = [=, this](const Call& call, TransactionMethod method) {
        const JSON& asked = call["params"];
        deposit(call, asked, method, [&](const Player&, const Decimal& amount) {
            spendNonce(std::string(asked["nonce"].text()), amount);
        });
        return success;
    };
    on({"BraintreePayPalDeposit"}, [=](const Call& call) {
        return JSON::object(
            {{"braintree_paypal_deposit", depositWithNonce(call, TransactionMethod::paypal)}});
    });
    on({"BraintreeVenmoDeposit"}, [=](const Call& call) {
        return JSON::object({{"braintree_venmo_deposit", depositWithNonce(call, TransactionMethod::venmo)}});
    });
    on({"CreateApplePayDeposit"}, [=, this](const Call& call) {
        deposit(call, call.variables, TransactionMethod::applepay, [&](const Player&, const Decimal& amount) {
            const auto data = base64Decoded(JSON::parse(call["token"].text()).text());
            spendNonce(data ? std::string(data->begin(), data->end()) : "", amount);
        });
        return JSON::object({{"create_applepay_deposit", success}});
    });

    on({"UserDepositBonus"}, [this](const Call& call) {
        return JSON::object(
            {{"user_deposit_bonus", JSON::object({{"remaining_amount", player(call).depositBonus}})}});
    });
    on({"NuveiGetURL"}, [this](const Call& call) { return openHostedPage(call); });
}

// --- On the payment processor's own page ---

// Until somebody has done something there, there is no transaction.
JSON Backend::openHostedPage(const Call& call) {
    const JSON& asked = call["input"];
    Player& player = this->player(call);
    requireLocation(asked["geo_packet"]);
    requireVerified(player);
    const bool isWithdrawal = asked["type"].text() == "WITHDRAWAL";
    if (!isWithdrawal) requireMayPlay(player, 0);
    const Decimal amount = asked["amount"].decimal().value_or(0);
    requireWithinBounds(amount, isWithdrawal ? "WITHDRAWAL" : "DEPOSIT");

    const std::string id = newId();
    const bool isCard = asked["paymentMethod"].text() == "cc_card";
    const std::string path = pages.open({
        .company = "The payment processor",
        .question = (isWithdrawal ? "Withdraw $" : "Pay $") + amount.toString() + "?",
        .details = {isCard ? "With your card" : "With your bank account"},
        .agreement = isWithdrawal ? "Withdraw" : "Pay",
        .answered =
            [=, this, &player](Choice choice) {
                if (choice == Choice::cancel) return;
                // Much may have happened since the page was opened.
                const bool isPossible =
                    isWithdrawal ? player.balance >= amount : !(player.excludedUntil > now());
                const bool isPaid = choice == Choice::agree && isPossible;
                if (isPaid && isWithdrawal) player.balance -= amount;  // from now on it isn't theirs
                const auto settle = [=, this, &player] {
                    Row& row = *find(player.transactions, "id", id);
                    row["status"] = isPaid ? "COMPLETED" : "FAILED";
                    row["updated_at"] = momentOfRow().toISO8601(SecondFraction::milliseconds);
                    if (isPaid && !isWithdrawal) player.balance += amount;
                    movedByItself();
                    publish();
                };
                Row& row = record(player, amount,
                                  isWithdrawal ? TransactionType::withdrawal : TransactionType::deposit,
                                  isCard         ? TransactionMethod::card
                                  : isWithdrawal ? TransactionMethod::ach
                                                 : TransactionMethod::bankAccount);
                row["id"] = id;
                row["status"] = "PENDING";
                if (isCard || !isPaid) return settle();
                later(bankTakes, settle);
                movedByItself();
                publish();
            },
    });
    return JSON::object({{"nuvei_get_url", JSON::object({{"id", id}, {"url", address + path}})}});
}

}  // namespace standin
