/*
 * Turns the backend's cards and bank accounts into the SDK's own types, and gives each way to
 * deposit its id, title and icon. Values from the backend that aren't recognised don't stop the
 * conversion: provider and card type fall back to fixed ones. A DepositMethod is read by its kind,
 * so a card or bank account must be set whenever the kind says so.
 */
#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/BankAccountFragment.hpp"
#include "GeneratedAPI/CreditCardFragment.hpp"

namespace corvane {

namespace {

template <class Schema>
PaymentProviderName provider(const Schema& name) {
    // The fallback isn't the provider that isHosted() looks for, so an unrecognised name doesn't
    // make a method hosted.
    return fromRawValue<PaymentProviderName>(rawText(name)).value_or(PaymentProviderName::aerosync);
}

}  // namespace

// --- As the backend stores them ---

CreditDebitCard CreditDebitCard::from(const GraphSchema::CreditCardFragment& card) {
    // The fields have to be named in the order of their declaration, here and in
    // BankAccount::from().
    return {
        .id = card.id(),
        // The backend tells credit from debit cards; here both are money.
        .type = fromRawValue<PaymentType>(card.type().rawValue()).value_or(PaymentType::credit),
        .cardToken = card.providerToken(),
        .last4 = card.last4(),
        .expMonth = card.expMonth(),
        .expYear = card.expYear(),
        .defaultCard = card.defaultCard(),
        .issuer = known<CardIssuer>(card.issuer()),
        .firstName = card.firstName(),
        .lastName = card.lastName(),
        .address = card.address(),
        .addressCont = card.addressCont(),
        .city = card.city(),
        .state = card.state(),
        .zip = card.zip(),
        .status = known<PaymentMethodStatus>(rawText(card.status())),
        .providerName = provider(card.providerName()),
    };
}

BankAccount BankAccount::from(const GraphSchema::BankAccountFragment& account) {
    return {
        .id = account.id(),
        .name = account.displayName(),
        .last4 = account.last4(),
        .defaultAccount = account.defaultAccount(),
        .providerName = provider(account.providerName()),
        .accountId = account.accountId(),
    };
}

// --- As people see them ---

SecretText CreditCard::directPostString(bool includeCVV) const {
    // Without a CVV the whole field is left out, not sent empty.
    const bool hasCVV = includeCVV && !cvv.empty();
    // The parts are joined into another SecretText, so the caller doesn't get the revealed number
    // as a plain string.
    return SecretText::joined({"ccnumber=", cardNumber.reveal(), "&ccexp=", expirationDate,
                               hasCVV ? "&cvv=" : "", hasCVV ? cvv.reveal() : ""});
}

// The prefix keeps a card and a bank account with the same backend id apart. The other kinds have
// nothing stored and use their title, so rewording a title changes the id as well.
std::string DepositMethod::id() const {
    switch (kind) {
        case Kind::card:
            return "card " + card->id.value_or("");
        case Kind::bankAccount:
            return "bank account " + bankAccount->id;
        default:
            return title();
    }
}

std::string DepositMethod::title() const {
    switch (kind) {
        case Kind::card:
            // An unknown issuer gives "Card Ending In - 1234"; otherwise the issuer's raw value
            // takes the place of those words.
            return (card->issuer == CardIssuer::unknown ? "Card Ending In"
                                                        : std::string(rawValue(card->issuer))) +
                   " - " + card->last4;
        case Kind::bankAccount:
            return bankAccount->name;
        case Kind::applePay:
            return "Apple Pay";
        case Kind::venmo:
            return "Venmo";
        case Kind::paypal:
            return "PayPal";
        case Kind::nuveiCard:
            return "Add Credit Card";
        case Kind::nuveiBankAccount:
            return "Add Bank Account";
    }
    // Without a default, a compiler can point out a kind that isn't listed. Such a kind would have
    // an empty title and, through id(), an empty id.
    return "";
}

std::string DepositMethod::icon() const {
    switch (kind) {
        case Kind::card:
            return iconOf(card->issuer);
        case Kind::bankAccount:
        case Kind::nuveiBankAccount:
            return "building.columns.fill";
        case Kind::applePay:
            return "applePayMark";
        case Kind::venmo:
            return "venmo";
        case Kind::paypal:
            return "paypal";
        case Kind::nuveiCard:
            return "creditcard.fill";
    }
    return "";
}

// Adding a new card or bank account is hosted whatever the provider. A stored one is hosted if its
// own provider is, and is tested for presence first because a method needn't have either.
bool DepositMethod::isHosted() const {
    return kind == Kind::nuveiCard || kind == Kind::nuveiBankAccount ||
           (card && card->providerName == PaymentProviderName::nuvei) ||
           (bankAccount && bankAccount->providerName == PaymentProviderName::nuvei);
}

std::vector<CreditDebitCard> cardsOf(const std::vector<DepositMethod>& methods) {
    std::vector<CreditDebitCard> cards;
    // Goes by whether a card is there, not by the kind, and keeps the order.
    for (const DepositMethod& method : methods)
        if (method.card) cards.push_back(*method.card);
    return cards;
}

std::string iconOf(CardIssuer issuer) {
    switch (issuer) {
        case CardIssuer::visa:
            return "visa";
        // Two enumerators each stand for Mastercard and American Express; both spellings must lead
        // to the same icon.
        case CardIssuer::mastercard:
        case CardIssuer::masterCard:
            return "mastercard";
        case CardIssuer::discover:
            return "discover";
        case CardIssuer::americanExpress:
        case CardIssuer::amex:
            return "amex";
        default:
            return "creditCardsIcon";
    }
}

std::string joinedDisplayNames(const std::vector<CardIssuer>& issuers) {
    std::string names;
    // The comma goes in front of each name but the first, so there is none at the end. No issuers
    // give an empty text.
    for (const CardIssuer issuer : issuers)
        names += (names.empty() ? "" : ", ") + std::string(rawValue(issuer));
    return names;
}

}  // namespace corvane
