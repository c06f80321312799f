/*
 * Passes the player's choices on to FundsService, which holds both the list and the default
 * method, so that only the state of a deletion is kept here.
 */
#include "CorvaneSDK/Core/Screens/Funds/MyWallet/MyWalletViewModel.hpp"

#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void MyWalletViewModel::init() {
    funds->subscribeToPaymentMethods();
}

// Nothing is selected as long as there is no default. The comparison is isSameAs(), not the row's
// id.
bool MyWalletViewModel::isSelected(const DepositMethod& method) const {
    const auto& selected = funds->defaultDepositMethod();
    return selected && selected->isSameAs(method);
}

void MyWalletViewModel::select(const DepositMethod& method) {
    if (method.kind == DepositMethod::Kind::nuveiCard) analytics->trackEvent("AddCCPressed");
    if (method.kind == DepositMethod::Kind::nuveiBankAccount) analytics->trackEvent("AddBankAccountPressed");
    Task(this, [=, this]() -> Async<> {
        try {
            co_await funds->setDefault(method);
        } catch (const std::exception& error) {
            // It can be paid with all the same.
            LoggedFailure{.log = "MyWalletViewModel.setDefault() error: "}(error);
        }
    });
}

void MyWalletViewModel::remove(const DepositMethod& method) {
    // Unlike in select(), a failure here reaches the player, through the error message of
    // deleting.
    deleting.start([=, this]() -> Async<> {
        try {
            co_await funds->remove(method);
        } catch (const APIError& error) {
            LoggedFailure{.log = "MyWalletViewModel.delete() error: "}(error);
            // The log keeps the cause, while the player reads which method is still there. Errors
            // of other types pass unchanged.
            throw APIError("Failed to delete " + method.title());
        }
    });
}

}  // namespace corvane
