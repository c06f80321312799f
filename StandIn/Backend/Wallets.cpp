#include <algorithm>

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// A negative amount leaves the wallet.
void Backend::pay(Player& player, const Decimal& amount, std::string_view type, std::string_view method) {
    if (amount == Decimal(0)) return;
    if (player.balance + amount < Decimal(0)) throw Refusal("Insufficient funds.");
    player.balance += amount;
    std::string now = this->now().toISO8601();
    player.transactions.insert(player.transactions.begin(), Row{{"id", newId()},
                                                                {"owner_id", player.id},
                                                                {"amount", amount.absolute()},
                                                                {"type", type},
                                                                {"method", method},
                                                                {"status", "COMPLETED"},
                                                                {"created_at", now},
                                                                {"updated_at", now}});
}

void Backend::answerForWallets() {
    on({"PreloadGetTransactions", "GetTransactions"}, [this](const Call& call) {
        return JSON::object({{"transactions", toJSON(player(call).transactions)}});
    });

    auto deposit = [this](const Call& call, std::string_view method) {
        Player& player = this->player(call);
        requireLocation(call["geo_packet"]);
        Decimal amount = call["amount"].decimal().value_or(0);
        requireMayPlay(player, 0);
        requireVerified(player);
        requireWithinBounds(amount, "DEPOSIT");
        pay(player, amount, "DEPOSIT", method);
        return JSON::object({{"success", true}, {"amount", amount}, {"fee", 0}, {"total_amount", amount}});
    };
    on({"CreateCardDeposit"},
       [=](const Call& call) { return JSON::object({{"create_card_deposit", deposit(call, "CARD")}}); });
    on({"CreateApplePayDeposit"}, [=](const Call& call) {
        return JSON::object({{"create_applepay_deposit", deposit(call, "APPLEPAY")}});
    });
    on({"CreateBankDeposit"}, [=](const Call& call) {
        return JSON::object({{"create_bank_deposit", deposit(call, "BANK_ACCOUNT")}});
    });

    auto withdrawal = [this](const Call& call, std::string_view method) {
        Player& player = this->player(call);
        requireLocation(call["geo_packet"]);
        Decimal amount = call["amount"].decimal().value_or(0);
        requireVerified(player);
        requireWithinBounds(amount, "WITHDRAWAL");
        pay(player, -amount, "WITHDRAWAL", method);
        return JSON::object({{"amount", amount}, {"fee", 0}, {"total_amount", amount}});
    };
    on({"CreateACHWithdrawal"},
       [=](const Call& call) { return JSON::object({{"create_ach_withdrawal", withdrawal(call, "ACH")}}); });
    on({"CreateCheckWithdrawal"}, [=](const Call& call) {
        return JSON::object({{"create_check_withdrawal", withdrawal(call, "CHECK")}});
    });

    // The client has a name for each conversion, so that one which is sent again isn't paid again.
    on({"CreateC2CWithdrawal"}, [=, this](const Call& call) {
        auto& transactions = player(call).transactions;
        const JSON& intent = call["intentId"];
        if (std::ranges::find(transactions, intent, [](Row& row) { return row["intent_id"]; }) ==
            transactions.end()) {
            withdrawal(call, "CREDIT");
            transactions.front()["intent_id"] = intent;
        }
        JSON answer = JSON::object(
            {{"intent_id", intent},
             {"status", "completed"},
             {"response_text", "You have got " + std::string(call["convertedAmountDisplay"].text())}});
        return JSON::object({{"create_c2c_withdrawal", answer}});
    });

    // --- Ways to pay ---

    on({"PreloadGetCreditCards", "GetCreditCards"}, [this](const Call& call) {
        return JSON::object({{"credit_cards", toJSON(player(call).creditCards)}});
    });
    on({"PreloadGetBankAccounts", "GetBankAccounts"}, [this](const Call& call) {
        return JSON::object({{"bank_accounts", toJSON(player(call).bankAccounts)}});
    });
    on({"InsertCreditCard"}, [this](const Call& call) {
        Row card{{"id", newId()}};
        for (auto& [name, value] : call.variables.members()) card[std::string(name.text())] = value;
        player(call).creditCards.push_back(card);
        return JSON::object({{"insert_credit_cards_one", toJSON(card)}});
    });
    on({"DeleteCreditCard"}, [this](const Call& call) {
        bool deleted =
            std::erase_if(player(call).creditCards, [&](Row& card) { return card["id"] == call["id"]; });
        return JSON::object(
            {{"delete_credit_cards_by_pk", deleted ? JSON::object({{"id", call["id"]}}) : JSON()}});
    });
}

}  // namespace standin
