#pragma once

#include <cstdint>

#include "CorvaneSDK/Core/Models/APIError.hpp"

namespace corvane {

struct CorvaneUser;

// Why a player may not play, pay in or take out. Its text is for people.
class UserStateError : public std::exception {
 public:
    enum class Kind : uint8_t { notInitialized, unverified, notAllowed, insufficientFunds, selfExcluded };

    explicit UserStateError(Kind kind) : kind(kind) {}

    const char* what() const noexcept override;

    const Kind kind;
};

// The answer to something that moves money was lost: it may have happened or not. Never try again by yourself.
class NotKnownYet : public APIError {
 public:
    explicit NotKnownYet(std::exception_ptr lost);
};

// Whoever had to agree hasn't, or the player has thought better of it. That is no failure.
struct PaymentCancelled : APIError {
    PaymentCancelled() : APIError("The payment was cancelled.") {}
};

// Both throw a UserStateError. Whoever isn't signed in has no account.
void requireOpenAccount(const CorvaneUser& player);
void requireVerifiedAccount(const CorvaneUser& player);

}  // namespace corvane
