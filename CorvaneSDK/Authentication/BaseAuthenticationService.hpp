#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Authentication/CredentialsStore.hpp"
#include "CorvaneSDK/Authentication/WebLogin.hpp"
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/SharedTaskActor.hpp"

namespace corvane {

class BaseAuthenticationService : public AuthenticationService {
 public:
    struct Options {
        double minTTL = 0;  // seconds that a token set must still be good for
        std::string tokenStoreKey = "credentials";
        AuthProviderInfo authInfo = AuthProviderInfo::fromSettings();
        std::string redirectUrl;        // where login pages lead back to
        bool clearCredentials = false;  // forget the last session

        static Options fromSettings();
    };

    explicit BaseAuthenticationService(Options options = Options::fromSettings());
    void init();

    Async<Tokens> signInWithGoogle() override;
    Async<AppleSignIn> signInWithApple(AppleAuthorization authorization) override;
    Async<Tokens> signInWithEmailPassword(std::string email, std::string password) override;
    Async<Tokens> signUpWithEmailPassword(std::string email, std::string password) override;
    Async<> startPasswordless(std::string phoneNumber) override;
    Async<Tokens> signInWithPasswordless(std::string phoneNumber, std::string code) override;
    Async<> resetPassword(std::string email) override;
    bool resumeWebLogin(const URL& url) override { return webLogin.resume(url); }

    Async<> signOut(bool revokeTokens = true) override;
    Async<Tokens> refreshTokensIfNeeded() override;
    void tokensWereRefused(const Tokens& tokens) override { credentialsManager.refuse(tokens.idToken); }

    // Forgets the last session without telling the identity service.
    void clearKeychain();

 private:
    // --- The session ---
    void goOn();
    void restoreSession();
    Async<Tokens> renewTokens();
    Tokens begin(const Credentials& credentials);
    bool namesPlayer(const std::string& idToken) const;  // the one who is signed in
    void saveCredentials(const Credentials& credentials);
    void decodeJWT(const std::string& idToken);
    Async<> revokeSession();
    void clearLoginState();
    void forgetPlayer();

    // --- Sign-in ---
    // What every request for a player's first tokens says besides.
    Async<Credentials> requestTokens(std::string grantType, IdentityClient::Fields fields);
    // The answer to a sign-in counts only if that still goes on: its task wasn't cancelled, no other one has begun, and
    // nobody has signed out. It must name a player, or they would be signed in as nobody.
    Async<Tokens> complete(int signIn, Credentials credentials);
    // Passes the result on, or logs the failure and throws it.
    template <class T>
    Async<T> logged(std::string failure, Async<T> request, std::string category = defaultCategory);

    const Options options;
    Injected<KeychainService> keychain;
    Injected<LoggingService> log;
    const IdentityClient client;
    CredentialsStore credentialsManager;
    WebLogin webLogin;
    SharedTaskActor<Tokens> refreshTokenActor;
    AnyCancellable secretsAreRead;
    int signIns = 0;  // that have begun, or were ended by a sign-out
};

}  // namespace corvane
