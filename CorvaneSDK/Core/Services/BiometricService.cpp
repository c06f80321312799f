/*
 * Has the owner of the device confirm who they are, and turns what the system reports into a
 * BiometricError. There are two ways in: a request for biometrics that puts its question once per
 * installation, and authenticate, which asks anew and accepts the passcode too. Both return
 * normally on success and throw otherwise, and both return at once when the player's overrides
 * switch biometrics off. They share the context that context() keeps for a short while.
 */
#include "CorvaneSDK/Core/Services/BiometricService.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

namespace {

constexpr auto category = "CorvaneBiometric";
constexpr auto requestedBiometrics = "requestedBiometrics";
constexpr auto reason = "Used to improve security";
constexpr double cacheBioSeconds = 10;

// notInteractive has no kind of its own and ends as unknown. When it comes from the question
// itself, confirm() catches it earlier and tries again, so there it doesn't get this far.
BiometricError biometricError(LocalAuthenticationError::Code code) {
    using Code = LocalAuthenticationError::Code;
    using Kind = BiometricError::Kind;
    switch (code) {
        case Code::authenticationFailed:
            return BiometricError(Kind::authenticationFailed);
        case Code::userCancel:
            return BiometricError(Kind::userCancel);
        case Code::userFallback:
            return BiometricError(Kind::userFallback);
        case Code::biometryNotAvailable:
            return BiometricError(Kind::biometryNotAvailable);
        case Code::biometryNotEnrolled:
            return BiometricError(Kind::biometryNotEnrolled);
        case Code::biometryLockout:
            return BiometricError(Kind::biometryLockout);
        case Code::appCancel:
            return BiometricError(Kind::appCancel);
        case Code::systemCancel:
            return BiometricError(Kind::systemCancel);
        case Code::passcodeNotSet:
            return BiometricError(Kind::passcodeNotSet);
        case Code::notInteractive:
            break;
    }
    return BiometricError(Kind::unknown);
}

}  // namespace

// The texts are literals, so the pointer stays valid after the error is gone. The last one also
// serves any kind without a text of its own.
const char* BiometricError::what() const noexcept {
    switch (kind) {
        case Kind::authenticationFailed:
            return "There was a problem verifying your identity.";
        case Kind::userCancel:
            return "You pressed cancel.";
        case Kind::userFallback:
            return "You pressed password.";
        case Kind::biometryNotAvailable:
            return "Face ID/Touch ID is not available.";
        case Kind::biometryNotEnrolled:
            return "Face ID/Touch ID is not set up.";
        case Kind::biometryLockout:
            return "Face ID/Touch ID is locked.";
        case Kind::appCancel:
        case Kind::systemCancel:
            return "Face ID/Touch ID cancelled";
        case Kind::passcodeNotSet:
            return "No device passcode set";
        case Kind::unknown:
            break;
    }
    return "Face ID/Touch ID may not be configured";
}

// The age counts from when the context was made, not from its last use: one made at 100 still
// serves at 109 and is replaced at 110. The old one is released before the next is resolved.
// Should that fail, lastContext stays empty and the next call tries again.
std::shared_ptr<AuthenticationContext> AppleBiometricService::context() {
    if (!lastContext || mainQueue().now() - lastBioTime >= cacheBioSeconds) {
        lastBioTime = mainQueue().now();
        lastContext.reset();
        lastContext = container().resolve<AuthenticationContext>();
    }
    return lastContext;
}

BiometricType AppleBiometricService::biometricType() {
    switch (context()->biometryType()) {
        case BiometryType::none:
            return BiometricType::none;
        case BiometryType::touchID:
            return BiometricType::touchID;
        case BiometryType::faceID:
            return BiometricType::faceID;
        case BiometryType::opticID:
            return BiometricType::opticID;
    }
    return BiometricType::unknown;
}

// Read afresh at each call, so it follows whichever user currentUser holds at the time.
bool AppleBiometricService::isSwitchedOff() const {
    return user->currentUser.value().testingOverrides.disableBiometrics;
}

// Logs the system's error and returns ours instead of throwing it, so that the throw stays visible
// at the caller.
BiometricError AppleBiometricService::refusal(const std::string& action,
                                              const LocalAuthenticationError& error) {
    log->error(action + " Error: " + error.what(), category);
    return biometricError(error.code);
}

// The system can also answer no without an error. This makes such an answer a failure like the
// others, after logging it.
void AppleBiometricService::check(const std::string& success, bool confirmed) {
    log->debug(success + (confirmed ? "true" : "false"), category);
    if (!confirmed) throw BiometricError(BiometricError::Kind::authenticationFailed);
}

Async<> AppleBiometricService::requestBiometricPermissionIfNeeded() {
    if (isSwitchedOff()) co_return;
    constexpr auto policy = AuthenticationPolicy::biometrics;
    // This copy keeps the context alive during the question, even if context() replaces its own
    // meanwhile.
    auto context = this->context();
    const auto impossible = context->cannotEvaluate(policy);
    // Read before the next line overwrites it. The mark is set ahead of the question, so a
    // question that was declined or broken off isn't put again.
    const bool requestedBefore = userDefaults().boolean(requestedBiometrics);
    userDefaults().set(requestedBiometrics, true);
    // This comes before the look at the mark, so callers hear on each call that biometrics can't
    // be used, not just on the first.
    if (impossible) throw refusal("Request Biometric Policy", *impossible);
    if (requestedBefore) co_return log->debug("Request Biometric Already Complete", category);

    bool confirmed = false;
    try {
        confirmed = co_await context->evaluate(policy, reason);
    } catch (const LocalAuthenticationError& error) {
        throw refusal("Request Biometric", error);
    }
    check("Request Biometric Success ", confirmed);
}

Async<> AppleBiometricService::authenticate() {
    if (isSwitchedOff()) co_return;
    // Taken before the question and checked after it, since the answer may come much later and
    // must still belong to the same visit.
    const PlayersVisit visit;
    // The closure holds a strong reference, so the service can't go away while the closure still
    // needs it.
    co_await biometricActor.run([self = weakly(this).lock()] { return self->confirm(); });
    visit.requireStillHere();
}

// Here the device's passcode counts as well.
Async<> AppleBiometricService::confirm() {
    constexpr auto policy = AuthenticationPolicy::ownerAuthentication;
    constexpr double untilNextTry = 1;
    // Only notInteractive leads to another round, and the number of rounds has no limit. A policy
    // that can't be evaluated, any other error and a plain no all end it by throwing. Each round
    // asks context() again, so a long wait gets a fresh context.
    do {
        auto context = this->context();
        if (auto error = context->cannotEvaluate(policy))
            throw refusal("Authenticate Biometric Policy", *error);
        try {
            const bool confirmed = co_await context->evaluate(policy, reason);
            co_return check("Authenticate Biometric Success", confirmed);
        } catch (const LocalAuthenticationError& error) {
            // The app is out of sight; its owner comes back to the question.
            if (error.code != LocalAuthenticationError::Code::notInteractive)
                throw refusal("Authenticate Biometric", error);
        }
    } while (co_await sleepFor(untilNextTry));
    // Reached only when the pause was cut short, which counts as the app giving up the question.
    throw BiometricError(BiometricError::Kind::appCancel);
}

}  // namespace corvane
