/*
 * Turns withdrawal requests into GraphQL mutations and reads the answers that need more than a
 * check for presence. Each operation() copies the amount, the position and the geoPacket into the
 * variables of its generated mutation, and result() later gets the data of that same mutation. ACH
 * and check withdrawals have their result() in the header.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/WithdrawalRequests.hpp"

namespace corvane {

GraphSchema::CreateACHWithdrawalMutation CreateACHWithdrawal::operation() const {
    using enum ACHAccount::ACHAccountType;
    // The mutation holds the account number in the clear from here on, so it mustn't be logged.
    // Any account type but savings goes out as CHECKING, also one that is added later.
    return {.accountNumber = std::string(account.accountNumber.reveal()),
            .accountType = account.accountType == savings ? "SAVINGS" : "CHECKING",
            .routingNumber = account.routingNumber,
            .amount = amount,
            .geoPacket = geoPacket,
            .latitude = place.latitude,
            .longitude = place.longitude};
}

GraphSchema::CreateCheckWithdrawalMutation CreateCheckWithdrawal::operation() const {
    return {
        .amount = amount, .geoPacket = geoPacket, .latitude = place.latitude, .longitude = place.longitude};
}

GraphSchema::PayPalWithdrawMutation PayPalWithdraw::operation() const {
    // The variables sit one level deeper here, hence the second pair of braces. The amount goes as
    // a double, while ACH, check and C2C hand on the Decimal.
    return {{.amount = amount.toDouble(),
             .geoPacket = geoPacket,
             .latitude = place.latitude,
             .longitude = place.longitude}};
}

bool PayPalWithdraw::result(const GraphSchema::PayPalWithdrawMutation::Data& data) const {
    const auto withdrawal = data.paypalWithdraw();
    // Only an explicit true counts: no payload and a payload without a success flag both give
    // false.
    return withdrawal && withdrawal->success().value_or(false);
}

GraphSchema::VenmoWithdrawMutation VenmoWithdraw::operation() const {
    return {{.amount = amount.toDouble(),
             .geoPacket = geoPacket,
             .latitude = place.latitude,
             .longitude = place.longitude}};
}

bool VenmoWithdraw::result(const GraphSchema::VenmoWithdrawMutation::Data& data) const {
    const auto withdrawal = data.venmoWithdraw();
    return withdrawal && withdrawal->success().value_or(false);
}

// Packs the map into the text of one JSON object, in key order and with every value a string: a =
// 1 becomes {"a":"1"}. No map gives nullopt, whereas an empty map still gives an object.
static std::optional<std::string> textOf(const std::optional<std::map<std::string, std::string>>& metaData) {
    if (!metaData) return std::nullopt;
    std::vector<JSON::Field> fields;
    for (const auto& [name, value] : *metaData) fields.emplace_back(name, value);
    return JSON::object(std::move(fields)).toString();
}

GraphSchema::CreateC2CWithdrawalMutation CreateC2CWithdrawal::operation() const {
    // Designated initializers must follow the order in which the generated struct declares its
    // fields, so these can't be rearranged to match the other mutations.
    return {.latitude = place.latitude,
            .longitude = place.longitude,
            .geoPacket = geoPacket,
            .amount = amount,
            .convertedAmount = offer.convertedAmount,
            .convertedAmountDisplay = offer.convertedDisplayAmount,
            .intentId = offer.id,
            .conversionMetadata = orNull(textOf(offer.metaData)),
            .conversionTitle = offer.title,
            .conversionShortDescription = offer.shortDescription,
            .conversionLongDescription = offer.longDescription,
            .conversionIcon = orNull(offer.iconUrl)};
}

std::optional<CreditConversionReceipt> CreateC2CWithdrawal::result(
    const GraphSchema::CreateC2CWithdrawalMutation::Data& data) const {
    // Status and text are passed on unjudged, so a receipt alone doesn't say that the conversion
    // went through.
    const auto conversion = data.createC2CWithdrawal();
    if (!conversion) return std::nullopt;
    return CreditConversionReceipt{.status = conversion->status(), .message = conversion->responseText()};
}

}  // namespace corvane
