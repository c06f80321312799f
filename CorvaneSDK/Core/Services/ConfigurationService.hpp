/*
 * Holds the settings that the backend can change, as observable fields that are ready to read from
 * the start with their defaults. After init the fields follow the backend for as long as the
 * service lives, with a wider set of rows once somebody is signed in. Readers should watch a field
 * or read it when they need it, since a copy taken early may hold only the default.
 */
#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/CardIssuer.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/Version.hpp"

namespace corvane {

// A declaration is enough here, because the header only names the type inside a reference
// parameter.
struct ConfigurationData;

// What the backend lets the product's makers change from afar: fees, limits, switches, texts. Each value has
// a default and keeps its last good one. Signed out, only the first group comes in.
class ConfigurationService : public ObservableObject {
 public:
    // Until this is called no live updates come in, and the fields stay at their defaults unless
    // reload is used.
    void init();

    Published<std::vector<std::string>> supportedStates{this};  // where paid play is allowed, as postal codes
    Published<std::vector<std::string>> supportedIRLStates{this};
    // Starts as a default-built version until a row that can be parsed arrives.
    Published<SemanticVersion> minimumIOSVersion{this};
    Published<SemanticVersion> minimumIOSVersionWarning{this};
    Published<std::string> segmentKey{this};
    Published<int> minAgeDefault{this, 18};
    Published<std::string> welcomeScreenBackgroundUrl{this};

    // --- Deposits ---
    Published<Decimal> minDepositAmount{this, 1};
    // With the minimum above, deposits run from 1 to 500 until the backend says otherwise.
    Published<Decimal> maxDepositAmount{this, 500};
    Published<int> defaultDepositAmount{this, 50};
    // A row for this replaces all three amounts; it isn't merged with them.
    Published<std::vector<Decimal>> suggestedDepositAmounts{this, {20, 40, 60}};
    // The fees have no default of their own, so they start as a default-built Decimal and mean
    // nothing before the signed-in rows have come.
    Published<Decimal> creditCardDepositFeeFixed{this};
    Published<Decimal> creditCardDepositFeeRate{this};
    Published<Decimal> bankDepositFeeFixed{this};
    Published<Decimal> bankDepositFeeRate{this};
    Published<Decimal> nuveiCreditCardDepositFeeFixed{this};
    Published<Decimal> nuveicreditCardDepositFeeRate{this};
    Published<Decimal> nuveibankDepositFeeFixed{this};
    Published<Decimal> nuveibankDepositFeeRate{this};
    Published<Decimal> paypalDepositFeeFixed{this};
    Published<Decimal> paypalDepositFeePercent{this};
    Published<Decimal> venmoDepositFeeFixed{this};
    Published<Decimal> venmoDepositFeePercent{this};
    // Off until a row says otherwise, so no bonus is promised on the strength of a default.
    Published<bool> depositBonusEnabled{this, false};
    Published<Decimal> depositBonusMultiplier{this};
    Published<Decimal> depositBonusMax{this};
    Published<Decimal> referralAwardMinimumDeposit{this};

    // --- Withdrawals ---
    Published<Decimal> minWithdrawalAmount{this, 10};
    Published<Decimal> maxWithdrawalAmount{this, 100};
    Published<Decimal> checkWithdrawFeeFixed{this};
    Published<Decimal> checkWithdrawFeeRate{this};
    Published<Decimal> achWithdrawFeeFixed{this};
    Published<Decimal> achWithdrawFeeRate{this};
    Published<Decimal> paypalWithdrawFeeFixed{this};
    Published<Decimal> venmoWithdrawFeeFixed{this};
    Published<std::string> achDelay{this};
    Published<std::string> checkDelay{this};
    Published<Decimal> withdrawHoursFromDeposit{this, 24};
    Published<std::string> withdrawRulesWarningText{this};
    Published<bool> requireSSNForWithdrawal{this, false};
    Published<bool> disableInterchecks{this, false};

    // --- Payment methods ---
    Published<bool> addCreditCardEnabled{this, true};
    Published<bool> addBankAccountEnabled{this, true};
    // BraintreeService reads this in its init to decide whether to set the return scheme.
    Published<bool> paypalVenmoEnabled{this, true};
    Published<std::vector<std::string>> paypalVenmoDisabledStateList{this};
    // Empty until the signed-in rows arrive. Names that aren't a known CardIssuer are left out of
    // the list, so a new issuer needs a value in the enum first.
    Published<std::vector<CardIssuer>> supportedCardIssuers{this};
    Published<std::string> pgEncryptKey{this};
    Published<std::string> applePayPrompt{this, "Corvane"};
    Published<bool> requireCVC{this, false};  // the backend can't change it

    // --- Contests ---
    Published<bool> sywEnabled{this, true};
    Published<bool> gypEnabled{this, true};
    Published<Decimal> minContestAmount{this, 1};
    Published<Decimal> maxContestAmount{this, 500};
    Published<Decimal> createContestDefaultAmount{this, 10};
    Published<std::vector<Decimal>> suggestedContestAmounts{this, {5, 10, 15}};
    Published<Decimal> winnerFeeRate{this};
    Published<double> liveContestMaxAcceptMinutes{this};
    // A bound far below any real value stands for no limit, so the field needs no optional. The
    // maximum below does the same at the other end.
    Published<Decimal> minContestFairnessCutoff{this, -1e127_decimal};  // no limit
    Published<Decimal> maxContestFairnessCutoff{this, 1e127_decimal};
    Published<int> gypMaxTeamSize{this, 2};
    Published<std::string> gypChooseGameBanner{this};
    Published<bool> allowCorvaneBucksForIrl{this, true};
    Published<Decimal> newUserCorvaneBucksRewardAmount{this};
    // A plain constant, neither published nor read from a row; changing it takes a new build.
    const Decimal maxMetricDifferenceMultiplier = 3;

    // --- Everything else ---
    Published<int> limitsFeedItems{this, 150};
    Published<int> publicFeedBackgroundRefreshTime{this, 5};  // minutes
    Published<std::string> termsAndConditionsLastChanged{this};
    Published<bool> permissionPrimerEnabled{this, false};  // the backend can't change it

    // Asks the backend now, for those who can't rely on live updates. Throws APIError.
    Async<> reload();

    // Whether the host gives rewards that can be played for without money.
    Async<bool> isFreeToPlayAvailable();

 private:
    // Replaces the running subscription, so only one is held at a time.
    void follow(bool signedIn);
    // When signedIn is false only the first group of fields is read. A new setting needs a field
    // here and a read in apply, placed before or after that cut depending on who should get it.
    void apply(const std::vector<ConfigurationData>& configs, bool signedIn);

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    Injected<RewardsService> rewardsService;
    LazyInjected<FeatureFlagService> featureFlagService;
    // Both subscriptions call back into this object through a bare pointer. Declared last, they
    // are destroyed first, while the log and the fields they write to still exist.
    AnyCancellable signedInState;
    AnyCancellable configuration;  // of whoever is signed in now
};

}  // namespace corvane
