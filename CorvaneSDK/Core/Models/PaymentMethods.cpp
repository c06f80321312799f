#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/Views.hpp"

namespace corvane {

namespace {

template <class Schema>
PaymentProviderName provider(const Schema& name) {
    return fromRawValue<PaymentProviderName>(rawText(name)).value_or(PaymentProviderName::aerosync);
}

}  // namespace

CreditDebitCard CreditDebitCard::from(const GraphSchema::CreditCardFragment& card) {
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

}  // namespace corvane
