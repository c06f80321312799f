#pragma once

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// The identity service beside the backend. It signs players in by phone code, by password or by a login page, renews
// their tokens and forgets them. Who signs in by phone for the first time gets an account.
class IdentityService : public Site {
 public:
    explicit IdentityService(Backend& backend) : backend(backend) {}

    std::string phoneCode = "123456";              // the one that everybody is sent
    std::map<std::string, std::string> passwords;  // by e-mail
    double tokenLifetime = 3600;

    std::vector<HTTPRequest> requests;  // all that arrived

    void endSessions() { playerOfRefreshToken.clear(); }  // nobody's tokens are renewed

    Answer answer(const HTTPRequest& request) override;

 private:
    struct Login {
        std::string playerId;
        std::string challenge;
    };

    JSON token(const JSON& asked);
    JSON credentials(const Player& player);
    Player& playerWith(std::string Player::* field, std::string_view value);
    Answer showLoginPage(const HTTPRequest& request);

    Backend& backend;
    std::map<std::string, std::string> playerOfRefreshToken;
    std::map<std::string, Login> logins;  // by the code that the login page hands out
};

}  // namespace standin
