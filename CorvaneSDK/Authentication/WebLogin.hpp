#pragma once

#include "CorvaneSDK/Authentication/IdentityClient.hpp"
#include "Platform/Async/Continuation.hpp"

namespace corvane {

// The identity service's own login page, in the player's browser. It leads back with a code that only the one who
// opened the page can turn into tokens.
class WebLogin {
 public:
    WebLogin(const IdentityClient& client, const std::string& redirectUrl)
        : client(client), callback(redirectUrl + "callback/") {}

    // Throws AuthenticationError; its code is "cancelled" when nobody came back, or another login began.
    Async<Credentials> start(URL::Query parameters);

    // False when the address isn't the way back from the page that is open.
    bool resume(const URL& url);

 private:
    struct Page {
        std::string state;
        Continuation<URL> answer;
        AnyCancellable timeLimit;
    };

    const IdentityClient& client;
    const std::string callback;
    std::optional<Page> open;
};

}  // namespace corvane
