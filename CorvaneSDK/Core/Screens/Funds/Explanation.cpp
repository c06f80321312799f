/*
 * Turns a failure into words for the player: a BiometricError gets a text of its own, anything
 * else keeps its what().
 */
#include "CorvaneSDK/Core/Screens/Funds/Explanation.hpp"

#include "CorvaneSDK/Core/Services/BiometricService.hpp"

namespace corvane {

std::string explanation(const std::exception& error) {
    // Cast as a pointer, another type of error gives null instead of throwing.
    const auto* owner = dynamic_cast<const BiometricError*>(&error);
    if (!owner) return error.what();
    return owner->kind == BiometricError::Kind::passcodeNotSet
               ? "Your account on this computer has no password, so nobody can tell that it is you. Set one "
                 "in the computer's settings, or with the command \"passwd\", and retry"
               : "Your password wasn't confirmed. Please try again.";
}

}  // namespace corvane
