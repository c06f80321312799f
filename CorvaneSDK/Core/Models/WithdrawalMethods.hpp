/*
 * Holds the details of a payout in a variant with one struct for each method, and derives the
 * plain WithdrawalType from the alternative in use.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

#include "Platform/Values/SecretText.hpp"

// How a player is paid out.
namespace corvane {

using namespace platform;

// credit has no alternative in WithdrawalMethod, so typeOf() never gives it.
enum class WithdrawalType : uint8_t { check, ach, venmo, paypal, credit, nuvei };

struct ACHAccount {
    enum class ACHAccountType : uint8_t { checking, savings };

    SecretText accountNumber;
    std::string routingNumber;
    ACHAccountType accountType = ACHAccountType::checking;

    bool operator==(const ACHAccount&) const = default;
};
// The texts follow the order of the enumerators: savings has the value 1 and its text stands at
// index 1.
constexpr auto rawValues(ACHAccount::ACHAccountType) {
    return std::array<std::string_view, 2>{"checking", "savings"};
}

struct Check {
    std::string address;  // to which it is mailed

    bool operator==(const Check&) const = default;
};

// Has no details: the choice of this alternative says it all, and any two are equal.
struct VenmoWithdrawal {
    bool operator==(const VenmoWithdrawal&) const = default;
};

struct PayPalWithdrawal {
    bool operator==(const PayPalWithdrawal&) const = default;
};

// On the processor's own page.
struct NuveiWithdrawal {
    bool operator==(const NuveiWithdrawal&) const = default;
};

using WithdrawalMethod = std::variant<ACHAccount, Check, VenmoWithdrawal, PayPalWithdrawal, NuveiWithdrawal>;

inline WithdrawalType typeOf(const WithdrawalMethod& method) {
    using enum WithdrawalType;
    // Follows the order of the variant, not of the enum: a Check has index 1 and gives check,
    // whose own value is 0. A new alternative needs its entry at the same place.
    constexpr std::array types{ach, check, venmo, paypal, nuvei};
    return types[method.index()];
}

}  // namespace corvane
