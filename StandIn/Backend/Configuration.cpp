/*
 * Keeps the settings that clients read and the backend's own rules use, as rows of id, name and
 * text. answerForConfiguration() fills the table through configure() and answers queries from it,
 * so it has to run before a setting is looked up by name. configured() reads the row anew each
 * time, so a change counts from the next check on.
 */
#include <algorithm>

#include "StandIn/Backend/Subjects.hpp"

namespace standin {

namespace {

// Every value is text, numbers too. requireWithinBounds() and depositFee() put names together from
// parts, such as "DEFAULT_MIN_" + "DEPOSIT" + "_AMOUNT", so a search for the full name won't find
// all its uses before a row is renamed.
constexpr std::pair<const char*, const char*> usualConfiguration[] = {
    {"SUPPORTED_STATES", ""},
    {"SUPPORTED_STATES_IRL", ""},
    {"MINIMUM_IOS_VERSION", "0"},
    {"MINIMUM_IOS_VERSION_WARNING", "0"},
    {"SEGMENT_KEY_SDK_IOS", ""},
    {"MIN_AGE_DEFAULT", "18"},
    {"WELCOME_SCREEN_BG_URL", ""},
    {"CREDIT_CARD_DEPOSIT_FEE_FIXED", "0"},
    {"CREDIT_CARD_DEPOSIT_FEE_RATE", "0"},
    {"BANK_DEPOSIT_FEE_FIXED", "0"},
    {"BANK_DEPOSIT_FEE_RATE", "0"},
    {"DEFAULT_MIN_CONTEST_AMOUNT", "1"},
    {"DEFAULT_MAX_CONTEST_AMOUNT", "500"},
    {"DEFAULT_MAX_DEPOSIT_AMOUNT", "500"},
    {"DEFAULT_MIN_DEPOSIT_AMOUNT", "1"},
    {"DEFAULT_MAX_WITHDRAWAL_AMOUNT", "100"},
    {"DEFAULT_WINNER_FEE_RATE", "0"},
    {"CREATE_CONTEST_DEFAULT_AMOUNT", "10"},
    {"LIMITS_FEED_ITEMS", "150"},
    {"DEFAULT_DEPOSIT_AMOUNT", "50"},
    {"SUPPORTED_CARD_ISSUERS", "Visa,Mastercard,Discover,American Express"},
    {"LIVE_CONTEST_MAX_ACCEPT_MINUTES", "0"},
    {"PPO_ENABLED", "true"},
    {"AEROPAY_ENABLED", "true"},
    {"DEPOSIT_BONUS_ACTIVE", "false"},
    {"DEPOSIT_BONUS_MULTIPLIER", "0"},
    {"DEPOSIT_BONUS_MAX", "0"},
    {"REFERRAL_AWARD_MINIMUM_DEPOSIT", "0"},
    {"MIN_CONTEST_FAIRNESS_CUTOFF", "-1000000"},
    {"MAX_CONTEST_FAIRNESS_CUTOFF", "1000000"},
    {"NEW_USER_CORVANE_BUCKS_REWARD_AMOUNT", "0"},
    {"REQUIRE_SSN_FOR_WITHDRAWAL", "false"},
    {"TERMS_AND_CONDITIONS_LAST_CHANGED", ""},
    {"ALLOW_CORVANE_BUCKS_FOR_IRL", "true"},
    {"FEED_BACKGROUND_REFRESH_MINUTES", "5"},
    {"GM_MAX_TEAM_SIZE", "2"},
    {"CLIENT_PG_ENCRYPT_KEY", ""},
    {"CHECK_WITHDRAWAL_FEE_RATE", "0"},
    {"CHECK_WITHDRAWAL_FEE_FIXED", "0"},
    {"ACH_WITHDRAWAL_FEE_RATE", "0"},
    {"ACH_WITHDRAWAL_FEE_FIXED", "0"},
    {"DEFAULT_MIN_WITHDRAWAL_AMOUNT", "10"},
    {"WITHDRAWALS_DELAY_CHECK", "5-7"},
    {"WITHDRAWALS_DELAY_ACH", "3-5"},
    {"SYW_ENABLED", "true"},
    {"GYP_ENABLED", "true"},
    {"APPLE_PAY_PROMPT", "Corvane"},
    {"SUGGESTED_CONTEST_AMOUNTS", "5,10,15"},
    {"SUGGESTED_DEPOSIT_AMOUNTS", "20,40,60"},
    {"WITHDRAW_HOURS_FROM_DEPOSIT", "24"},
    {"WITHDRAW_RULES_WARNING_MESSAGE", ""},
    {"ENABLE_PAYPAL_VENMO", "true"},
    {"PAYPAL_VENMO_DISABLED_STATE_LIST", ""},
    {"FF_DISABLE_INTERCHECKS", "false"},
    {"GYP_CHOOSE_GAME_BANNER", ""},
    {"VENMO_DEPOSIT_FEE_FIXED", "0"},
    {"VENMO_DEPOSIT_FEE_PERCENT", "0"},
    {"PAYPAL_DEPOSIT_FEE_FIXED", "0"},
    {"PAYPAL_DEPOSIT_FEE_PERCENT", "0"},
    {"PAYPAL_WITHDRAWAL_FEE_FIXED", "0"},
    {"VENMO_WITHDRAWAL_FEE_FIXED", "0"},
    {"NUVEI_CC_DEPOSIT_FEE_FIXED", "0"},
    {"NUVEI_CC_DEPOSIT_FEE_RATE", "0"},
    {"NUVEI_ACH_DEPOSIT_FEE_FIXED", "0"},
    {"NUVEI_ACH_DEPOSIT_FEE_RATE", "0"},
    {"REQUIRE_CVC", "false"},
};

}  // namespace

// An existing row keeps its id and its place and only gets the new value. publish() follows in
// either case, also when the value is the same as before.
void Backend::configure(const std::string& name, const std::string& value) {
    auto row = std::ranges::find_if(configuration, [&](Row& row) { return row["name"].text() == name; });
    if (row == configuration.end())
        configuration.push_back({{"id", newId()}, {"name", name}, {"value", value}});
    else
        (*row)["value"] = value;
    publish();
}

std::string Backend::configuredText(const std::string& name) const {
    const auto row =
        std::ranges::find_if(configuration, [&](auto& row) { return row.at("name").text() == name; });
    // A copy, so that it stays valid when configure() replaces the value later.
    return std::string(row->at("value").text());
}

Decimal Backend::configured(const std::string& name) const {
    // Text that can't be read as a number counts as 0.
    return Decimal::parse(configuredText(name)).value_or(0);
}

// Both bounds are themselves allowed. With the usual rows, "WITHDRAWAL" lets 10 and 100 pass and
// refuses 9.99 and 100.01.
void Backend::requireWithinBounds(const Decimal& amount, const std::string& kind) const {
    const Decimal least = configured("DEFAULT_MIN_" + kind + "_AMOUNT");
    const Decimal most = configured("DEFAULT_MAX_" + kind + "_AMOUNT");
    if (amount < least || amount > most)
        throw Refusal("The amount has to be from $" + least.toString() + " to $" + most.toString());
}

void answerForConfiguration(Backend& backend) {
    for (auto [name, value] : usualConfiguration) backend.configure(name, value);
    // The table is read when the call comes, so the answer includes values configured after the
    // loop above. Both operation names get the same answer.
    backend.on({"PreloadGetConfigurationData", "GetConfigurationData"}, [&backend](const Call&) {
        return JSON::object({{"configuration", toJSON(backend.configuration)},
                             {"tenant", JSON::array({JSON::object({{"id", "stand-in"}})})}});
    });
}

}  // namespace standin
