#pragma once

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/PaymentPage.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalOrder.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "CorvaneSDK/Core/Services/Withdrawals.hpp"

namespace corvane {

// What has become of a withdrawal.
struct WithdrawalNews {
    enum class Kind : uint8_t { paidOut, notKnownYet, failed, converted };

    Kind kind;
    std::string title;
    std::string message;
};

// A withdrawal, from the amount to its outcome. One at a time, whichever way the money takes.
class WithdrawalFundsViewModel : public ObservableObject {
 public:
    void init();

    Published<Decimal> amount{this};
    Published<Decimal> availableBalance{this};
    Published<std::optional<WithdrawalOrder>> order{this};  // waits for the player's agreement
    Published<std::optional<std::string>> errorText{this};
    Published<std::optional<std::string>> loadingOverlayText{this};
    Published<std::optional<WithdrawalNews>> news{this};
    Published<std::optional<AlertOverlay>> question{this};
    Published<bool> showPermissionsPopup{this, false};
    MoneyListener listener;

    // --- What the player reads ---

    DecimalRange limits() const;
    std::string minimumWithdrawalText() const;
    std::string feeText(WithdrawalType type) const {
        return WithdrawalConditions::of(*config, type).summary();
    }
    std::string rulesWarning() const { return config->withdrawRulesWarningText(); }
    bool offersPaymentApps() const { return config->paypalVenmoEnabled(); }
    bool offersHostedPage() const { return nuvei->nuveiWithdrawalsEnabled(); }
    bool offersOtherMethods() const { return !offersHostedPage() && !config->disableInterchecks(); }
    // Whether the tax office has to be told first.
    bool requiresSSN() const;
    void taxNumberAsked() { analytics->trackEvent("SSNPrompt"); }

    // --- Paid out ---

    // Says why when it isn't.
    bool isAmountAllowed();
    // Whether the player may choose on a screen of its own, whose answer this one then takes.
    bool asksForOthers() { return asksElsewhere = isAmountAllowed(); }
    // Asks whether the player agrees to what that means.
    void choose(const WithdrawalMethod& method);
    void withdraw();  // as agreed

    Submission withdrawing{this};
    PaymentPage page{this, withdrawing, loadingOverlayText, listener};

    // --- As credit with the host's partner ---

    // Good for this amount only.
    struct Conversion {
        Decimal amount;
        CreditWithdrawal credit;
    };
    bool isConvertToCreditEnabled() const;
    // None until it has been worked out for the amount that is there now.
    std::optional<Conversion> currentOffer() const;
    void convertToCreditPressed();
    void convert(const Conversion& agreed);

    Loaded<std::optional<Conversion>> offer{this, [this] { return offerFor(amount()); }};
    Published<std::optional<Conversion>> conversion{this};  // waits for the player's agreement

 private:
    bool isFree();
    std::string problemWith(const Decimal& amount) const;
    std::string destinationOf(const WithdrawalMethod& method) const;
    Async<bool> needsNoNewForm();
    Async<> payOut(WithdrawalOrder agreed);
    Async<> openPage(WithdrawalOrder agreed);
    void paidOnPage(const WithdrawalOrder& agreed, MoneyResult status);
    std::string explain(const std::exception& error, WithdrawalNews::Kind kind);
    Async<std::optional<Conversion>> offerFor(Decimal amount);

    Submission converting{this};
    bool asksElsewhere = false;

    Injected<AnalyticsService> analytics;
    Injected<ComplianceService> compliance;
    Injected<ConfigurationService> config;
    Injected<ConvertToCreditService> partner;
    Injected<FeatureFlagService> featureFlags;
    Injected<FundsService> funds;
    Injected<LoggingService> log;
    Injected<MoneyService> money;
    Injected<NuveiService> nuvei;
    Injected<UserService> user;
};

}  // namespace corvane
