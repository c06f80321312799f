#pragma once

#include "CorvaneSDK/Core/Models/WithdrawalMethods.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"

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

// A withdrawal to which the player is asked to agree. The same is sent, and told afterwards.
struct WithdrawalOrder {
    Decimal amount;
    WithdrawalMethod method;
    WithdrawalConditions conditions;
    std::string postalAddress = {};  // only of checks

    std::string terms() const;
    std::string successTitle() const;
    std::string successMessage() const;
};

}  // namespace corvane
