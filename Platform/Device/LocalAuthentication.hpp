#pragma once

#include <optional>
#include <stdexcept>
#include <string>

#include "Platform/Async/Async.hpp"

namespace platform {

enum class BiometryType { none, touchID, faceID, opticID };

enum class AuthenticationPolicy {
    biometrics,           // the sensor only
    ownerAuthentication,  // the sensor, or the device's passcode
};

struct LocalAuthenticationError : std::runtime_error {
    enum class Code {
        authenticationFailed = -1,
        userCancel = -2,
        userFallback = -3,
        systemCancel = -4,
        passcodeNotSet = -5,
        biometryNotAvailable = -6,
        biometryNotEnrolled = -7,
        biometryLockout = -8,
        appCancel = -9,
        notInteractive = -1004,  // nothing can be shown now; worth another try
    };

    LocalAuthenticationError(Code code, const std::string& text) : std::runtime_error(text), code(code) {}

    Code code;
};

// Asks the device's owner to confirm who they are. Confirmations that follow each other closely share a
// context; who let go of the last one gets a new one from the container.
class AuthenticationContext {
 public:
    virtual ~AuthenticationContext() = default;

    virtual BiometryType biometryType() const = 0;
    virtual std::optional<LocalAuthenticationError> cannotEvaluate(AuthenticationPolicy policy) const = 0;
    // Throws LocalAuthenticationError.
    virtual Async<bool> evaluate(AuthenticationPolicy policy, std::string reason) = 0;
};

}  // namespace platform
