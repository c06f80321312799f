#include <algorithm>

#include "Platform/Values/Enumeration.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace standin {

// A negative amount leaves the wallet.
void Backend::pay(Player& player, const Decimal& amount, TransactionType type, TransactionMethod method) {
    if (amount == Decimal(0)) return;
    if (player.balance + amount < Decimal(0)) throw Refusal("Insufficient funds.");
    player.balance += amount;
    record(player, amount.absolute(), type, method);
}

// Who has seen the newest row knows by that which ones have come since.
Date Backend::momentOfRow() {
    constexpr double leastDifference = 0.001;
    return lastRow = std::max(now(), lastRow + leastDifference);
}

// In the player's history, newest first.
Row& Backend::record(Player& player, const Decimal& amount, TransactionType type, TransactionMethod method) {
    const std::string moment = momentOfRow().toISO8601(SecondFraction::milliseconds);
    return *player.transactions.insert(player.transactions.begin(), Row{{"id", newId()},
                                                                        {"owner_id", player.id},
                                                                        {"amount", amount},
                                                                        {"type", rawValue(type)},
                                                                        {"method", rawValue(method)},
                                                                        {"status", "COMPLETED"},
                                                                        {"created_at", moment},
                                                                        {"updated_at", moment}});
}

bool Backend::requiresTaxNumber(const Player& player) const {
    const auto isKnown = player.privateProfile.find("tax_info_collected");
    return configuredText("REQUIRE_SSN_FOR_WITHDRAWAL") == "true" &&
           (isKnown == player.privateProfile.end() || isKnown->second != JSON(true));
}

void Backend::answerForWallets() {
    on({"PreloadGetTransactions", "GetTransactions"}, [this](const Call& call) {
        auto transactions = player(call).transactions;
        std::ranges::stable_sort(transactions, std::greater(),
                                 [](const Row& row) { return Date::parse(row.at("updated_at").text()); });
        return JSON::object({{"transactions", toJSON(transactions)}});
    });

    // Some operations have their variables in an object.
    auto withdrawal = [this](const Call& call, TransactionMethod method) {
        Player& player = this->player(call);
        const JSON& asked = call["params"].isNull() ? call.variables : call["params"];
        requireLocation(asked["geo_packet"]);
        Decimal amount = asked["amount"].decimal().value_or(0);
        requireVerified(player);
        if (requiresTaxNumber(player)) throw Refusal("Please tell us your tax number first");
        requireWithinBounds(amount, "WITHDRAWAL");
        pay(player, -amount, TransactionType::withdrawal, method);
        return JSON::object({{"amount", amount}, {"fee", 0}, {"total_amount", amount}});
    };
    on({"CreateACHWithdrawal"}, [=](const Call& call) {
        return JSON::object({{"create_ach_withdrawal", withdrawal(call, TransactionMethod::ach)}});
    });
    on({"CreateCheckWithdrawal"}, [=](const Call& call) {
        return JSON::object({{"create_check_withdrawal", withdrawal(call, TransactionMethod::check)}});
    });

    on({"PayPalWithdraw"}, [=](const Call& call) {
        withdrawal(call, TransactionMethod::paypal);
        return JSON::object({{"paypal_withdraw", JSON::object({{"success", true}})}});
    });
    on({"VenmoWithdraw"}, [=](const Call& call) {
        withdrawal(call, TransactionMethod::venmo);
        return JSON::object({{"venmo_withdraw", JSON::object({{"success", true}})}});
    });

    on({"CreateC2CWithdrawal"}, [=](const Call& call) {
        withdrawal(call, TransactionMethod::c2CWithdrawal);
        JSON answer = JSON::object(
            {{"intent_id", call["intentId"]},
             {"status", "completed"},
             {"response_text", "You have got " + std::string(call["convertedAmountDisplay"].text())}});
        return JSON::object({{"create_c2c_withdrawal", answer}});
    });
}

}  // namespace standin
