#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "Platform/Async/Object.hpp"
#include "Platform/Async/Publisher.hpp"

namespace corvane {

enum class UserEligibility : uint8_t { eligible, insufficientFunds, verificationRequired };

// The player who is signed in.
class UserService : public Object {
 public:
    CurrentValueSubject<CorvaneUser> currentUser;  // CorvaneUser() while there is nobody

    // Whether the player may put this much at stake.
    virtual UserEligibility checkEligibility(const Decimal& amount) = 0;
};

}  // namespace corvane
