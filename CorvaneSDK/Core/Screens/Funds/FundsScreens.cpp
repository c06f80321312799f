#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"
#include "CorvaneSDK/Core/Screens/Funds/FundsNavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/PaymentMethodsView.hpp"

namespace corvane {

Screen Screen::addFunds() {
    return {"addFunds", FundsNavigationStackView{.action = FundsAction::addFunds}};
}

Screen Screen::withdrawalFunds() {
    return {"withdrawalFunds", FundsNavigationStackView{.action = FundsAction::withdrawFunds}};
}

Screen Screen::addCard(AddCreditCardViewCardType) {
    return {"addCard", AddCreditCardView{}};
}

Screen Screen::achInformation() {
    return placeToCome("achInformation", "Bank account");
}

Screen Screen::paymentMethods() {
    return {"paymentMethods", PaymentMethodsView{}};
}

Screen Screen::transactionHistory() {
    return placeToCome("transactionHistory", "Transaction history");
}

Screen Screen::otherWithdrawalMethods() {
    return placeToCome("otherWithdrawalMethods", "Withdrawal methods");
}

}  // namespace corvane
