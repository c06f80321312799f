/*
 * Runs the sign-ins by phone, e-mail, web page and Apple account, along with sending the phone
 * code, signing up and resetting a password. Each method builds its fields and sends them through
 * client or webLogin. What comes back as Credentials goes on to complete, which ends each of the
 * sign-ins. They share the counter signIns: a sign-in raises it when it starts and hands its own
 * number to complete, so that answers arriving out of order can be told apart.
 */
#include "CorvaneSDK/Authentication/BaseAuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

namespace {

// Given to the log for the web and Apple sign-ins; the phone and e-mail ones leave logged to its
// default category.
constexpr auto category = "CorvaneAuth";
// With offline_access the identity service is asked for a refresh token as well. Without it
// Credentials::refreshToken would have nothing to hold, and tokens() would pass on an empty
// string.
constexpr auto scope = "openid profile email offline_access";
constexpr auto connection = "SDK-Test-Users";  // where e-mail addresses and passwords are known

}  // namespace

// Adds the two fields that the phone, e-mail and Apple grants have in common. The web login
// doesn't come through here: it puts scope and audience into the address of the page, and WebLogin
// then asks the client for the tokens directly.
Async<Credentials> BaseAuthenticationService::requestTokens(std::string grantType,
                                                            IdentityClient::Fields fields) {
    fields.emplace_back("audience", options.authInfo.audience);
    fields.emplace_back("scope", scope);
    return client.requestTokens(std::move(grantType), std::move(fields));
}

// Awaits the request inside the try, so that its failure is caught here, and throws the same error
// on for the caller to show. Only an AuthenticationError is logged; other exceptions pass through
// untouched. The strings are taken by value because they must last while the coroutine is
// suspended.
template <class T>
Async<T> BaseAuthenticationService::logged(std::string failure, Async<T> request, std::string category) {
    try {
        co_return co_await request;
    } catch (const AuthenticationError& error) {
        if (!error.isCancel()) log->error(failure + error.printed(), category);
        throw;
    }
}

// --- By phone ---

Async<> BaseAuthenticationService::startPasswordless(std::string phoneNumber) {
    IdentityClient::Fields fields{{"connection", "sms"}, {"phone_number", phoneNumber}, {"send", "code"}};
    const JSON answer = co_await logged("Start Passwordless  Failed with ",
                                        client.post("/passwordless/start", std::move(fields)));
    // A reply can be readable and still be no object, a bare string for instance. That counts as a
    // failure too, so the player isn't left waiting for a code.
    if (answer.kind() != JSON::Kind::object) throw AuthenticationError::unreadable("no code is on its way");
    log->info("Start Passwordless Successful: ()");
}

Async<Tokens> BaseAuthenticationService::signInWithPasswordless(std::string phoneNumber, std::string code) {
    // The realm has to match the connection that startPasswordless used, "sms", and the phone
    // number that received the code serves as the user name.
    IdentityClient::Fields fields{{"username", phoneNumber},
                                  {"otp", code},
                                  {"realm", "sms"},
                                  {"client_version", options.authInfo.clientVersion}};
    auto request = requestTokens("http://auth0.com/oauth/grant-type/passwordless/otp", std::move(fields));
    // Taken before the first co_await, so the number tells the order in which sign-ins began, not
    // that in which they were answered. If this one gets 4 and another begins while it waits,
    // signIns is 5 by the time complete receives the 4.
    const int signIn = ++signIns;
    auto credentials = co_await logged("Signin Passwordless Failed with ", std::move(request));
    log->info("Signin Passwordless Success");
    co_return co_await complete(signIn, std::move(credentials));
}

// --- By e-mail ---

Async<Tokens> BaseAuthenticationService::signInWithEmailPassword(std::string email, std::string password) {
    IdentityClient::Fields fields{{"username", email}, {"password", password}, {"realm", connection}};
    auto request = requestTokens("http://auth0.com/oauth/grant-type/password-realm", std::move(fields));
    const int signIn = ++signIns;
    auto credentials = co_await logged("Sign Up with Email Failed with ", std::move(request));
    // printed() gives the token type and the expiry only, which keeps the tokens themselves out of
    // the log.
    log->info("Sign Up with Email Successful with Credentials: " + credentials.printed());
    co_return co_await complete(signIn, std::move(credentials));
}

