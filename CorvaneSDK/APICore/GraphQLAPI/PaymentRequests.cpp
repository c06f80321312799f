/*
 * Translates payment requests into the mutations of the generated API and reads the answers back.
 * Each operation() copies the request's members into the mutation, and the matching result() takes
 * the returned data and reduces it to a yes or no, an id, a token, a page or a bank account. A
 * missing answer never throws here: it becomes false, an empty optional or an empty page, so
 * callers have to look at what they get. The requests hold no state that changes between the two
 * calls.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"

namespace corvane {

// --- Deposits ---

GraphSchema::CreateCardDepositMutation CreateCardDeposit::operation() const {
    return {.amount = amount,
            .geoPacket = geoPacket,
            .token = token,
            .latitude = place.latitude,
            .longitude = place.longitude};
}

bool CreateCardDeposit::result(const GraphSchema::CreateCardDepositMutation::Data& data) const {
    // Having an answer at all counts as success here, while the other deposits also read a flag
    // inside it.
    return data.createCardDeposit().has_value();
}

GraphSchema::CreateApplePayDepositMutation CreateApplePayDeposit::operation() const {
    return {.amount = amount,
            .geoPacket = geoPacket,
            .token = token,
            .latitude = place.latitude,
            .longitude = place.longitude};
}

bool CreateApplePayDeposit::result(const GraphSchema::CreateApplePayDepositMutation::Data& data) const {
    const auto deposit = data.createApplepayDeposit();
    // The answer has to be tested first, since it may be missing and success() is read through it.
    return deposit && deposit->success();
}

GraphSchema::CreateBankDepositMutation CreateBankDeposit::operation() const {
    return {.bankAccountId = bankAccountId,
            .geoPacket = geoPacket,
            .amount = amount.toDouble(),
            .latitude = place.latitude,
            .longitude = place.longitude};
}

bool CreateBankDeposit::result(const GraphSchema::CreateBankDepositMutation::Data& data) const {
    const auto deposit = data.createBankDeposit();
    return deposit && deposit->success();
}

GraphSchema::BraintreeVenmoDepositMutation BraintreeVenmoDeposit::operation() const {
    // The shared payment builds the input; the template argument only selects which generated type
    // it fills.
    return {payment.input<GraphSchema::BraintreeVenmoDepositInput>()};
}

bool BraintreeVenmoDeposit::result(const GraphSchema::BraintreeVenmoDepositMutation::Data& data) const {
    const auto deposit = data.braintreeVenmoDeposit();
    // The flag can be missing even when the answer is there, and a missing flag counts as a failed
    // deposit.
    return deposit && deposit->success().value_or(false);
}

GraphSchema::BraintreePayPalDepositMutation BraintreePayPalDeposit::operation() const {
    return {payment.input<GraphSchema::BraintreePayPalDepositInput>()};
}

bool BraintreePayPalDeposit::result(const GraphSchema::BraintreePayPalDepositMutation::Data& data) const {
    const auto deposit = data.braintreePaypalDeposit();
    return deposit && deposit->success().value_or(false);
}

GraphSchema::BraintreeGenerateClientTokenMutation BraintreeGenerateClientToken::operation() const {
    // The outer braces are the mutation and the inner ones its single input.
    return {{.geoPacket = geoPacket, .latitude = place.latitude, .longitude = place.longitude}};
}

std::optional<std::string> BraintreeGenerateClientToken::result(
    const GraphSchema::BraintreeGenerateClientTokenMutation::Data& data) const {
    const auto answer = data.braintreeGenerateClientToken();
    return answer ? std::optional(answer->clientToken()) : std::nullopt;
}

GraphSchema::NuveiGetURLMutation NuveiGetUrlMutation::operation() const {
    // The amount becomes a double, and upoId is the one value that may be absent, which is why it
    // goes through orNull.
    return {.input = {
                .amount = amount.toDouble(),
                .appReturnLink = appReturnLink,
                .geoPacket = geoPacket,
                .parentUrl = parentUrl,
                .paymentMethod = paymentMethod,
                .type = type,
                .upoId = orNull(upoId),
            }};
}

NuveiGetUrlMutation::Page NuveiGetUrlMutation::result(
    const GraphSchema::NuveiGetURLMutation::Data& data) const {
    const auto page = data.nuveiGetUrl();
    // Without an answer both members of the page stay empty, so a caller has to check url before
    // opening anything.
    return page ? Page{.id = page->id(), .url = page->url()} : Page();
}

// --- Cards and bank accounts ---

GraphSchema::InsertCreditCardMutation InsertCreditCard::operation() const {
    // The provider's token stands in for the card number; of the number itself only last4 is sent.
    // A missing second address line goes out as an empty string, not as null.
    return {.providerToken = providerToken,
            .expMonth = card.expMonth,
            .expYear = card.expYear,
            .last4 = card.last4,
            .type = GraphSchema::Card_types_enum::credit,
            .issuer = std::string(rawValue(card.issuer)),
            .defaultCard = card.defaultCard,
            .firstName = card.firstName,
            .lastName = card.lastName,
            .address = card.address,
            .addressCont = card.addressCont.value_or(""),
            .city = card.city,
            .state = card.state,
            .zip = card.zip};
}

std::optional<std::string> InsertCreditCard::result(
    const GraphSchema::InsertCreditCardMutation::Data& data) const {
    const auto row = data.insertCreditCardsOne();
    // No row means that nothing was stored, and the caller gets no id.
    return row ? std::optional(row->id()) : std::nullopt;
}

std::optional<std::string> AerosyncToken::result(const GraphSchema::AerosyncTokenMutation::Data& data) const {
    const auto answer = data.aerosyncToken();
    return answer ? std::optional(answer->token()) : std::nullopt;
}

std::optional<BankAccount> AddBankAerosync::result(
    const GraphSchema::AddBankAerosyncMutation::Data& data) const {
    const auto account = data.addBankAccountAerosync();
    if (!account) return std::nullopt;
    // Filled by hand from the mutation's answer, with displayName becoming the name, so a field
    // added to BankAccount has to be added here as well.
    return BankAccount{.id = account->id(),
                       .name = account->displayName(),
                       .last4 = account->last4(),
                       .defaultAccount = account->defaultAccount()};
}

}  // namespace corvane
