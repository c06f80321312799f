#pragma once

#include "CorvaneSDK/Core/Models/CreditWithdrawal.hpp"
#include "Platform/Async/Async.hpp"

namespace corvane {

// For hosts with a partner at whom cash can become credit.
class ConvertToCreditProvider {
 public:
    virtual ~ConvertToCreditProvider() = default;

    virtual Async<CreditWithdrawal> withdrawMethod(Decimal amount) = 0;
};

}  // namespace corvane
