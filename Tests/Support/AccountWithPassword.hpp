/*
 * Lets a test choose the computer's password: the account compares guesses with a plain string,
 * and an empty string counts as having none.
 */
#pragma once

#include "Platform/Device/ComputerOwner.hpp"

namespace platform {

struct AccountWithPassword : PersonsAccount {
    explicit AccountWithPassword(std::string password) : password(std::move(password)) {}

    Async<bool> hasPassword() override { co_return !password.empty(); }
    Async<bool> isPassword(SecretText guess) override { co_return guess.reveal() == password; }

    // Whoever owns the computer is asked for it from now on.
    static void signIn(const std::string& password) {
        // The lambda keeps its own copy of the password, as it may run after signIn has returned.
        container().add<PersonsAccount>(Scope::application,
                                        [=] { return std::make_shared<AccountWithPassword>(password); });
        container().add<AuthenticationContext, ComputerOwner>(Scope::shared);
    }

    const std::string password;
};

}  // namespace platform
