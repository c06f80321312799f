/*
 * Signs a player in through the system browser, with a one-time code that is exchanged for tokens.
 * start opens the page and suspends; resume, given the address that leads back, wakes it, and
 * start then trades the code for Credentials. Both work on open, which holds at most one waiting
 * login.
 */
#include "CorvaneSDK/Authentication/WebLogin.hpp"

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Cryptography.hpp"

namespace corvane {

namespace {

// Nobody hears of a browser window that was closed.
constexpr double patience = 600;

std::string secret() {
    return base64URLEncoded(randomBytes(32));
}

}  // namespace

Async<Credentials> WebLogin::start(URL::Query parameters) {
    // The state travels to the page and back, which lets resume recognise the answer. The verifier
    // stays here until the token request; the page's address carries only its hash.
    const std::string state = secret(), verifier = secret();
    parameters.insert(parameters.end(), {{"response_type", "code"},
                                         {"redirect_uri", callback},
                                         {"state", state},
                                         {"code_challenge", base64URLEncoded(sha256(bytesOf(verifier)))},
                                         {"code_challenge_method", "S256"}});
    const URL page = client.page("/authorize", std::move(parameters));
    if (!container().resolve<SystemBrowser>()->open(page))
        throw AuthenticationError("no_browser", "The sign-in page can't be opened.");

    std::optional<URL> answer;
    try {
        answer = co_await withContinuation<URL>([&](Continuation<URL> back) {
            // Dropping the earlier page ends its wait with Abandoned, which its own start turns
            // into a cancelled sign-in. The timer ends this wait in the same way after 600
            // seconds.
            open.reset();
            open.emplace(state, back, mainQueue().timer(patience, [this] { open.reset(); }));
        });
    } catch (const Abandoned&) {
        throw AuthenticationError::cancelled();
    }
    if (auto error = answer->query("error"))
        throw AuthenticationError(*error, answer->query("error_description").value_or("Please try again."));
    IdentityClient::Fields fields{{"code", answer->query("code").value_or("")},
                                  {"code_verifier", verifier},
                                  {"redirect_uri", callback}};
    co_return co_await client.requestTokens("authorization_code", std::move(fields));
}

bool WebLogin::resume(const URL& url) {
    if (!open || !url.toString().starts_with(callback) || url.query("state") != open->state) return false;
    // The continuation is copied out and open emptied before it resumes. If start runs on at once,
    // and a new login opens a page, a later reset would throw that page away.
    auto answer = open->answer;
    open.reset();
    answer.resume(url);
    return true;
}

}  // namespace corvane
