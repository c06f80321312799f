#include "CorvaneSDK/Core/Screens/Funds/Explanation.hpp"

#include "CorvaneSDK/Core/Services/BiometricService.hpp"

namespace corvane {

std::string explanation(const std::exception& error) {
    const auto* owner = dynamic_cast<const BiometricError*>(&error);
    if (!owner) return error.what();
    return owner->kind == BiometricError::Kind::passcodeNotSet
               ? "Please enable either FaceID, TouchID, or device Passcode in Settings and retry"
               : "Biometrics failed please try again";
}

}  // namespace corvane
