#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/URL.hpp"

namespace corvane {

using namespace platform;

// A player's account at a payment provider, as a token that pays once.
struct AccountNonce {
    std::string nonce;
    std::string providerUserId;  // empty when the provider gives none
};

// Talks to the payment providers in the name of one authorization.
class PaymentClient {
 public:
    virtual ~PaymentClient() = default;

    virtual Async<std::string> collectDeviceData() = 0;
    // Both take the player to the provider and back.
    virtual Async<AccountNonce> tokenizeVenmo() = 0;
    virtual Async<AccountNonce> tokenizePayPal(std::string amount) = 0;
};

class PaymentGateway {
 public:
    virtual ~PaymentGateway() = default;

    // Nothing when the gateway refuses the authorization.
    virtual std::shared_ptr<PaymentClient> client(const std::string& authorization) = 0;
    virtual bool isVenmoInstalled() const = 0;
    virtual void setReturnURLScheme(const std::string& scheme) = 0;
    // Whether the address was one of the gateway's own.
    virtual bool handleReturn(const URL& url) = 0;
};

struct PaymentRequest {
    struct Item {
        std::string label;
        Decimal amount;
    };

    std::string merchantIdentifier;
    std::vector<Item> summaryItems;  // the last one is the total
    std::vector<std::string> supportedNetworks;
    std::string countryCode;
    std::string currencyCode;
};

// The system's own payment sheet.
class PaymentSheet {
 public:
    virtual ~PaymentSheet() = default;

    // Gives the payment's data when the player has agreed, nothing when they have closed the sheet. Throws when it
    // can't be shown.
    virtual Async<std::optional<std::string>> authorize(PaymentRequest request) = 0;
    // For that it waits; then it closes.
    virtual void complete(bool paid) = 0;
};

// The provider's dialogue in which a player links a bank account. Each callback gets the provider's message.
class BankLinkWidget {
 public:
    virtual ~BankLinkWidget() = default;

    using Message = std::function<void(std::string message)>;
    struct Callbacks {
        Message onSuccess = {};
        Message onClose = {};
        Message onError = {};
        Message onEvent = {};
        Message onLoad = {};
    };

    virtual void open(const std::string& token, const std::string& environment, Callbacks callbacks) = 0;
};

}  // namespace corvane
