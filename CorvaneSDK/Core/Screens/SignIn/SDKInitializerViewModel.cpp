/*
 * Carries a phone sign-in from the typed number to the verified code. Each screen has its own
 * submission, and the exceptions thrown inside them carry the words meant for that screen's
 * player. The two steps needn't know about test numbers, because sendCode() and signIn() decide
 * between them and real ones.
 */
#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerViewModel.hpp"

#include <stdexcept>

#include "CorvaneSDK/Authentication/IdentityClient.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

static constexpr auto wrongCode = "Wrong phone number or verification code.";

// Numbers that nobody owns. Their players sign in with a password, so no message has to be sent.
static bool isTestPhoneNumber(const std::string& digits) {
    if (digits.size() != 10) return false;
    // Both sides of the comparison have seven digits, so the order of the texts is that of the
    // numbers. The area code doesn't matter: 2125550123 leaves 5550123, which is in range.
    const std::string line = digits.substr(3);
    return line >= "5550100" && line <= "5550199";
}

void SDKInitializerViewModel::init() {
    // Both the private data and the number in it may be absent; the field then starts empty and
    // unlocked.
    const auto& known = userService->currentUser.value().private_;
    phoneNumber = known ? known->phoneNumber.value_or("") : "";
    shouldLockPhoneNumber = !phoneNumber().empty();
}

void SDKInitializerViewModel::startPhoneLogin(const Action& codeWasSent) {
    numberEntry.start([=, this]() -> Async<> {
        if (phoneNumber().empty())
            throw std::invalid_argument("Please enter a valid phone number and agree to the terms.");
        // Compared in normalized form, so a mere change of notation during the wait doesn't count
        // as another number.
        const std::string asked = formattedPhoneNumber();
        co_await sendCode();
        if (formattedPhoneNumber() != asked) co_return;  // they are still mending it
        code = "";                                       // that of another number
        codeWasSent();
    });
}

void SDKInitializerViewModel::resendCode() {
    codeEntry.start([this]() -> Async<> {
        codeWasResent = false;
        co_await sendCode();
        codeWasResent = !co_await taskCancelled();  // whoever has left asks anew
    });
}

void SDKInitializerViewModel::leaveCodeEntry() {
    codeEntry.abandon();
    codeWasResent = false;
}

// The completion runs only if signIn() returns normally; an exception ends the submission before
// it.
void SDKInitializerViewModel::verifyCode() {
    codeEntry.start([this]() -> Async<> {
        if (code().empty()) throw std::invalid_argument(wrongCode);
        co_await signIn();
        completion();
    });
}

Async<> SDKInitializerViewModel::sendCode() {
    if (!isTestPhoneNumber(digits(phoneNumber()))) co_await auth->startPasswordless(formattedPhoneNumber());
}

Async<> SDKInitializerViewModel::signIn() {
    const std::string number = digits(phoneNumber());
    if (!isTestPhoneNumber(number)) {
        co_await auth->signInWithPasswordless(formattedPhoneNumber(), code());
        co_return;
    }
    // The code field doubles as the password here. Only a rejected login is reworded; other errors
    // pass through as they are.
    try {
        co_await auth->signInWithEmailPassword(number + "@" + settings().testPlayersDomain, code());
    } catch (const AuthenticationError& error) {
        // The identity service speaks of an address and a password, which nobody has been asked for.
        if (error.code == "invalid_grant") throw std::invalid_argument(wrongCode);
        throw;
    }
}

std::string SDKInitializerViewModel::formattedPhoneNumber() const {
    return "+" + digitsWithUsaPrefix(phoneNumber());
}
std::string SDKInitializerViewModel::maskedPhoneNumber() const {
    return "*" + last4(phoneNumber());
}

}  // namespace corvane
