/*
 * Turns the backend's rows of names and texts into typed settings that others can watch. Each
 * change of the signed-in state replaces the live subscription, and every good answer goes through
 * apply, as does the one that reload fetches. There a Rows object finds a row by name, converts
 * its text to the type of the field and writes it. Rows that are missing or of the wrong type are
 * mostly logged and leave the field as it was.
 */
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/CorvaneLegacyAPI.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Values/Coding.hpp"
#include "Platform/Values/Enumeration.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

// A value's text as its type; nothing when it is the text of something else.
template <class T>
std::optional<T> converted(const std::string& text) {
    // The type of the field picks the branch at compile time. Plain text is taken as it stands and
    // can't fail.
    if constexpr (std::is_same_v<T, std::string>) {
        return text;
    } else if constexpr (std::is_same_v<T, SemanticVersion>) {
        return SemanticVersion::parse(text);
    } else if constexpr (std::is_same_v<T, CardIssuer>) {
        // Trimmed because a list is cut at its commas only: "a, b" gives " b" as its second part.
        return fromRawValue<CardIssuer>(trimmed(text));
    } else {
        try {
            // Numbers and switches are read as JSON, so 18 and true fit, while a bare word throws
            // and ends as no value.
            const JSON value = JSON::parse(text);
            if (value.kind() == JSON::Kind::string) return std::nullopt;  // decoding takes "5" for an amount
            return decoded<T>(value);
        } catch (const std::exception&) {
            return std::nullopt;
        }
    }
}

// Amounts in a list may be written as people write them: "05", ".5".
template <class T>
std::optional<T> convertedPart(const std::string& text) {
    // JSON allows neither a leading zero nor a leading point, so amounts in lists skip the parsing
    // that single amounts go through.
    if constexpr (std::is_same_v<T, Decimal>)
        return Decimal::parse(trimmed(text));
    else
        return converted<T>(text);
}

// What can't be converted is left out.
template <class T>
std::vector<T> convertedList(const std::string& text) {
    std::vector<T> values;
    // For "20,40,60" the parts begin at 0, 3 and 6. The last search finds no comma, so end is the
    // size, 8, and begin becomes 9, which stops the loop. With <= the part after a closing comma
    // is visited as well.
    for (size_t begin = 0; begin <= text.size();) {
        const size_t end = std::min(text.find(',', begin), text.size());
        if (auto value = convertedPart<T>(text.substr(begin, end - begin)))
            values.push_back(std::move(*value));
        begin = end + 1;
    }
    return values;
}

// These overloads only name a type for the log. The argument is a default-built value whose type
// picks the overload; its content is never read.
constexpr std::string_view typeName(const std::string&) {
    return "String";
}
constexpr std::string_view typeName(int) {
    return "Int";
}
constexpr std::string_view typeName(const Decimal&) {
    return "NSDecimal";
}
constexpr std::string_view typeName(double) {
    return "Double";
}
constexpr std::string_view typeName(bool) {
    return "Bool";
}

// Hands out one answer of the backend, row by row. A field without a good row keeps its value.
struct Rows {
    // Both are borrowed, so a Rows must not outlive the answer that it reads; apply makes one for
    // each call.
    const std::vector<ConfigurationData>& rows;
    LoggingService& log;

    const std::string* find(const std::string& key) const {
        // The first row of a name wins if the backend sends it twice.
        auto row = std::ranges::find(rows, key, &ConfigurationData::name);
        if (row != rows.end()) return &row->value;
        log.error("Cannot find config value: " + key, "ConfigurationService");
        return nullptr;
    }

    template <class T>
    void operator()(const std::string& key, Published<T>& field) const {
        auto* text = find(key);
        auto value = text ? converted<T>(*text) : std::nullopt;
        if (!value)
            log.error("Cannot convert config value: " + key + " to " + std::string(typeName(T())),
                      "ConfigurationService");
        // Without a value the field is given its own back, so a bad row never resets it to the
        // default.
        field = value.value_or(field());
    }
    // Chosen over the template for versions. A version that can't be parsed leaves the field
    // untouched and isn't logged here.
    void operator()(const std::string& key, Published<SemanticVersion>& field) const {
        auto* text = find(key);
        if (auto version = text ? converted<SemanticVersion>(*text) : std::nullopt) field = *version;
    }
    // A row that is there replaces the whole list, even if some parts were left out: "20,x,60"
    // gives amounts of 20 and 60. Only a missing row keeps the old list.
    template <class T>
    void operator()(const std::string& key, Published<std::vector<T>>& field) const {
        auto* text = find(key);
        field = text ? convertedList<T>(*text) : field();
    }
};

}  // namespace

