/*
 * Registers the calls by which players pay in, and a hosted page that serves withdrawals too. The
 * card, bank, PayPal, Venmo and Apple Pay handlers go through one deposit function, which checks
 * player and amount, lets the handler's own charge decide, and then books the money and any bonus.
 * The hosted page makes its checks when it is opened, but books only once its callback gets an
 * answer. Fees and bounds are read from the configuration during the call.
 */
#include <algorithm>

#include "Platform/Values/Encoding.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

namespace {

using Choice = PaymentPages::Choice;

// For the hosted page only; a direct bank deposit waits for bankTakes instead.
constexpr double pageTakes = 30;  // seconds until money from a bank is there

// The one whose column holds that value, if there is one.
Row* find(std::vector<Row>& rows, const char* column, const JSON& value) {
    const auto row = std::ranges::find_if(rows, [&](Row& row) { return row[column] == value; });
    return row == rows.end() ? nullptr : &*row;
}

}  // namespace

void Backend::spendNonce(const std::string& nonce, const Decimal& amount) {
    // It is taken out before the amounts are compared, so a nonce made for 20 and tried with 25 is
    // gone, and a second try with 20 is refused as well. One stored without an amount fits any.
    const auto known = nonces.extract(nonce);
    if (!known) throw Refusal("Payment method nonce not found or already used.");
    if (known.mapped() && *known.mapped() != amount)
        throw Refusal("The payment was authorized for another amount.");
}

// The player gets a part of each deposit on top, for as long as there is something left for them.
static void addBonus(Backend& backend, Player& player, const Decimal& deposited) {
    // With 30 left and a multiplier of 0.5, a deposit of 50 brings 25 and leaves 5; the next one
    // of 50 brings just those 5.
    const Decimal bonus =
        std::min(player.depositBonus, deposited * backend.configured("DEPOSIT_BONUS_MULTIPLIER"));
    if (bonus <= Decimal(0)) return;
    player.depositBonus -= bonus;
    backend.wallets.move(player, {bonus, TransactionType::deposit, TransactionMethod::depositBonus});
}

// What the player pays besides, by the names of the makers: "CREDIT_CARD", "NUVEI_ACH".
static Decimal depositFee(const Backend& backend, const std::string& way, const Decimal& amount) {
    const std::string fee = way + "_DEPOSIT_FEE_";
    const Decimal rate = backend.configured(fee + (way == "PAYPAL" || way == "VENMO" ? "PERCENT" : "RATE"));
    // Rounded up to the cent: 0.30 fixed and a rate of 0.029 on 10.50 make 0.6045, so the fee is
    // 0.61.
    return (backend.configured(fee + "FIXED") + amount * rate).rounded(2, Rounding::ceiling);
}

// --- On the payment processor's own page ---

// Until somebody has done something there, there is no transaction.
static JSON openHostedPage(Backend& backend, const Call& call) {
    const JSON& asked = call["input"];
    Player& player = backend.player(call);
    backend.requireLocation(asked["geo_packet"]);
    backend.requireVerified(player);
    const bool isWithdrawal = asked["type"].text() == "WITHDRAWAL";
    // Self-exclusion stops deposits but not withdrawals.
    if (!isWithdrawal) backend.requireMayPlay(player, 0);
    const Decimal amount = asked["amount"].decimal().value_or(0);
    backend.requireWithinBounds(amount, isWithdrawal ? "WITHDRAWAL" : "DEPOSIT");

    const bool isCard = asked["paymentMethod"].text() == "cc_card";
    // The callback below keeps a copy, so what is booked later has the id answered now and today's
    // fee, even if the configuration changes in between.
    const Movement movement{
        .change = isWithdrawal ? -amount : amount,
        .type = isWithdrawal ? TransactionType::withdrawal : TransactionType::deposit,
        .method = isCard ? TransactionMethod::card : backend.transfer,
        .fee = isWithdrawal ? backend.configured("ACH_WITHDRAWAL_FEE_FIXED")
                            : depositFee(backend, isCard ? "NUVEI_CC" : "NUVEI_ACH", amount),
    };
    const std::string path = backend.pages.open({
        .company = "The payment processor",
        .question = (isWithdrawal ? "Withdraw $" : "Pay $") + amount.toString() + "?",
        .details = {isCard ? "With your card" : "With your bank account"},
        .agreement = isWithdrawal ? "Withdraw" : "Pay",
        .answered =
            [=, &backend, &player](Choice choice) {
                // Cancelling leaves no transaction behind; any other choice is recorded.
                if (choice == Choice::cancel) return;
                // Much may have happened since the page was opened.
                const bool isPossible =
                    isWithdrawal ? player.balance >= amount : !(player.excludedUntil > backend.now());
                // Agreeing isn't enough: if a page for 40 is opened with a balance of 50 and 20
                // are lost before the player agrees, the withdrawal is recorded as failed.
                if (choice == Choice::agree && isPossible)
                    backend.wallets.move(player, movement, isCard ? 0 : pageTakes);
                else
                    backend.wallets.fail(player, movement);
                backend.movedByItself();
                backend.publish();
            },
    });
    return JSON::object(
        {{"nuvei_get_url", JSON::object({{"id", movement.id}, {"url", backend.address + path}})}});
}

