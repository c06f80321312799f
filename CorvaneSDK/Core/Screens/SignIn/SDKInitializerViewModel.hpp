#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Closure.hpp"

namespace corvane {

// A sign-in by phone on its way through its two screens: first the number, then the code that was sent there.
class SDKInitializerViewModel : public ObservableObject {
 public:
    explicit SDKInitializerViewModel(Action completion) : completion(std::move(completion)) {}
    void init();

    Published<std::string> phoneNumber{this};  // as it was typed
    Published<std::string> code{this};
    Submission numberEntry{this}, codeEntry{this};
    Published<std::optional<std::string>>& phoneError = numberEntry.errorMessage;
    Published<std::optional<std::string>>& codeError = codeEntry.errorMessage;
    bool isLoading() const { return numberEntry.isLoading() || codeEntry.isLoading(); }
    Published<bool> codeWasResent{this, false};
    Published<bool> shouldLockPhoneNumber{this, false};  // the product knows it already

    void startPhoneLogin(const Action& codeWasSent);
    void resendCode();
    void verifyCode();  // runs the completion when the player is signed in
    void leaveCodeEntry();

    std::string formattedPhoneNumber() const;  // "+15551234567"
    std::string maskedPhoneNumber() const;     // "*4567"

 private:
    Async<> sendCode();
    Async<> signIn();

    Injected<AuthenticationService> auth;
    Injected<UserService> userService;
    const Action completion;
};

}  // namespace corvane
