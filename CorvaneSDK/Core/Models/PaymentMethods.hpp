#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/CardIssuer.hpp"

namespace GraphSchema {
class BankAccountFragment;
class CreditCardFragment;
}  // namespace GraphSchema

// What a player pays with, as the backend stores it.
namespace corvane {

enum class PaymentType : uint8_t { credit, corvaneBucks };

// Whether a card can be used. One whose status isn't known is no bad card.
enum class PaymentMethodStatus : uint8_t { valid, invalid, expired, notSupported, unknown };
constexpr auto rawValues(PaymentMethodStatus) {
    return std::array<std::string_view, 5>{"VALID", "INVALID", "EXPIRED", "NOT_SUPPORTED", "unknown"};
}

enum class PaymentProviderName : uint8_t { aerosync, nmi, nuvei };
constexpr auto rawValues(PaymentProviderName) {
    return std::array<std::string_view, 3>{"Aerosync", "NMI", "Nuvei"};
}

struct CreditDebitCard {
    std::optional<std::string> id = {};
    std::optional<std::string> cardNumber = {};  // these two only while the player types them
    std::optional<std::string> cvv = {};
    PaymentType type = PaymentType::credit;
    std::string cardToken;
    std::string last4;
    int64_t expMonth;
    int64_t expYear;
    bool defaultCard = false;
    CardIssuer issuer = CardIssuer::unknown;
    std::string firstName = {};
    std::string lastName = {};
    std::string address = {};
    std::optional<std::string> addressCont = {};
    std::string city = {};
    std::string state = {};
    std::string zip = {};
    PaymentMethodStatus status = PaymentMethodStatus::unknown;
    PaymentProviderName providerName = PaymentProviderName::aerosync;

    static CreditDebitCard from(const GraphSchema::CreditCardFragment&);

    bool operator==(const CreditDebitCard&) const = default;
};

struct BankAccount {
    std::string id;
    std::string name;
    std::string last4;
    bool defaultAccount = false;
    PaymentProviderName providerName = PaymentProviderName::aerosync;
    std::string accountId = {};

    static BankAccount from(const GraphSchema::BankAccountFragment&);

    bool operator==(const BankAccount&) const = default;
};

}  // namespace corvane
