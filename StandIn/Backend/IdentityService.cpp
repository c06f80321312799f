/*
 * Plays a sign-in service in memory, with answers chosen by the path of the request. Token
 * requests go to token(), which finds the player by the rules of the grant type and leaves it to
 * credentials() to issue new tokens. The login page hands out a code that a later token request
 * exchanges for them. Codes, passwords and refresh tokens are kept here, but players belong to the
 * backend, so an account made while signing in exists there at once.
 */
#include "StandIn/Backend/IdentityService.hpp"

#include <algorithm>

#include "Platform/Values/Cryptography.hpp"
#include "Platform/Values/Encoding.hpp"
#include "Platform/Values/URL.hpp"

namespace standin {

namespace {

bool isPhoneNumber(std::string_view text) {
    // With the plus sign counted. Only the sign and the length are checked, so "+1555123456" with
    // its eleven characters is too short.
    constexpr std::size_t shortest = 12;  // "+15551234567"
    return text.starts_with("+") && text.size() >= shortest;
}

// Numbers that nobody owns can't be sent a code. Their players have an address in their place: "2025550123@example.org".
std::string numberBehind(std::string_view email) {
    // Without an at sign the whole text is taken as the name.
    const std::string_view name = email.substr(0, email.find('@'));
    const bool isNumber = name.size() == 10 && name.find_first_not_of("0123456789") == name.npos;
    // Ten digits, such as 2025550123, become +12025550123. Any other name gives an empty text,
    // which callers read as "no number behind it".
    return isNumber ? "+1" + std::string(name) : "";
}

}  // namespace

Answer IdentityService::answer(const HTTPRequest& request) {
    // Kept before anything can fail, so refused and unreadable requests are in the list too.
    requests.push_back(request);
    std::string path = URL::parse(request.url).value().path();
    // Handled before the body is parsed, because the login page takes everything from the query of
    // its URL.
    if (path == "/authorize") return showLoginPage(request);
    try {
        // Parsed before the path is looked at, so a body that isn't JSON gives 400 even on an
        // unknown path.
        JSON asked = JSON::parse(request.body);
        // Stays an empty object where success is all there is to tell. A valid number at the start
        // of a phone login is such a case: nothing is sent, since the code is known beforehand.
        JSON answer = JSON::object({});
        if (path == "/oauth/token")
            answer = token(asked);
        else if (path == "/passwordless/start" && !isPhoneNumber(asked["phone_number"].text()))
            throw Refusal("Please enter a valid phone number.", "bad.phone_number");
        else if (path == "/oauth/revoke")
            playerOfRefreshToken.erase(std::string(asked["token"].text()));
        else if (path == "/dbconnections/signup")
            passwords[std::string(asked["email"].text())] = asked["password"].text();
        else if (path != "/passwordless/start" && path != "/dbconnections/change_password")
            return {.response = {.status = 404}};
        return {.response = {.headers = {{"Content-Type", "application/json"}}, .body = answer.toString()}};
    } catch (const Refusal& refusal) {
        // The code of the refusal becomes the "error" field and its text the description, as OAuth
        // clients expect them.
        JSON error = JSON::object({{"error", refusal.code}, {"error_description", refusal.what()}});
        return {.response = {.status = 403, .body = error.toString()}};
    } catch (const JSONError&) {
        return {.response = {.status = 400}};
    }
}

// Each branch below ends in tokens or in a refusal, so a grant type that none of them knows
// reaches the last line. Some are recognised by their ending, because their full names are long
// URIs.
JSON IdentityService::token(const JSON& asked) {
    auto grant = asked["grant_type"].text();
    auto user = asked["username"].text();
    if (grant == "refresh_token") {
        // The token is not used up: it can renew again until it is revoked or all sessions are
        // ended.
        auto known = playerOfRefreshToken.find(std::string(asked["refresh_token"].text()));
        if (known == playerOfRefreshToken.end())
            throw Refusal("Unknown or invalid refresh token.", "invalid_grant");
        return credentials(*backend.findPlayer(known->second));
    }
    if (grant.ends_with("passwordless/otp")) {
        // The number is tested along with the code, because playerWith would make an account for
        // whatever it is given.
        if (asked["otp"].text() != phoneCode || !isPhoneNumber(user))
            throw Refusal("Wrong phone number or verification code.", "invalid_grant");
        return credentials(playerWith(&Player::phoneNumber, user));
    }
    if (grant.ends_with("password-realm")) {
        // Who hasn't chosen a password yet uses the code: so do players whose numbers nobody owns.
        const auto chosen = passwords.find(std::string(user));
        if (asked["password"].text() != (chosen == passwords.end() ? phoneCode : chosen->second))
            throw Refusal("Wrong email or password.", "invalid_grant");
        const std::string number = numberBehind(user);
        // A player who already has this address comes first. Only when nobody has it do ten digits
        // lead to a phone number; any other new address gets an account of its own.
        const bool isKnown = std::ranges::count(backend.players, user, &Player::email) > 0;
        if (!isKnown && !number.empty()) return credentials(playerWith(&Player::phoneNumber, number));
        return credentials(playerWith(&Player::email, user));
    }
    if (grant == "authorization_code") {
        // Taken out before the verifier is checked, so a failed attempt uses up the code as well.
        auto login = logins.extract(std::string(asked["code"].text()));  // good for one time
        if (!login ||
            login.mapped().challenge != base64URLEncoded(sha256(bytesOf(asked["code_verifier"].text()))))
            throw Refusal("Invalid authorization code", "invalid_grant");
        return credentials(*backend.findPlayer(login.mapped().playerId));
    }
    // Here the code that Apple hands over is the player's address.
    if (grant.ends_with("token-exchange"))
        return credentials(playerWith(&Player::email, asked["subject_token"].text()));
    throw Refusal("Grant type not allowed", "unauthorized_client");
}

JSON IdentityService::credentials(const Player& player) {
    std::string refreshToken = newId();
    // Earlier refresh tokens of the player stay valid, so several devices can be signed in at
    // once.
    playerOfRefreshToken[refreshToken] = player.id;
    return JSON::object({{"access_token", newId()},
                         {"id_token", backend.issueToken(player, tokenLifetime)},
                         {"refresh_token", refreshToken},
                         {"token_type", "Bearer"},
                         {"scope", "openid profile email offline_access"},
                         {"expires_in", tokenLifetime}});
}

// The field says what a player is known by, so phone numbers and addresses share one lookup. The
// value has to match exactly.
Player& IdentityService::playerWith(std::string Player::* field, std::string_view value) {
    auto known = std::ranges::find(backend.players, value, field);
    if (known != backend.players.end()) return *known;
    // With three players present the next is "player4". As the name isn't the player's own choice,
    // a passed identity check may replace it by the first name.
    Player player{.username = "player" + std::to_string(backend.players.size() + 1),
                  .hasOwnName = false,
                  .accountStatus = "UNVERIFIED"};
    player.*field = value;
    return backend.add(std::move(player));
}

// Nobody has to type anything: the page lets its visitor in and sends him back with a code.
Answer IdentityService::showLoginPage(const HTTPRequest& request) {
    URL page = URL::parse(request.url).value();
    std::string code = newId();
    // The id is kept instead of the player, who is looked up when the code is redeemed.
    logins[code] = {playerWith(&Player::email, page.query("login_hint").value_or("player@example.org")).id,
                    page.query("code_challenge").value_or("")};
    // The state goes back as it came, so that the client can match the answer to its request. It
    // is encoded because it may hold characters that have a meaning in a URL.
    std::string back = page.query("redirect_uri").value_or("") + "?code=" + code +
                       "&state=" + percentEncoded(page.query("state").value_or(""));
    return {.response = {.status = 302, .headers = {{"Location", back}}}};
}

}  // namespace standin
