#pragma once

#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

namespace corvane {

// What a player pays for what arrives in the wallet.
struct DepositPrice {
    Decimal amount;
    Decimal feeRate = 0;  // 0.03 is 3%
    Decimal feeFixed = 0;

    Decimal fees() const { return amount * feeRate + feeFixed; }
    Decimal total() const { return amount + fees(); }

    bool operator==(const DepositPrice&) const = default;
};

// As the makers of the product have set it. Without a method there is no fee yet.
DepositPrice depositPrice(const ConfigurationService& config, const Decimal& amount,
                          const std::optional<DepositMethod>& method);

std::string percent(const Decimal& rate);  // "3.51%", written like the dollars beside it

// Money for the wallet, as the player has seen and confirmed it. Goes out through the MoneyService. What the processor
// takes on its own page is a HostedPayment instead.
struct Deposit {
    class OpenPaySheet;  // waits for the end of this deposit

    DepositPrice price;
    DepositMethod method;

    // What those have handed out who had to agree.
    std::optional<BraintreeService::Consent> consent = {};
    std::shared_ptr<OpenPaySheet> paySheet = {};

    MoneyTerms terms() const { return {.context = LocationCheckContext::deposit}; }
    void check() const;
    Async<> authorize();
    bool takesTime() const { return method.kind == DepositMethod::Kind::bankAccount; }
    MoneyTrace trace() const;
    Async<> send(MoneySender sender) const;

    static void requireDepositWithinLimits(const Decimal& amount);

 private:
    Async<bool> isMade(const MoneySender& sender) const;
    Async<bool> isMadeBySheet(MoneySender sender) const;
};

// What the system's pay sheet tells: each cost on a line of its own, rounded up to whole cents, and the total.
PaymentRequest paySheetRequest(const ConfigurationService& config, const DepositPrice& price,
                               const std::string& merchantID);

}  // namespace corvane