// --- All ways to pay in ---

void answerForDeposits(Backend& backend) {
    // All is checked before anything moves.
    const auto deposit = [&backend](const Call& call, const JSON& asked, TransactionMethod method,
                                    const std::string& way, auto charge) {
        Player& player = backend.player(call);
        backend.requireLocation(asked["geo_packet"]);
        const Decimal amount = asked["amount"].decimal().value_or(0);
        // With a stake of 0 this returns before it looks at verification and balance. The balance
        // must not matter when paying in, but verification does, hence the separate check.
        backend.requireMayPlay(player, 0);
        backend.requireVerified(player);
        backend.requireWithinBounds(amount, "DEPOSIT");
        const Movement movement{.change = amount,
                                .type = TransactionType::deposit,
                                .method = method,
                                .fee = depositFee(backend, way, amount)};
        // A charge can say no in two ways: false leaves a failed transaction, while a Refusal
        // thrown inside it passes through and leaves none. It runs after the checks, so that a
        // deposit they stop doesn't use up a nonce.
        if (!charge(player, amount)) {
            backend.wallets.fail(player, movement);
            throw Refusal("Your card was declined.");
        }
        backend.wallets.move(player, movement, way == "BANK" ? backend.bankTakes : 0);
        addBonus(backend, player, amount);
        return movement;
    };
    // The handlers outlive this function, so they hold copies of this value and of the deposit
    // function; only the backend is held by reference.
    const JSON success = JSON::object({{"success", true}});

    backend.on({"CreateCardDeposit"}, [=](const Call& call) {
        const auto charge = [&](Player& player, const Decimal&) {
            const Row* card = find(player.creditCards, "provider_token", call["token"]);
            if (!card) throw Refusal("This card isn't yours.");
            // The mere presence of the column counts, whatever its value.
            return !card->contains("declines");
        };
        // The names follow the order of Movement's fields and have to change with it. The fee
        // comes on top: 50 with a fee of 1.50 gives a total of 51.50.
        const auto [amount, type, method, fee, id] =
            deposit(call, call.variables, TransactionMethod::card, "CREDIT_CARD", charge);
        return JSON::object(
            {{"create_card_deposit",
              JSON::object({{"amount", amount}, {"fee", fee}, {"total_amount", amount + fee}})}});
    });
    backend.on({"CreateBankDeposit"}, [=, &backend](const Call& call) {
        deposit(call, call.variables, backend.transfer, "BANK", [&](Player& player, const Decimal&) {
            if (!find(player.bankAccounts, "id", call["bank_account_id"]))
                throw Refusal("This bank account isn't yours.");
            return true;
        });
        return JSON::object({{"create_bank_deposit", success}});
    });

    // --- What other companies have agreed to ---

    backend.on({"BraintreeGenerateClientToken"}, [&backend](const Call& call) {
        backend.player(call);
        backend.requireLocation(call["params"]["geo_packet"]);
        const std::string token = "client " + newId();
        // No amount is known yet, so this token is good for one deposit of any size.
        backend.nonces[token] = std::nullopt;
        return JSON::object({{"braintree_generate_client_token", JSON::object({{"client_token", token}})}});
    });
    const auto depositWithNonce = [=, &backend](const Call& call, const JSON& asked, TransactionMethod method,
                                                const std::string& way, const std::string& nonce) {
        // Spending the nonce is the whole charge: it either throws or succeeds, so no failed
        // transaction is recorded on this way.
        deposit(call, asked, method, way, [&](const Player&, const Decimal& amount) {
            backend.spendNonce(nonce, amount);
            return true;
        });
        return success;
    };
    backend.on({"BraintreePayPalDeposit"}, [=](const Call& call) {
        const JSON& asked = call["params"];
        return JSON::object(
            {{"braintree_paypal_deposit", depositWithNonce(call, asked, TransactionMethod::paypal, "PAYPAL",
                                                           std::string(asked["nonce"].text()))}});
    });
    backend.on({"BraintreeVenmoDeposit"}, [=](const Call& call) {
        const JSON& asked = call["params"];
        return JSON::object(
            {{"braintree_venmo_deposit", depositWithNonce(call, asked, TransactionMethod::venmo, "VENMO",
                                                          std::string(asked["nonce"].text()))}});
    });
    backend.on({"CreateApplePayDeposit"}, [=](const Call& call) {
        // The token is text that holds a JSON string, and that string is the nonce in Base64.
        const auto data = base64Decoded(JSON::parse(call["token"].text()).text());
        return JSON::object(
            {{"create_applepay_deposit",
              depositWithNonce(call, call.variables, TransactionMethod::applepay, "CREDIT_CARD",
                               data ? std::string(data->begin(), data->end()) : "")}});
    });

    // Tells what addBonus() has left over, not what was granted at first.
    backend.on({"UserDepositBonus"}, [&backend](const Call& call) {
        return JSON::object({{"user_deposit_bonus",
                              JSON::object({{"remaining_amount", backend.player(call).depositBonus}})}});
    });
    backend.on({"NuveiGetURL"}, [&backend](const Call& call) { return openHostedPage(backend, call); });
}

}  // namespace standin
