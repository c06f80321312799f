/*
 * Talks to the identity service over HTTPS and turns its answers into Credentials or an
 * AuthenticationError. Requests go through post(), which adds the client id, sends the fields as
 * JSON and throws on a refusal or when no answer comes. requestTokens() builds on it and works out
 * until when the new set is good. page() sends nothing and only puts together the address of a
 * page.
 */
#include "CorvaneSDK/Authentication/IdentityClient.hpp"

#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Network/Network.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Values/JWT.hpp"

namespace corvane {

namespace {

constexpr auto somethingWentWrong = "Something went wrong. Please try again later.";

// Some answers are plain words.
JSON content(const HTTPResponse& answer) {
    try {
        return JSON::parse(answer.body);
    } catch (const JSONError&) {
        // An empty value lets callers go on to their fallbacks: a 502 with an HTML page ends up as
        // the code "status 502" with the general message.
        return {};
    }
}

// The service has several ways to say no.
AuthenticationError refusal(const HTTPResponse& answer) {
    // The first name found wins: error before code, error_description before description. The
    // service's own wording is preferred, and it may reach the player through what().
    const JSON reason = content(answer);
    const std::string status = std::to_string(answer.status);
    auto code = reason["error"].string();
    if (!code) code = reason["code"].string();
    auto message = reason["error_description"].string();
    if (!message) message = reason["description"].string();
    // That is the host's mistake, and no player can mend it.
    if (code == "invalid_client")
        return {*code, somethingWentWrong, "the identity service doesn't know the host's apiKey"};
    return AuthenticationError(code.value_or("status " + status), message.value_or(somethingWentWrong));
}

}  // namespace

AuthProviderInfo AuthProviderInfo::fromSettings() {
    const auto& known = settings();
    return {
        .clientId = known.authClientId,
        .domain = known.authDomain,
        .audience = known.authAudience.empty() ? std::nullopt : std::optional(known.authAudience),
        .clientVersion = known.sdkVersion,
    };
}

// The client id, the domain and the version must all be there, or the process stops. Only the
// audience may be missing.
AuthProviderInfo AuthProviderInfo::fromPropertyList(const std::string& name) {
    const auto file = mainBundle().file(name + ".plist");
    const JSON list = file ? readPropertyList(*file) : JSON();
    if (list.kind() != JSON::Kind::object)
        stopProcess("Missing Auth0.plist file with 'ClientId' and 'Domain' entries in main bundle!");
    auto clientId = list["ClientId"].string(), domain = list["Domain"].string();
    auto clientVersion = list["ClientVersion"].string();
    if (!clientId || !domain || !clientVersion)
        stopProcess(
            "Auth0.plist file at " + file->string() +
            " is missing 'ClientId' and/or 'Domain' entries!\nFile currently has the following entries: " +
            list.toString());
    return {*clientId, *domain, list["Audience"].string(), *clientVersion};
}

// With these codes renewTokens() clears the session, as only a new sign-in helps. CredentialsStore
// raises the first two itself, and access_denied when a renewal names another player;
// invalid_grant is OAuth's word for a grant that no longer holds. Other codes, such as no_answer,
// leave the session alone, so being offline signs nobody out.
bool AuthenticationError::endsSession() const {
    return code == "no_credentials" || code == "no_refresh_token" || code == "invalid_grant" ||
           code == "access_denied";
}

std::string AuthenticationError::printed() const {
    return code + ": " + what() + (cause.empty() ? "" : ", cause: " + cause);
}

AuthenticationError AuthenticationError::unreadable(const std::string& cause) {
    return {"unreadable", somethingWentWrong, cause};
}

Async<JSON> IdentityClient::post(std::string path, Fields fields) const {
    fields.emplace_back("client_id", info.clientId);
    HTTPRequest request{
        .url = "https://" + info.domain + path,
        .method = "POST",
        .headers = {{"Content-Type", "application/json"}},
        .body = JSON::object(std::move(fields)).toString(),
    };
    HTTPResponse answer;
    try {
        answer = co_await network().send(std::move(request));
    } catch (const NetworkError& error) {
        throw AuthenticationError(
            "no_answer", "The sign-in service can't be reached. Please try again later.", error.what());
    }
    if (!answer.succeeded()) throw refusal(answer);
    // A success whose body isn't JSON still counts as one and gives an empty value, which is
    // enough for callers that ignore the answer, such as the revocation.
    co_return content(answer);
}

Async<Credentials> IdentityClient::requestTokens(std::string grantType, Fields fields) const {
    fields.emplace_back("grant_type", grantType);
    // Taken before the request, so that time spent on the way shortens the set's life instead of
    // stretching it: asked at 1000 and answered at 1005, a lifetime of 3600 ends at 4600, not
    // 4605.
    const Date asked = Date::now();
    const JSON answer = co_await post("/oauth/token", std::move(fields));
    Credentials issued{
        .accessToken = answer["access_token"].string().value_or(""),
        .tokenType = answer["token_type"].string().value_or(""),
        .idToken = answer["id_token"].string().value_or(""),
        .refreshToken = answer["refresh_token"].string(),
        .expiresIn = asked + answer["expires_in"].number().value_or(0),
        .scope = answer["scope"].string().value_or(""),
    };
    // The id token decides the expiry: first by its lifetime, then by its absolute end. The
    // answer's expires_in stands only when the token has neither, and if that is missing too, the
    // set has run out at once.
    auto jwt = JWT::decode(issued.idToken);
    if (!jwt) throw AuthenticationError::unreadable("no id token came");
    // The id token is what the backend checks. How long it lives is true by any clock, also by one that is wrong.
    if (auto lifetime = jwt->lifetime())
        issued.expiresIn = asked + *lifetime;
    else if (auto end = jwt->expiresAt())
        issued.expiresIn = *end;
    co_return issued;
}

// The query is taken by value because the client id is added to it, as post() does for requests.
URL IdentityClient::page(const std::string& path, URL::Query query) const {
    query.emplace_back("client_id", info.clientId);
    return URL::https(info.domain, path, query);
}

}  // namespace corvane
