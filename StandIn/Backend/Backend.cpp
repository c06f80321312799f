/*
 * Holds what the backend's subjects share: lookups, a clock with appointments, tokens, and checks
 * that refuse a call. The constructor lets the subjects register their answers. A request first
 * runs the work that has come due and then goes to GraphQLSite; playerOf() turns a token into a
 * player's id, and the checks throw a Refusal when a rule is broken. Time is read through now(),
 * so clockAhead shifts appointments, token lifetimes and self-exclusion alike.
 */
#include "StandIn/Backend/Backend.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Values/Encoding.hpp"
#include "Platform/Values/UUID.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

JSON toJSON(const Row& row) {
    std::vector<JSON::Field> fields;
    for (auto& [name, value] : row) fields.emplace_back(name, value);
    return JSON::object(std::move(fields));
}

JSON toJSON(const std::vector<Row>& rows) {
    std::vector<JSON> elements;
    for (auto& row : rows) elements.push_back(toJSON(row));
    return JSON::array(std::move(elements));
}

JSON toJSON(Date moment) {
    return moment.toISO8601(SecondFraction::milliseconds);
}

JSON successJSON(const std::string& operation, bool isDone) {
    return JSON::object({{operation, JSON::object({{"success", isDone}})}});
}

std::string newId() {
    return UUID::random().toString();
}

Backend::Backend() {
    answerForPlayers(*this);
    answerForIdentity(*this);
    answerForTournaments(*this);
    answerForMatchups(*this);
    answerForStatistics(*this);
    answerForGames(*this);
    answerForDeposits(*this);
    answerForWithdrawals(*this);
    answerForPaymentMethods(*this);
    answerForConfiguration(*this);
    answerForSports(*this);
    answerForSportsMatchups(*this);
}

// The reference stays good as more are added, because a deque doesn't move its elements when it
// grows at the end.
Player& Backend::add(Player player) {
    return players.emplace_back(std::move(player));
}
Tournament& Backend::add(Tournament tournament) {
    return tournaments.emplace_back(std::move(tournament));
}

Player* Backend::findPlayer(const std::string& id) {
    auto found = std::ranges::find(players, id, &Player::id);
    return found == players.end() ? nullptr : &*found;
}

Tournament* Backend::findTournament(const std::string& id) {
    auto found = std::ranges::find(tournaments, id, &Tournament::id);
    return found == tournaments.end() ? nullptr : &*found;
}

Matchup* Backend::findMatchup(const std::string& id) {
    auto found = std::ranges::find(matchups, id, &Matchup::id);
    return found == matchups.end() ? nullptr : &*found;
}

// --- Time ---

Date Backend::newMoment() {
    // Two rows made at the same instant still get different moments: the second is a millisecond
    // later, the finest step that toJSON(Date) writes.
    constexpr double leastDifference = 0.001;
    return lastMoment = std::max(now(), lastMoment + leastDifference);
}

// The delay counts on now(). Raising clockAhead doesn't set the alarm anew, but the next request
// finds the work due. Work for the same moment runs in the order it was added.
void Backend::later(double seconds, std::function<void()> work) {
    appointments.emplace(now() + seconds, std::move(work));
    waitForNext();
}

void Backend::keepAppointments() {
    constexpr double early = 0.001;  // nobody notices
    // An appointment leaves the map before its work runs, so the work may call later() itself;
    // what it adds is run in this same loop if already due.
    while (!appointments.empty() && appointments.begin()->first <= now() + early)
        appointments.extract(appointments.begin()).mapped()();
    waitForNext();
}

void Backend::waitForNext() {
    if (!appointments.empty())
        alarm = mainQueue().timer(appointments.begin()->first - now(), [this] { keepAppointments(); });
}

Answer Backend::answer(const HTTPRequest& request) {
    // Due work has to run first, or the answer would show an older state.
    keepAppointments();
    return GraphQLSite::answer(request);
}

// --- Tokens ---