// Takes two requests: the first creates the account, and its reply is not used; the second signs
// in with the same address and password to get the tokens.
Async<Tokens> BaseAuthenticationService::signUpWithEmailPassword(std::string email, std::string password) {
    IdentityClient::Fields fields{{"email", email}, {"password", password}, {"connection", connection}};
    const int signUp = ++signIns;
    co_await logged("SignUp New User Failed with ", client.post("/dbconnections/signup", std::move(fields)));
    log->info("SignUp New User Successful");
    // Stops when another sign-in began while the account was being created: with 3 taken here and
    // 4 by the other, 3 != 4. The account exists by then all the same. The check has to come
    // before signInWithEmailPassword, which raises signIns itself.
    if (signUp != signIns) throw AuthenticationError::cancelled();
    co_return co_await signInWithEmailPassword(email, password);
}

// Takes no number from signIns, since no credentials come of it and a sign-in under way should go
// on undisturbed.
Async<> BaseAuthenticationService::resetPassword(std::string email) {
    IdentityClient::Fields fields{{"email", email}, {"connection", connection}};
    co_await logged("Reset Password Failed with ",
                    client.post("/dbconnections/change_password", std::move(fields)));
    log->info("Reset Password Succesful");
}

// --- By someone else's account ---

Async<Tokens> BaseAuthenticationService::signInWithGoogle() {
    URL::Query parameters{{"connection", "google-oauth2"},
                          {"scope", scope},
                          {"client_version", options.authInfo.clientVersion}};
    if (options.authInfo.audience) parameters.emplace_back("audience", *options.authInfo.audience);
    // Lets the login page start with the address used before, if one is stored.
    if (auto email = userDefaults().string("previousEmail")) parameters.emplace_back("login_hint", *email);
    const int signIn = ++signIns;
    auto credentials = co_await logged("Web auth failure: ", webLogin.start(std::move(parameters)), category);
    co_return co_await complete(signIn, std::move(credentials));
}

// Unlike the other sign-ins, this one reports a missing code or a failed exchange as an APIError.
// The AuthenticationError behind a failed exchange travels along inside it.
Async<AppleSignIn> BaseAuthenticationService::signInWithApple(AppleAuthorization authorization) {
    // Checked before signIns is raised, so an authorization without a code doesn't outdate another
    // sign-in that is still waiting.
    if (!authorization.authorizationCode) {
        log->error("Apple auth failure", category);
        throw APIError("Failed to get new credentials");
    }
    const auto& name = authorization.fullName;
    JSON profile =
        JSON::object({{"name", JSON::object({{"firstName", name.firstName}, {"lastName", name.lastName}})}});
    // The profile goes out as JSON text, and only when at least one of the names is there. Apple
    // gives the name just the first time a player authorizes an app, so later sign-ins usually
    // have none to send.
    IdentityClient::Fields fields{
        {"subject_token", *authorization.authorizationCode},
        {"subject_token_type", "http://auth0.com/oauth/token-type/apple-authz-code"},
        {"user_profile", name.firstName || name.lastName ? std::optional(profile.toString()) : std::nullopt},
        {"client_version", options.authInfo.clientVersion}};
    const int signIn = ++signIns;
    // Declared outside the try so that complete can run after it. An error from complete is thus
    // not reported as a failed token exchange.
    std::optional<Credentials> credentials;
    try {
        credentials =
            co_await requestTokens("urn:ietf:params:oauth:grant-type:token-exchange", std::move(fields));
    } catch (const AuthenticationError& error) {
        const std::string failure = "Apple token exchange failed: " + error.printed();
        log->error(failure, category);
        throw APIError(failure, std::current_exception());
    }
    log->info("Apple login success: " + credentials->printed(), category);
    co_return AppleSignIn{co_await complete(signIn, std::move(*credentials)), name};
}

}  // namespace corvane
