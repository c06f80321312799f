#pragma once

#include <exception>
#include <memory>

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/SharedTaskActor.hpp"
#include "Platform/Device/LocalAuthentication.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

enum class BiometricType { none, touchID, faceID, opticID, unknown };

// Why the device's owner wasn't confirmed. Its text is for people.
class BiometricError : public std::exception {
 public:
    enum class Kind {
        authenticationFailed,
        userCancel,
        userFallback,
        biometryNotAvailable,
        biometryNotEnrolled,
        biometryLockout,
        appCancel,
        systemCancel,
        passcodeNotSet,
        unknown,
    };

    explicit BiometricError(Kind kind) : kind(kind) {}

    const char* what() const noexcept override;
    bool operator==(const BiometricError& other) const { return kind == other.kind; }

    Kind kind;
};

// Has the device's owner confirm what moves money:
//
//     co_await biometrics->authenticate();   // throws BiometricError unless it really was the owner
class BiometricService : public Object {
 public:
    virtual BiometricType biometricType() = 0;
    // Those who ask while a confirmation is on show share it. Throws Abandoned when the player has left meanwhile.
    virtual Async<> authenticate() = 0;
    // Brings up the system's own question, whether biometrics may be used, once for an installation.
    virtual Async<> requestBiometricPermissionIfNeeded() = 0;
};

class AppleBiometricService : public BiometricService {
 public:
    BiometricType biometricType() override;
    Async<> authenticate() override;
    Async<> requestBiometricPermissionIfNeeded() override;

 private:
    std::shared_ptr<AuthenticationContext> context();
    bool isSwitchedOff() const;
    Async<> confirm();
    void check(const std::string& success, bool confirmed);
    BiometricError refusal(const std::string& action, const LocalAuthenticationError& error);

    LazyInjected<UserService> user;
    Injected<LoggingService> log;
    SharedTaskActor<> biometricActor;
    // Confirmations that follow each other closely need one answer only.
    std::shared_ptr<AuthenticationContext> lastContext;
    double lastBioTime = 0;  // by the clock that only goes forward
};

// Confirms everything. For previews.
class SimulatorBiometricService : public BiometricService {
 public:
    BiometricType type = BiometricType::none;

    BiometricType biometricType() override { return type; }
    Async<> authenticate() override { co_return; }
    Async<> requestBiometricPermissionIfNeeded() override { co_return; }
};

}  // namespace corvane
