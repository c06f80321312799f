#pragma once

#include "CorvaneSDK/Core/Services/Withdrawals.hpp"

namespace corvane {

// A withdrawal to which the player is asked to agree. The same is sent, and told afterwards.
struct WithdrawalOrder {
    Decimal amount;
    WithdrawalMethod method;
    WithdrawalConditions conditions;
    std::string destination = {};  // a check's address, or which account the player has typed

    std::string terms() const;
    std::string successTitle() const;
    std::string successMessage() const;
};

}  // namespace corvane
