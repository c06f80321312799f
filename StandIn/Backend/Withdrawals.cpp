/*
 * Answers the operations that take money out of a wallet. They share one lambda, which runs the
 * checks, hands the movement to the wallets and builds a reply. Bank transfers and checks get a
 * delay and stay pending until it is over; the other ways are completed at once.
 */
#include "Platform/Values/Enumeration.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

bool Backend::requiresTaxNumber(const Player& player) const {
    // A missing entry counts as not collected, and so does anything but a true boolean.
    const auto isKnown = player.privateProfile.find("tax_info_collected");
    return configuredText("REQUIRE_SSN_FOR_WITHDRAWAL") == "true" &&
           (isKnown == player.privateProfile.end() || isKnown->second != JSON(true));
}

void answerForWithdrawals(Backend& backend) {
    // The fee is taken out of the amount. Some operations have their variables in an object.
    const auto withdraw = [&backend](const Call& call, TransactionMethod method, const Decimal& fee,
                                     double seconds = 0) {
        Player& player = backend.player(call);
        const JSON& asked = call["params"].isNull() ? call.variables : call["params"];
        backend.requireLocation(asked["geo_packet"]);
        // A missing amount becomes 0, which a fee of 0 or more refuses below at the latest.
        const Decimal amount = asked["amount"].decimal().value_or(0);
        backend.requireVerified(player);
        if (backend.requiresTaxNumber(player)) throw Refusal("Please tell us your tax number first");
        backend.requireWithinBounds(amount, "WITHDRAWAL");
        if (amount <= fee) throw Refusal("The processing fee would use up the whole amount");
        // With a balance of 50, an amount of 20 and a fee of 1.50, the balance falls to 30, not to
        // 28.50: the fee is just noted in the row.
        backend.wallets.move(
            player, {.change = -amount, .type = TransactionType::withdrawal, .method = method, .fee = fee},
            seconds);
        return JSON::object({{"amount", amount}, {"fee", fee}, {"total_amount", amount}});
    };
    // Looked up during the call, so a changed configuration counts from the next withdrawal on.
    const auto feeFor = [&backend](TransactionMethod method) {
        return backend.configured(std::string(rawValue(method)) + "_WITHDRAWAL_FEE_FIXED");
    };

    const struct {
        const char *operation, *result;
        TransactionMethod method;
    } byMail[] = {{"CreateACHWithdrawal", "create_ach_withdrawal", TransactionMethod::ach},
                  {"CreateCheckWithdrawal", "create_check_withdrawal", TransactionMethod::check}},
      atOnce[] = {{"PayPalWithdraw", "paypal_withdraw", TransactionMethod::paypal},
                  {"VenmoWithdraw", "venmo_withdraw", TransactionMethod::venmo}};
    // The handlers run after this function has returned, so they hold copies of way and of both
    // lambdas. The backend is held by reference and must outlive them.
    for (const auto& way : byMail)
        backend.on({way.operation}, [=, &backend](const Call& call) {
            return JSON::object(
                {{way.result, withdraw(call, way.method, feeFor(way.method), backend.bankTakes)}});
        });
    for (const auto& way : atOnce)
        backend.on({way.operation}, [=](const Call& call) {
            withdraw(call, way.method, feeFor(way.method));
            return successJSON(way.result, true);
        });

    backend.on({"CreateC2CWithdrawal"}, [=](const Call& call) {
        withdraw(call, TransactionMethod::c2CWithdrawal, 0);
        const JSON answer = JSON::object(
            {{"intent_id", call["intentId"]},
             {"status", "completed"},
             {"response_text", "You received " + std::string(call["convertedAmountDisplay"].text())}});
        return JSON::object({{"create_c2c_withdrawal", answer}});
    });
}

}  // namespace standin
