/*
 * Words the errors about a player's account and checks that account before money moves. Each check
 * returns quietly or throws a UserStateError with the reason.
 */
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

namespace corvane {

const char* UserStateError::what() const noexcept {
    switch (kind) {
        case Kind::notInitialized:
            return "Please sign in first.";
        case Kind::unverified:
            return "Please verify your identity first.";
        case Kind::notAllowed:
            return "Your account can't be used to play.";
        case Kind::insufficientFunds:
            return "Insufficient funds.";
        case Kind::selfExcluded:
            return "Your self-exclusion is still in force.";
    }
}

NotKnownYet::NotKnownYet(std::exception_ptr lost)
    : APIError("We don't know yet whether this went through. We'll tell you as soon as we do.",
               std::move(lost)) {}

void requireOpenAccount(const CorvaneUser& player) {
    using enum VerificationStatus;
    // What the host tells of its player before the sign-in has no id.
    if (player.id.empty() || !player.private_) throw UserStateError(UserStateError::Kind::notInitialized);
    const auto status = player.private_->accountStatus;
    // Other statuses pass, also those that aren't verified yet.
    if (status == closed || status == closedPending || status == blocked || status == suspended)
        throw UserStateError(UserStateError::Kind::notAllowed);
}

void requireVerifiedAccount(const CorvaneUser& player) {
    // Has to come first: it makes sure that private_ can be read below, and a blocked account is
    // told that it isn't allowed to play, not that it should verify itself.
    requireOpenAccount(player);
    if (player.private_->accountStatus != VerificationStatus::verified)
        throw UserStateError(UserStateError::Kind::unverified);
}

}  // namespace corvane
