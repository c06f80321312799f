#pragma once

#include "Platform/Device/LocalAuthentication.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/SecretText.hpp"

namespace platform {

// The account under which the person is signed in to this computer.
class PersonsAccount {
 public:
    virtual ~PersonsAccount() = default;

    virtual Async<bool> hasPassword() = 0;
    // Throws when nobody can tell.
    virtual Async<bool> isPassword(SecretText guess) = 0;
};

// Asks the computer's own rules, which tell everybody about themselves. Needs no rights.
class SignedInAccount : public PersonsAccount {
 public:
    Async<bool> hasPassword() override;
    Async<bool> isPassword(SecretText guess) override;
};

// A window of the program's own, for desktops that don't ask for passwords themselves.
class PasswordQuestion {
 public:
    virtual ~PasswordQuestion() = default;

    // Nothing when the person would rather not say. Throws LocalAuthenticationError while there is no place to ask.
    virtual Async<std::optional<SecretText>> ask(std::string reason, bool lastWasWrong) = 0;
};

// Who sits at a computer is its owner if they know the password of the account. The desktop asks for it, and tells the
// program only that it was right, if the program's information names an action of its own for it, which is installed:
//
//     "DesktopConfirmation"  "name"
class ComputerOwner : public AuthenticationContext {
 public:
    BiometryType biometryType() const override { return BiometryType::none; }
    std::optional<LocalAuthenticationError> cannotEvaluate(AuthenticationPolicy policy) const override;
    Async<bool> evaluate(AuthenticationPolicy policy, std::string reason) override;

 private:
    Async<bool> askHere(std::string reason);

    Injected<PersonsAccount> account;
    bool isConfirmed = false;
};

}  // namespace platform
