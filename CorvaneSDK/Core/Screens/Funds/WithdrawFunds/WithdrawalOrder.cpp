/*
 * Turns an order into the words the player reads: terms() before agreeing, successTitle() and
 * successMessage() afterwards. They work from the conditions kept in the order, so the fee agreed
 * to is also the fee that is told.
 */
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalOrder.hpp"

#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

using enum WithdrawalType;

std::string WithdrawalOrder::terms() const {
    // Ends the sentence for bank and instant transfers; a check has wording of its own.
    const std::string price = " and there is a " + dollars(conditions.fee) + " processing fee.";
    const auto instant = [&](const std::string& company) {
        return "I understand that " + company + " transfers will complete momentarily" + price;
    };
    switch (conditions.type) {
        case check:
            return "I confirm the information above is correct and a physical check will be mailed to the "
                   "above address within " +
                   conditions.delay + " business days. I understand that there is a " +
                   dollars(conditions.fee) + " processing fee for physical checks.";
        case ach:
            return "I understand that bank transfers may take " + conditions.delay +
                   " business days to complete" + price;
        case venmo:
            return instant("Venmo");
        case paypal:
            return instant("PayPal");
        case nuvei:
            return instant("Bank");
        // Credit has no terms here and falls through to the empty text.
        case credit:
            break;
    }
    return "";
}

std::string WithdrawalOrder::successTitle() const {
    return conditions.isInstant() ? "WITHDRAWAL COMPLETE" : "WITHDRAWAL PENDING";
}

std::string WithdrawalOrder::successMessage() const {
    // What arrives is the amount less the fee: 50 with a fee of 2 is told as 48.
    const std::string money = "Your " + formattedMoney(amount - conditions.fee) + " withdrawal ";
    return money + (conditions.isInstant()
                        ? "has been completed\n\nYour balance and transaction history have been updated."
                        : "is being processed\n\nYour balance is updated, and progress will show in your "
                          "transaction history within a few minutes.");
}

}  // namespace corvane
