#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CardIssuer.hpp"
#include "Platform/Values/SecretText.hpp"

namespace GraphSchema {
class BankAccountFragment;
class CreditCardFragment;
}  // namespace GraphSchema

// What a player pays with.
namespace corvane {

using namespace platform;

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
    std::optional<std::string> id = {};  // none before the backend has stored it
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

// What only its owner and the card gateway may see of a card.
struct CreditCard {
    SecretText cardNumber;
    std::string expirationDate;  // 7/2029
    SecretText cvv = {};

    // As the gateway reads it.
    SecretText directPostString(bool includeCVV) const;
};

// One of the ways to pay in. It is the same one as long as its id stays, whatever else changes.
struct DepositMethod {
    enum class Kind : uint8_t { card, bankAccount, applePay, venmo, paypal, nuveiCard, nuveiBankAccount };

    DepositMethod(Kind kind) : kind(kind) {}
    DepositMethod(CreditDebitCard card) : kind(Kind::card), card(std::move(card)) {}
    DepositMethod(BankAccount account) : kind(Kind::bankAccount), bankAccount(std::move(account)) {}

    std::string id() const;
    std::string title() const;
    std::string icon() const;  // a picture's or symbol's name
    // The processor takes the money on a page of its own: for a way to pay that it knows, or for a new one.
    bool isHosted() const;
    bool isCard() const { return kind == Kind::card || kind == Kind::nuveiCard; }

    bool isSameAs(const DepositMethod& other) const { return id() == other.id(); }
    bool operator==(const DepositMethod&) const = default;

    Kind kind;
    std::optional<CreditDebitCard> card = {};
    std::optional<BankAccount> bankAccount = {};
};

std::vector<CreditDebitCard> cardsOf(const std::vector<DepositMethod>& methods);
std::string iconOf(CardIssuer issuer);
// "Visa, Mastercard"
std::string joinedDisplayNames(const std::vector<CardIssuer>& issuers);

}  // namespace corvane
