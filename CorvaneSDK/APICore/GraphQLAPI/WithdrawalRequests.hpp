/*
 * Pairs each way of withdrawing with the GraphQL mutation that carries it. A request is filled in
 * as a plain aggregate, operation() builds the mutation from it, and result() interprets the data
 * that came back. Both are const and keep nothing between calls, so an answer leaves no trace in
 * the request.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CreditWithdrawal.hpp"
#include "CorvaneSDK/Core/Models/WithdrawalMethods.hpp"
#include "GeneratedAPI/CreateACHWithdrawalMutation.hpp"
#include "GeneratedAPI/CreateC2CWithdrawalMutation.hpp"
#include "GeneratedAPI/CreateCheckWithdrawalMutation.hpp"
#include "GeneratedAPI/PayPalWithdrawMutation.hpp"
#include "GeneratedAPI/VenmoWithdrawMutation.hpp"
#include "Platform/Device/Location.hpp"

// How the SDK asks the backend to pay a player out. Each tells whether the money has left the wallet.
namespace corvane {

struct CreateACHWithdrawal {
    Decimal amount;
    ACHAccount account;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateACHWithdrawalMutation operation() const;
    // The payload's presence is the whole test and its contents aren't read. PayPal and Venmo also
    // want a success flag.
    bool result(const GraphSchema::CreateACHWithdrawalMutation::Data& data) const {
        return data.createAchWithdrawal().has_value();
    }
};

// Goes to the address that the backend knows.
struct CreateCheckWithdrawal {
    Decimal amount;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateCheckWithdrawalMutation operation() const;
    bool result(const GraphSchema::CreateCheckWithdrawalMutation::Data& data) const {
        return data.createCheckWithdrawal().has_value();
    }
};

struct PayPalWithdraw {
    Decimal amount;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::PayPalWithdrawMutation operation() const;
    bool result(const GraphSchema::PayPalWithdrawMutation::Data& data) const;
};

struct VenmoWithdraw {
    Decimal amount;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::VenmoWithdrawMutation operation() const;
    bool result(const GraphSchema::VenmoWithdrawMutation::Data& data) const;
};

// The one request whose answer is more than yes or no. The offer supplies the intent's id, the
// converted amount and the texts, all sent along with the amount.
struct CreateC2CWithdrawal {
    Decimal amount;
    CreditWithdrawal offer;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateC2CWithdrawalMutation operation() const;
    // Empty when the answer holds no payload.
    std::optional<CreditConversionReceipt> result(
        const GraphSchema::CreateC2CWithdrawalMutation::Data& data) const;
};

}  // namespace corvane