std::string Backend::issueToken(const Player& player, double lifetime) {
    // The claims carry whole seconds, while the table keeps the exact end: issued at 1000.7 for
    // 3600 seconds, the token says 4600 but is accepted until 4600.7.
    Date expiresAt = now() + lifetime;
    JSON claims = JSON::object({
        {"sub", "auth|" + player.id},
        {"email", player.email},
        {"iat", static_cast<int64_t>(now().since1970())},
        {"exp", static_cast<int64_t>(expiresAt.since1970())},
        {"https://hasura.io/jwt/claims",
         JSON::object({{"x-hasura-user-id", player.id},
                       {"x-hasura-session-token", "session of " + player.username},
                       {"x-hasura-tenant-id", "stand-in"}})},
    });
    auto encoded = [](const std::string& text) { return base64URLEncoded(bytesOf(text)); };
    // Whoever knows the text is let in, so a signature would prove nothing more.
    std::string token =
        encoded(R"({"alg":"none","typ":"JWT"})") + "." + encoded(claims.toString()) + "." + encoded(newId());
    // The whole text is the key. Its third part is a fresh id, so tokens with equal claims still
    // get entries of their own.
    tokens[token] = {player.id, expiresAt};
    return token;
}

// No header means nobody is signed in, which is no error here. A header without "Bearer ", an
// unknown token or an expired one is refused; the moment of expiresAt itself is already too late.
std::string Backend::playerOf(const HTTPHeaders& headers) {
    auto authorization = headers.find("Authorization");
    if (authorization == headers.end()) return "";
    constexpr std::string_view bearer = "Bearer ";
    auto token = authorization->second.starts_with(bearer)
                     ? tokens.find(authorization->second.substr(bearer.size()))
                     : tokens.end();
    if (token == tokens.end()) throw Refusal("Could not verify JWT: JWSInvalidSignature", "invalid-jwt");
    if (token->second.expiresAt <= now()) throw Refusal("Could not verify JWT: JWTExpired", "invalid-jwt");
    return token->second.playerId;
}

Player& Backend::player(const Call& call) {
    Player* found = findPlayer(call.userId);
    if (!found) throw Refusal("Only signed-in players may do this", "access-denied");
    return *found;
}

Player& Backend::self(const Call& call, std::string_view idVariable) {
    Player& found = player(call);
    if (call[idVariable].text() != found.id) throw Refusal("This belongs to somebody else", "access-denied");
    return found;
}

// --- Who may play, and where ---

// Behind the proof may stand for whom it was made.
void Backend::requireLocation(const JSON& geoPacket) const {
    // Only the beginning is compared. The expired kind comes first, since it would fail the second
    // test too and be refused with the general code.
    if (geoPacket.text().starts_with(expiredGeoPacket))
        throw Refusal("The location is too old", "GEOVELL_TOKEN_EXPIRED");
    if (!geoPacket.text().starts_with(goodGeoPacket))
        throw Refusal("You can't play where you are", "GEOVELL_RULE_ERROR");
}

bool isShut(std::string_view accountStatus) {
    constexpr std::string_view shut[] = {"CLOSED", "CLOSED_PENDING", "BLOCKED", "SUSPENDED"};
    return std::ranges::find(shut, accountStatus) != std::end(shut);
}

void Backend::requireOpenAccount(const Player& player) const {
    if (isShut(player.accountStatus)) throw Refusal("This account can't play");
}

void Backend::requireVerified(const Player& player) const {
    requireOpenAccount(player);
    if (player.accountStatus != "VERIFIED") throw Refusal("Verify your identity to play for money");
}

// The order decides who gets through: a stake of 0 asks only for an open account and no
// self-exclusion, so unverified players can play for nothing. Otherwise verification and balance
// count too; a balance of 5 covers a stake of 5 but not 5.01.
void Backend::requireMayPlay(const Player& player, const Decimal& stake) const {
    requireOpenAccount(player);
    if (player.excludedUntil > now()) throw Refusal("You have excluded yourself from playing");
    if (stake == Decimal(0)) return;
    requireVerified(player);
    if (player.balance < stake) throw Refusal("Insufficient funds.");
}

}  // namespace standin
