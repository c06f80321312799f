#pragma once

#include "CorvaneSDK/Core/Models/CreditWithdrawal.hpp"
#include "CorvaneSDK/Core/Models/WithdrawalMethods.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

// Money that leaves the wallet, as the player has seen and confirmed it. Goes out through the MoneyService. What is paid
// out on the processor's own page is a HostedPayment instead.
namespace corvane {

// What a way to be paid out costs, and how long it takes.
struct WithdrawalConditions {
    WithdrawalType type;
    Decimal fee = {};
    std::string delay = {};  // in business days, such as "3-5"; only of those that aren't instant

    static WithdrawalConditions of(const ConfigurationService& config, WithdrawalType type);

    bool isInstant() const { return type != WithdrawalType::ach && type != WithdrawalType::check; }
    std::string summary() const;

    bool operator==(const WithdrawalConditions&) const = default;
};

struct Withdrawal {
    Decimal amount;
    WithdrawalMethod method;
    WithdrawalConditions conditions;

    MoneyTerms terms() const { return {.context = LocationCheckContext::withdraw, .costs = amount}; }
    void check() const;
    Async<> authorize() const;
    bool takesTime() const { return !conditions.isInstant(); }
    MoneyTrace trace() const;
    Async<> send(MoneySender sender) const;
};

// For credit with a host's partner. The offer is the one for this amount.
struct CreditConversion {
    Decimal amount;
    CreditWithdrawal offer;

    MoneyTerms terms() const { return {.context = LocationCheckContext::withdraw, .costs = amount}; }
    Async<> authorize() const;
    MoneyTrace trace() const;
    Async<CreditConversionReceipt> send(MoneySender sender) const;
};

}  // namespace corvane