void ConfigurationService::init() {
    // Repeats of the same state are filtered out, because each call of follow starts a new
    // subscription.
    signedInState =
        auth->isSignedIn.publisher().removeDuplicates().sink([this](bool signedIn) { follow(signedIn); });
}

void ConfigurationService::follow(bool signedIn) {
    // Assigning drops the subscription before it, so answers meant for the former state no longer
    // arrive. The lambda keeps the state it was started with and passes it on with each answer.
    configuration = CorvaneLegacyAPI().configurationPublisher(signedIn).sink([=, this](auto& result) {
        if (result)
            apply(result.value(), signedIn);
        else
            LoggedFailure{.log = "Get configurations error: "}(result.error());
    });
}

Async<> ConfigurationService::reload() {
    const PlayersVisit visit;
    try {
        // Passes true, so this reads the full set of rows and is meant for a player who is signed
        // in.
        apply(co_await CorvaneLegacyAPI().configuration(), true);
    } catch (const APIError&) {
        visit.requireStillHere();  // whoever sits here now hasn't asked
        throw;
    }
}

void ConfigurationService::apply(const std::vector<ConfigurationData>& configs, bool signedIn) {
    const Rows read{configs, *log};
    read("SUPPORTED_STATES", supportedStates);
    read("SUPPORTED_STATES_IRL", supportedIRLStates);
    read("MINIMUM_IOS_VERSION", minimumIOSVersion);
    read("MINIMUM_IOS_VERSION_WARNING", minimumIOSVersionWarning);
    read("SEGMENT_KEY_SDK_IOS", segmentKey);
    read("MIN_AGE_DEFAULT", minAgeDefault);
    read("WELCOME_SCREEN_BG_URL", welcomeScreenBackgroundUrl);
    // Signed out, the rows below aren't expected; reading on would log an error for nearly each of
    // them. The fields keep what they hold, also what came in while somebody was signed in.
    if (!signedIn) return;

    read("CREDIT_CARD_DEPOSIT_FEE_FIXED", creditCardDepositFeeFixed);
    read("CREDIT_CARD_DEPOSIT_FEE_RATE", creditCardDepositFeeRate);
    read("BANK_DEPOSIT_FEE_FIXED", bankDepositFeeFixed);
    read("BANK_DEPOSIT_FEE_RATE", bankDepositFeeRate);
    read("DEFAULT_MIN_CONTEST_AMOUNT", minContestAmount);
    read("DEFAULT_MAX_CONTEST_AMOUNT", maxContestAmount);
    read("DEFAULT_MAX_DEPOSIT_AMOUNT", maxDepositAmount);
    read("DEFAULT_MIN_DEPOSIT_AMOUNT", minDepositAmount);
    read("DEFAULT_MAX_WITHDRAWAL_AMOUNT", maxWithdrawalAmount);
    read("DEFAULT_WINNER_FEE_RATE", winnerFeeRate);
    read("CREATE_CONTEST_DEFAULT_AMOUNT", createContestDefaultAmount);
    read("LIMITS_FEED_ITEMS", limitsFeedItems);
    read("DEFAULT_DEPOSIT_AMOUNT", defaultDepositAmount);
    read("SUPPORTED_CARD_ISSUERS", supportedCardIssuers);
    read("LIVE_CONTEST_MAX_ACCEPT_MINUTES", liveContestMaxAcceptMinutes);
    // This key and the next switch whether cards and bank accounts can be added; their names don't
    // match the fields, so search by key when tracing a value.
    read("PPO_ENABLED", addCreditCardEnabled);
    read("AEROPAY_ENABLED", addBankAccountEnabled);
    read("DEPOSIT_BONUS_ACTIVE", depositBonusEnabled);
    read("DEPOSIT_BONUS_MULTIPLIER", depositBonusMultiplier);
    read("DEPOSIT_BONUS_MAX", depositBonusMax);
    read("REFERRAL_AWARD_MINIMUM_DEPOSIT", referralAwardMinimumDeposit);
    read("MIN_CONTEST_FAIRNESS_CUTOFF", minContestFairnessCutoff);
    read("MAX_CONTEST_FAIRNESS_CUTOFF", maxContestFairnessCutoff);
    read("NEW_USER_CORVANE_BUCKS_REWARD_AMOUNT", newUserCorvaneBucksRewardAmount);
    read("REQUIRE_SSN_FOR_WITHDRAWAL", requireSSNForWithdrawal);
    read("TERMS_AND_CONDITIONS_LAST_CHANGED", termsAndConditionsLastChanged);
    read("ALLOW_CORVANE_BUCKS_FOR_IRL", allowCorvaneBucksForIrl);
    read("FEED_BACKGROUND_REFRESH_MINUTES", publicFeedBackgroundRefreshTime);
    read("GM_MAX_TEAM_SIZE", gypMaxTeamSize);
    read("CLIENT_PG_ENCRYPT_KEY", pgEncryptKey);
    read("CHECK_WITHDRAWAL_FEE_RATE", checkWithdrawFeeRate);
    read("CHECK_WITHDRAWAL_FEE_FIXED", checkWithdrawFeeFixed);
    read("ACH_WITHDRAWAL_FEE_RATE", achWithdrawFeeRate);
    read("ACH_WITHDRAWAL_FEE_FIXED", achWithdrawFeeFixed);
    read("DEFAULT_MIN_WITHDRAWAL_AMOUNT", minWithdrawalAmount);
    read("WITHDRAWALS_DELAY_CHECK", checkDelay);
    read("WITHDRAWALS_DELAY_ACH", achDelay);
    read("SYW_ENABLED", sywEnabled);
    read("GYP_ENABLED", gypEnabled);
    read("APPLE_PAY_PROMPT", applePayPrompt);
    read("SUGGESTED_CONTEST_AMOUNTS", suggestedContestAmounts);
    read("SUGGESTED_DEPOSIT_AMOUNTS", suggestedDepositAmounts);
    read("WITHDRAW_HOURS_FROM_DEPOSIT", withdrawHoursFromDeposit);
    read("WITHDRAW_RULES_WARNING_MESSAGE", withdrawRulesWarningText);
    read("ENABLE_PAYPAL_VENMO", paypalVenmoEnabled);
    read("PAYPAL_VENMO_DISABLED_STATE_LIST", paypalVenmoDisabledStateList);
    read("FF_DISABLE_INTERCHECKS", disableInterchecks);
    read("GYP_CHOOSE_GAME_BANNER", gypChooseGameBanner);
    read("VENMO_DEPOSIT_FEE_FIXED", venmoDepositFeeFixed);
    // Stored just as it comes, like the rates above. Nothing here converts between a percentage
    // and a rate, so whoever computes a fee has to know which one the field holds.
    read("VENMO_DEPOSIT_FEE_PERCENT", venmoDepositFeePercent);
    read("PAYPAL_DEPOSIT_FEE_FIXED", paypalDepositFeeFixed);
    read("PAYPAL_DEPOSIT_FEE_PERCENT", paypalDepositFeePercent);
    read("PAYPAL_WITHDRAWAL_FEE_FIXED", paypalWithdrawFeeFixed);
    read("VENMO_WITHDRAWAL_FEE_FIXED", venmoWithdrawFeeFixed);
    read("NUVEI_CC_DEPOSIT_FEE_FIXED", nuveiCreditCardDepositFeeFixed);
    read("NUVEI_CC_DEPOSIT_FEE_RATE", nuveicreditCardDepositFeeRate);
    read("NUVEI_ACH_DEPOSIT_FEE_FIXED", nuveibankDepositFeeFixed);
    read("NUVEI_ACH_DEPOSIT_FEE_RATE", nuveibankDepositFeeRate);
}

Async<bool> ConfigurationService::isFreeToPlayAvailable() {
    // The flag is asked first; when it is off, the provider isn't looked at. Both are needed for
    // true.
    co_return co_await featureFlagService->isEnabled(FeatureFlag::gypFtpEnabled) && rewardsService->provider;
}

}  // namespace corvane
