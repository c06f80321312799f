#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerViewModel.hpp"

#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Services/Settings.hpp"

namespace corvane {

// Numbers that nobody owns. Their players sign in with a password, so no message has to be sent.
static bool isTestPhoneNumber(const std::string& digits) {
    if (digits.size() != 10) return false;
    const std::string line = digits.substr(3);
    return line >= "5550100" && line <= "5550199";
}

void SDKInitializerViewModel::init() {
    const auto& known = userService->currentUser.value().private_;
    phoneNumber = known ? known->phoneNumber.value_or("") : "";
    shouldLockPhoneNumber = !phoneNumber().empty();
}

void SDKInitializerViewModel::startPhoneLogin(const Action& codeWasSent) {
    if (phoneNumber().empty())
        phoneError = "Please enter a valid phone number and agree to the terms.";
    else
        sendCode(phoneError, codeWasSent);
}

void SDKInitializerViewModel::resendCode() {
    sendCode(codeError, {});
}

void SDKInitializerViewModel::sendCode(Problem& problem, const Action& success) {
    if (isTestPhoneNumber(digits(phoneNumber()))) return success();
    attempt([this] { return auth->startPasswordless(formattedPhoneNumber()); }, problem, success);
}

void SDKInitializerViewModel::verifyCode() {
    if (code().empty()) {
        codeError = "Wrong phone number or verification code.";
        return;
    }
    auto signIn = [this]() -> Async<> {
        const std::string number = digits(phoneNumber());
        if (isTestPhoneNumber(number))
            co_await auth->signInWithEmailPassword(number + "@" + settings().testPlayersDomain, code());
        else
            co_await auth->signInWithPasswordless(formattedPhoneNumber(), code());
    };
    attempt(signIn, codeError, completion);
}

void SDKInitializerViewModel::attempt(std::function<Async<>()> request, Problem& problem,
                                      const Action& success) {
    isLoading = true;
    Task(this, [=, this, &problem]() -> Async<> {
        std::optional<std::string> failure;
        try {
            co_await request();
        } catch (const std::exception& error) {
            failure = error.what();
        }
        isLoading = false;
        if (failure)
            problem = failure;
        else
            success();
    });
}

std::string SDKInitializerViewModel::formattedPhoneNumber() const {
    return "+1" + digits(phoneNumber());
}
std::string SDKInitializerViewModel::maskedPhoneNumber() const {
    return "*" + last4(phoneNumber());
}

}  // namespace corvane
