#include <algorithm>

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// A negative amount leaves the wallet.
void Backend::pay(Player& player, const Decimal& amount, std::string_view type, std::string_view method) {
    if (amount == Decimal(0)) return;
    if (player.balance + amount < Decimal(0)) throw Refusal("Insufficient funds.");
    player.balance += amount;
    record(player, amount.absolute(), type, method);
}

// In the player's history, newest first.
Row& Backend::record(Player& player, const Decimal& amount, std::string_view type, std::string_view method) {
    const std::string moment = now().toISO8601();
    return *player.transactions.insert(player.transactions.begin(), Row{{"id", newId()},
                                                                        {"owner_id", player.id},
                                                                        {"amount", amount},
                                                                        {"type", type},
                                                                        {"method", method},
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
        return JSON::object({{"transactions", toJSON(player(call).transactions)}});
    });

    // Some operations have their variables in an object.
    auto withdrawal = [this](const Call& call, std::string_view method) {
        Player& player = this->player(call);
        const JSON& asked = call["params"].isNull() ? call.variables : call["params"];
        requireLocation(asked["geo_packet"]);
        Decimal amount = asked["amount"].decimal().value_or(0);
        requireVerified(player);
        if (requiresTaxNumber(player)) throw Refusal("Please tell us your tax number first");
        requireWithinBounds(amount, "WITHDRAWAL");
        pay(player, -amount, "WITHDRAWAL", method);
        return JSON::object({{"amount", amount}, {"fee", 0}, {"total_amount", amount}});
    };
    on({"CreateACHWithdrawal"},
       [=](const Call& call) { return JSON::object({{"create_ach_withdrawal", withdrawal(call, "ACH")}}); });
    on({"CreateCheckWithdrawal"}, [=](const Call& call) {
        return JSON::object({{"create_check_withdrawal", withdrawal(call, "CHECK")}});
    });

    on({"PayPalWithdraw"}, [=](const Call& call) {
        withdrawal(call, "PAYPAL");
        return JSON::object({{"paypal_withdraw", JSON::object({{"success", true}})}});
    });
    on({"VenmoWithdraw"}, [=](const Call& call) {
        withdrawal(call, "VENMO");
        return JSON::object({{"venmo_withdraw", JSON::object({{"success", true}})}});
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
}

}  // namespace standin
