/*
 * Describes each payment request as a small value that knows both its question and how to read the
 * answer. The mutations have operation(), built from the members, and result(), which turns the
 * returned data into something the app can use. The lists of cards, bank accounts and transactions
 * instead pair a subscription with a preload query, and a single map() turns the query's data into
 * models. Nothing here talks to the network: whoever sends a request fills in its members first
 * and passes the data back to the same kind of object.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneTransaction.hpp"
#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/AddBankAerosyncMutation.hpp"
#include "GeneratedAPI/AerosyncTokenMutation.hpp"
#include "GeneratedAPI/BraintreeGenerateClientTokenMutation.hpp"
#include "GeneratedAPI/BraintreePayPalDepositMutation.hpp"
#include "GeneratedAPI/BraintreeVenmoDepositMutation.hpp"
#include "GeneratedAPI/CreateApplePayDepositMutation.hpp"
#include "GeneratedAPI/CreateBankDepositMutation.hpp"
#include "GeneratedAPI/CreateCardDepositMutation.hpp"
#include "GeneratedAPI/DeleteAerosyncBankAccountMutation.hpp"
#include "GeneratedAPI/DeleteCreditCardMutation.hpp"
#include "GeneratedAPI/GetBankAccountsSubscription.hpp"
#include "GeneratedAPI/GetCreditCardsSubscription.hpp"
#include "GeneratedAPI/GetTransactionsSubscription.hpp"
#include "GeneratedAPI/InsertCreditCardMutation.hpp"
#include "GeneratedAPI/NuveiDeleteUpoMutation.hpp"
#include "GeneratedAPI/NuveiGetURLMutation.hpp"
#include "GeneratedAPI/PreloadGetBankAccountsQuery.hpp"
#include "GeneratedAPI/PreloadGetCreditCardsQuery.hpp"
#include "GeneratedAPI/PreloadGetTransactionsQuery.hpp"
#include "GeneratedAPI/SetDefaultBankAccountMutation.hpp"
#include "GeneratedAPI/SetDefaultCreditCardMutation.hpp"
#include "Platform/Device/Location.hpp"

// How the SDK asks the backend to take a player's money, and what it asks about their ways to pay.
namespace corvane {

using namespace platform;

// --- Deposits. Each tells whether the money has moved ---

struct CreateCardDeposit {
    Decimal amount;
    std::string token;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateCardDepositMutation operation() const;
    bool result(const GraphSchema::CreateCardDepositMutation::Data& data) const;
};

// Carries the same four values as a card deposit, but its result() also needs the success flag in
// the answer to be set.
struct CreateApplePayDeposit {
    Decimal amount;
    std::string token;  // what the pay sheet has handed out
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateApplePayDepositMutation operation() const;
    bool result(const GraphSchema::CreateApplePayDepositMutation::Data& data) const;
};

struct CreateBankDeposit {
    Decimal amount;
    // Names an account that the backend knows already, so no token is needed as it is for cards.
    std::string bankAccountId;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::CreateBankDepositMutation operation() const;
    bool result(const GraphSchema::CreateBankDepositMutation::Data& data) const;
};

// What a deposit from an account at a payment provider is made of.
struct ProviderPayment {
    // Kept as a Decimal for as long as possible; only input() turns it into a double.
    Decimal amount;
    std::string nonce;
    std::string providerUserId;
    std::string deviceData;
    Coordinate place;
    std::string geoPacket;

    // Venmo and PayPal have different generated input types with the same fields, so one template
    // serves both. Designated initializers have to follow the order of declaration, so any further
    // Input needs these seven fields in this order or it won't compile.
    template <class Input>
    Input input() const {
        return {.amount = amount.toDouble(),
                .deviceData = deviceData,
                .geoPacket = geoPacket,
                .latitude = place.latitude,
                .longitude = place.longitude,
                .nonce = nonce,
                .providerUserId = providerUserId};
    }
};

// Only wraps the payment; operation() picks the Venmo input for it, and result() treats a missing
// success flag as failure.
struct BraintreeVenmoDeposit {
    ProviderPayment payment;

    GraphSchema::BraintreeVenmoDepositMutation operation() const;
    bool result(const GraphSchema::BraintreeVenmoDepositMutation::Data& data) const;
};

// The PayPal twin of the Venmo deposit: the same payment and the same reading of the flag, with
// another mutation.
struct BraintreePayPalDeposit {
    ProviderPayment payment;

    GraphSchema::BraintreePayPalDepositMutation operation() const;
    bool result(const GraphSchema::BraintreePayPalDepositMutation::Data& data) const;
};

// In whose name the payment provider's client works.
struct BraintreeGenerateClientToken {
    Coordinate place;
    std::string geoPacket;

    GraphSchema::BraintreeGenerateClientTokenMutation operation() const;
    // Empty when the backend gives no token, in which case the provider's client can't be set up.
    std::optional<std::string> result(
        const GraphSchema::BraintreeGenerateClientTokenMutation::Data& data) const;
};

// Asks for the page on which the payment processor itself takes or pays out money.
struct NuveiGetUrlMutation {
    // Both members are optional and start out empty, so Page() stands for no answer and can be
    // compared with ==.
    struct Page {
        std::optional<std::string> id = {};
        std::optional<std::string> url = {};

        bool operator==(const Page&) const = default;
    };

    Decimal amount;
    std::string geoPacket;
    std::string parentUrl;
    // Decides the direction of the money, while paymentMethod decides the way it takes.
    GraphSchema::NuveiTransactionType type;
    GraphSchema::NuveiPaymentMethod paymentMethod;
    std::string appReturnLink;
    std::optional<std::string> upoId;  // a payment option that the processor knows already

    GraphSchema::NuveiGetURLMutation operation() const;
    Page result(const GraphSchema::NuveiGetURLMutation::Data& data) const;
};

// --- Cards ---

struct CreditCardsFiringQuery {
    GraphSchema::GetCreditCardsSubscription subscription() const { return {}; }
    GraphSchema::PreloadGetCreditCardsQuery query() const { return {}; }
    // Written against the data of the preload query, not of the subscription, so both sources
    // share one conversion only if the subscription's data arrives in this type.
    std::vector<CreditDebitCard> map(const GraphSchema::PreloadGetCreditCardsQuery::Data& data) const {
        return models<CreditDebitCard>(data.creditCards());
    }
};

// Gives the new card's id.
struct InsertCreditCard {
    // Supplies expiry, issuer, name, address and last4; the default flag is stored along with
    // them.
    CreditDebitCard card;
    std::string providerToken;  // its number, which only the gateway can read

    GraphSchema::InsertCreditCardMutation operation() const;
    std::optional<std::string> result(const GraphSchema::InsertCreditCardMutation::Data& data) const;
};

struct SetDefaultCreditCard {
    std::string id;

    GraphSchema::SetDefaultCreditCardMutation operation() const { return {id}; }
    bool result(const GraphSchema::SetDefaultCreditCardMutation::Data& data) const {
        // The updated row itself is the proof of success: an answer without a row gives false.
        return data.updateCreditCardsByPk().has_value();
    }
};

struct DeleteCreditCard {
    std::string id;

    GraphSchema::DeleteCreditCardMutation operation() const { return {id}; }
    bool result(const GraphSchema::DeleteCreditCardMutation::Data& data) const {
        // The deleted row comes back in the answer, so a delete that returns none counts as
        // failed.
        return data.deleteCreditCardsByPk().has_value();
    }
};

// --- Bank accounts ---

struct BankAccountsFiringQuery {
    GraphSchema::GetBankAccountsSubscription subscription() const { return {}; }
    GraphSchema::PreloadGetBankAccountsQuery query() const { return {}; }
    // Works like the map() for cards: the query's rows become models in one step.
    std::vector<BankAccount> map(const GraphSchema::PreloadGetBankAccountsQuery::Data& data) const {
        return models<BankAccount>(data.bankAccounts());
    }
};

// Opens the dialogue in which a player links an account.
struct AerosyncToken {
    GraphSchema::AerosyncTokenMutation operation() const { return {}; }
    // Empty when there is no answer, and then there is no token to open the dialogue with.
    std::optional<std::string> result(const GraphSchema::AerosyncTokenMutation::Data& data) const;
};

struct AddBankAerosync {
    std::string userId;  // both from that dialogue
    std::string userPassword;

    // Filled by position. Both values are strings, so swapping them would still compile and send
    // the password as the user id.
    GraphSchema::AddBankAerosyncMutation operation() const { return {userId, userPassword}; }
    // Gives the linked account straight away, or nothing when the backend returns none, so a
    // caller needn't wait for the list to show it.
    std::optional<BankAccount> result(const GraphSchema::AddBankAerosyncMutation::Data& data) const;
};

struct SetDefaultBankAccount {
    std::string id;

    GraphSchema::SetDefaultBankAccountMutation operation() const { return {id}; }
    bool result(const GraphSchema::SetDefaultBankAccountMutation::Data& data) const {
        // As with cards, success means that the updated row came back.
        return data.updateBankAccountsByPk().has_value();
    }
};

struct DeleteAerosyncBankAccount {
    std::string id;

    GraphSchema::DeleteAerosyncBankAccountMutation operation() const { return {id}; }
    bool result(const GraphSchema::DeleteAerosyncBankAccountMutation::Data& data) const {
        // True only when the answer holds the deleted account.
        return data.deleteBankAccountAeropay().has_value();
    }
};

// Makes the payment processor forget a way to pay that it keeps.
struct NuveiDeleteUpo {
    std::string upoId;
    // Sent together with upoId, by position, so the order here has to match the generated
    // mutation.
    GraphSchema::NuveiPaymentMethod type;

    GraphSchema::NuveiDeleteUpoMutation operation() const { return {upoId, type}; }
    bool result(const GraphSchema::NuveiDeleteUpoMutation::Data& data) const {
        // The answer is a list, and at least one entry has to be left after present(). An empty
        // list therefore counts as failure.
        return !present(data.nuveiDeleteUpo()).empty();
    }
};

// --- What has moved ---

struct TransactionsFiringQuery {
    GraphSchema::GetTransactionsSubscription subscription() const { return {}; }
    GraphSchema::PreloadGetTransactionsQuery query() const { return {}; }
    // Every transaction type goes through the same model conversion, so no sorting or filtering
    // takes place here.
    std::vector<CorvaneTransaction> map(const GraphSchema::PreloadGetTransactionsQuery::Data& data) const {
        return models<CorvaneTransaction>(data.transactions());
    }
};

}  // namespace corvane
