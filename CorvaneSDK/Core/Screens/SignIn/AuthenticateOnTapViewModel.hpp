/*
 * Folds two published values, whether a session exists and who the current player is, into one
 * three-way state for observers. Until init() has subscribed, the state stays at signingIn.
 */
#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class AuthenticateOnTapViewModel : public ObservableObject {
 public:
    enum class AuthState { signedOut, signingIn, signedIn };

    Published<AuthState> authState{this, AuthState::signingIn};

    void init() {
        combineLatest(auth->isSignedIn.publisher(), user->currentUser.publisher())
            .sink([this](const auto& now) {
                const auto& [isSignedIn, player] = now;
                // The session is checked first, so signed out wins even over a player with an id.
                authState = !isSignedIn         ? AuthState::signedOut
                            : player.id.empty() ? AuthState::signingIn
                                                : AuthState::signedIn;
            })
            .store(cancellables);
    }

 private:
    Injected<AuthenticationService> auth;
    Injected<UserService> user;
};

}  // namespace corvane
