#pragma once

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/PaymentPage.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/Deposits.hpp"
#include "CorvaneSDK/Core/Services/FundsService.hpp"

namespace corvane {

// A deposit, from the amount to its outcome. One at a time, whichever way the money takes.
class AddFundsViewModel : public ObservableObject {
 public:
    explicit AddFundsViewModel(bool dismissOnSuccess) : dismissOnSuccess(dismissOnSuccess) {}
    void init();

    Published<Decimal> amount{this};
    Published<std::optional<DepositMethod>> selectedDepositMethod{this};
    Published<SecretText> cvv{this};
    Published<bool> depositMethodsIsPresented{this, false};
    Published<bool> showPermissionsPopup{this, false};
    Published<std::optional<std::string>> loadingOverlayText{this};
    Published<std::optional<AlertOverlay>> alertOverlay{this};
    Published<bool> dismissFlow{this, false};

    // --- What the player reads before they agree ---

    DepositPrice price() const { return depositPrice(*config, amount(), selectedDepositMethod()); }
    DecimalRange limits() const { return {config->minDepositAmount(), config->maxDepositAmount()}; }
    const std::vector<Decimal>& suggestedDepositAmounts() const { return config->suggestedDepositAmounts(); }
    std::string termsText() const;
    bool showCVVEntry() const;
    bool hasDepositMethod() const;
    bool canAddMethods() const;
    // Empty when there is none to be had.
    std::string bonusOffer() const;

    void submitDeposit();
    void permissionsGiven();  // which were asked for instead
    MoneyListener listener;

    Submission depositing{this};
    PaymentPage page{this, depositing, loadingOverlayText, listener};
    Loaded<std::optional<Decimal>> apiRemainingBonus{this, [this] { return remainingBonus(); }};

 private:
    // What a touch on the button agrees to, whatever comes between it and the deposit.
    struct Agreement {
        DepositPrice price;
        std::optional<DepositMethod> method;
        std::string bonusOffer;
    };
    void start(const Agreement& agreed);
    Async<> deposit(Agreement agreed);
    Async<> requireUnchanged(Agreement agreed);
    Async<> openPage(Agreement agreed);
    void paidOnPage(MoneyResult status);
    void depositAccepted(bool hasArrived);

    Async<std::optional<Decimal>> remainingBonus();
    void removeUnusableCards(const std::vector<DepositMethod>& methods);
    Async<> remove(std::vector<CreditDebitCard> unusable);
    std::string whyRemoved(const CreditDebitCard& card) const;

    const bool dismissOnSuccess;
    std::optional<Agreement> waitsForPermissions;
    std::vector<std::string> removedCards;  // each is tried once
    std::optional<AlertOverlay> nextAlert;  // waits until the player has answered the one that is shown

    Injected<AnalyticsService> analytics;
    Injected<BraintreeService> braintree;
    Injected<ComplianceService> compliance;
    Injected<ConfigurationService> config;
    Injected<CorvaneSnackBarManager> snackBar;
    Injected<FundsService> funds;
    Injected<GraphQLAPI> api;
    Injected<LoggingService> log;
    Injected<MoneyService> money;
    Injected<NuveiService> nuvei;
};

}  // namespace corvane
