#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::addFunds() {
    return placeToCome("addFunds", "Add funds");
}

Screen Screen::withdrawalFunds() {
    return placeToCome("withdrawalFunds", "Withdraw funds");
}

Screen Screen::addCard(AddCreditCardViewCardType) {
    return placeToCome("addCard", "Add card");
}

Screen Screen::achInformation() {
    return placeToCome("achInformation", "Bank account");
}

Screen Screen::paymentMethods() {
    return placeToCome("paymentMethods", "Payment methods");
}

Screen Screen::transactionHistory() {
    return placeToCome("transactionHistory", "Transaction history");
}

Screen Screen::otherWithdrawalMethods() {
    return placeToCome("otherWithdrawalMethods", "Withdrawal methods");
}

}  // namespace corvane
