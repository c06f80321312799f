/*
 * Pairs card issuers with the texts that stand for them.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace corvane {

enum class CardIssuer : uint8_t {
    visa,
    mastercard,
    masterCard,
    discover,
    americanExpress,
    amex,
    JCB,
    dinersClub,
    unionPay,
    unknown,
};
// Listed in the enum's order: americanExpress has the value 4, and entry 4 is "American Express".
constexpr auto rawValues(CardIssuer) {
    return std::array<std::string_view, 10>{
        "Visa", "Mastercard", "MasterCard",  "Discover",  "American Express",
        "Amex", "JCB",        "Diners Club", "Union Pay", "Unknown",
    };
}

}  // namespace corvane
