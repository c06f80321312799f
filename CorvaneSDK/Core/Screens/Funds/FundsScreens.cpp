/*
 * Defines the Screen factories for everything about money, each pairing a name with the view that
 * it opens.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/FundsNavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/PaymentMethodsView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/TransactionHistory/TransactionHistoryView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/AddACHView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/OtherWithdrawalMethodsView.hpp"

namespace corvane {

Screen Screen::addFunds() {
    return {"addFunds", FundsNavigationStackView{.action = FundsAction::addFunds}};
}

// Whoever needs money for something gets back to it.
Screen Screen::missingFunds() {
    // It has the same name as addFunds(), so the name doesn't tell the two apart; only
    // dismissOnSuccess differs.
    return {"addFunds", FundsNavigationStackView{.action = FundsAction::addFunds, .dismissOnSuccess = true}};
}

// This is the same stack view as for deposits, so the identity check comes first here too; the
// action picks the root shown after it.
Screen Screen::withdrawalFunds() {
    return {"withdrawalFunds", FundsNavigationStackView{.action = FundsAction::withdrawFunds}};
}

// The card type changes nothing, since one form serves both.
Screen Screen::addCard(AddCreditCardViewCardType) {
    return {"addCard", AddCreditCardView{}};
}

Screen Screen::achInformation() {
    return {"achInformation", AddACHView{}};
}

Screen Screen::paymentMethods() {
    return {"paymentMethods", PaymentMethodsView{}};
}

Screen Screen::transactionHistory() {
    return {"transactionHistory", TransactionHistoryView{}};
}

Screen Screen::otherWithdrawalMethods() {
    return {"otherWithdrawalMethods", OtherWithdrawalMethodsView{}};
}

}  // namespace corvane
