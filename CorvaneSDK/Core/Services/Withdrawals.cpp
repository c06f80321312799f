/*
 * Prices the ways to be paid out and sends the player's request for one. The configuration gives a
 * fee and a delay for a withdrawal type; the player confirms these, and check() compares them with
 * the current ones. After that, authorize() asks for biometrics and send() makes the mutation that
 * fits the method. A conversion to credit carries its offer along instead, and comes back with a
 * receipt.
 */
#include "CorvaneSDK/Core/Services/Withdrawals.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/WithdrawalRequests.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"

namespace corvane {

// The processor takes what a bank transfer costs.
WithdrawalConditions WithdrawalConditions::of(const ConfigurationService& config, WithdrawalType type) {
    using enum WithdrawalType;
    // Fees are taken without their sign, so one configured as -2 counts as 2. Nuvei shares the ACH
    // fee but has no delay, as it is instant. Credit leaves the switch and keeps the default fee
    // of zero.
    switch (type) {
        case check:
            return {type, config.checkWithdrawFeeFixed().absolute(), config.checkDelay()};
        case ach:
            return {type, config.achWithdrawFeeFixed().absolute(), config.achDelay()};
        case venmo:
            return {type, config.venmoWithdrawFeeFixed().absolute()};
        case paypal:
            return {type, config.paypalWithdrawFeeFixed().absolute()};
        case nuvei:
            return {type, config.achWithdrawFeeFixed().absolute()};
        case credit:
            break;
    }
    return {type};
}

std::string WithdrawalConditions::summary() const {
    using enum WithdrawalType;
    // Credit and Nuvei count as instant too, so they have to be handled before the general line at
    // the end. A free ACH transfer with the delay "3-5" gives "No Fee | 3-5 biz days", a free
    // Venmo one "No Fee | Instant Transfer!".
    if (type == credit) return "No Fee | Instant";
    if (type == nuvei) return dollars(fee) + " Fee | Instant Transfer!";
    if (!isInstant()) return (fee.isZero() ? "No" : dollars(fee)) + " Fee | " + delay + " biz days";
    return (fee.isZero() ? "No" : dollars(fee) + " Flat") + " Fee | Instant Transfer!";
}

// Whatever way it takes, who wants a second one may only be repeating the first.
static MoneyTrace traceOf(const std::string& method, const Decimal& amount, const std::string& wish) {
    return {.place = MoneyTrace::Place::wallet,
            .looks = looksOfTransaction("WITHDRAWAL", method, amount),
            .wish = wish + " of " + dollars(amount),
            .done = "gone through",
            .kind = "withdrawal"};
}

// Compares type, fee and delay at once, so a change in any of them since the player saw the terms
// throws and makes them look again.
void Withdrawal::check() const {
    if (WithdrawalConditions::of(*container().resolve<ConfigurationService>(), typeOf(method)) != conditions)
        throw ChangedMeanwhile("The terms have");
}

Async<> Withdrawal::authorize() const {
    co_await container().resolve<BiometricService>()->authenticate();
}

MoneyTrace Withdrawal::trace() const {
    // The word stands for the method in the looks of the transaction. It is empty for the two
    // types that send() refuses.
    const auto word = [this] {
        switch (typeOf(method)) {
            case WithdrawalType::ach:
                return "ACH";
            case WithdrawalType::check:
                return "CHECK";
            case WithdrawalType::paypal:
                return "PAYPAL";
            case WithdrawalType::venmo:
                return "VENMO";
            case WithdrawalType::nuvei:
            case WithdrawalType::credit:
                return "";
        }
    };
    return traceOf(word(), amount, "withdrawal");
}

Async<> Withdrawal::send(MoneySender sender) const {
    // The sender is taken by value and lives in the coroutine's frame, so these references stay
    // valid across each co_await.
    const auto& [api, place, geoPacket] = sender;
    bool isMade = false;
    switch (typeOf(method)) {
        case WithdrawalType::ach:
            isMade = co_await api->mutation(
                CreateACHWithdrawal{amount, std::get<ACHAccount>(method), place, geoPacket});
            break;
        case WithdrawalType::check:
            isMade = co_await api->mutation(CreateCheckWithdrawal{amount, place, geoPacket});
            break;
        case WithdrawalType::paypal:
            isMade = co_await api->mutation(PayPalWithdraw{amount, place, geoPacket});
            // PayPal and Venmo report a refusal with an error of their own, thrown before the
            // general check below can be reached.
            if (!isMade) throw BTError(BTError::Kind::payPalWithdrawError);
            break;
        case WithdrawalType::venmo:
            isMade = co_await api->mutation(VenmoWithdraw{amount, place, geoPacket});
            if (!isMade) throw BTError(BTError::Kind::venmoWithdrawError);
            break;
        case WithdrawalType::nuvei:
        case WithdrawalType::credit:
            // Reaching this is a mistake of the caller, not a refusal by the backend, hence a
            // logic_error and no APIError.
            throw std::logic_error("this is paid out in another way");
    }
    if (!isMade) throw APIError("The withdrawal was declined. Nothing has left your wallet.");
}

Async<> CreditConversion::authorize() const {
    co_await container().resolve<BiometricService>()->authenticate();
}

MoneyTrace CreditConversion::trace() const {
    return traceOf("C2C_WITHDRAWAL", amount, "conversion");
}

Async<CreditConversionReceipt> CreditConversion::send(MoneySender sender) const {
    const auto& [api, place, geoPacket] = sender;
    const auto answer = co_await api->mutation(CreateC2CWithdrawal{amount, offer, place, geoPacket});
    // An answer without a receipt means a refusal; past this line the receipt is there to be read.
    if (!answer) throw APIError("The conversion was declined. Nothing has left your wallet.");
    co_return *answer;
}

}  // namespace corvane
