/*
 * Holds the running program to rules about its players and tells the story of every breach. What
 * counts as foreign depends on who is present, which playerIs sets. Secrets are gathered from the
 * backend's state, from its answers and from what is sent, and each judgement searches the
 * traffic, log or files for those known by then. judgeProgram notes the objects made for the
 * present player; when that player leaves they move to leftBehind and must be gone in time.
 */
#include "Programs/Simulation/Umpire.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/JWT.hpp"
#include "Platform/Values/URL.hpp"
#include "app/Corvane.hpp"

namespace simulation {

namespace {

constexpr double onTheWay = 0.05;  // what a request needs to the backend
constexpr double longest = 120;    // what somebody who has left may still have waited for

}  // namespace

// --- What happens at the phone ---

void Umpire::programStarts() {
    // To be called before the new program starts tasks of its own, as unrest() subtracts this
    // count.
    tasksOfOthers = platform::detail::Run::count;
}

void Umpire::programEnds() {
    // Comes before the clearing, because it moves the last player's belongings to leftBehind, and
    // an ended program shouldn't be judged for them.
    playerIs(std::nullopt);
    leftBehind.clear();
    ledger.programEnds();
}

void Umpire::playerIs(const std::optional<std::string>& id) {
    const std::string next = id.value_or("");
    // The same player again changes nothing, or their belongings would count as left behind.
    if (next == present) return;
    leftAt[std::exchange(present, next)] = now();
    // Only weak pointers move, so watching a thing doesn't keep it alive.
    for (auto& [name, thing] : std::exchange(belongings, {})) leftBehind.push_back({name, thing, now()});
}

// A request sent just before leaving may arrive afterwards: 0.03 seconds later the player still
// counts as present, 0.06 seconds later no more.
bool Umpire::isPresent(const std::string& id) const {
    const auto left = leftAt.find(id);
    return id == present || (left != leftAt.end() && now() - left->second < onTheWay);
}

bool Umpire::hasNewcomer() const {
    constexpr double untilAllIsSeen = 8;
    return now() - changedAt < untilAllIsSeen;
}

void Umpire::judgeScreen(std::string_view shown) {
    // While nobody is signed in, present is empty and everybody's words are foreign.
    for (const auto& [words, owner] : privateWords)
        if (owner != present && shown.find(words) != shown.npos)
            story.fault("Another player's words are on the screen: " + words);
}

// --- What leaves the program ---

void Umpire::judge(const HTTPRequest& request, const standin::Answer& answer) {
    timesHeardOf++;
    const std::string path = URL::parse(request.url)->path();
    // Judged before calls are sorted out below, since a secret in the address is wrong for them
    // too. Their headers and variables are left to the judge for calls.
    judge("an address", request.url);
    if (path == "/v1/graphql") return;  // that is a call
    for (const auto& [name, value] : request.headers) judge("what " + path + " doesn't need", value);
    try {
        // The request is judged by what was known until now; tokens in its answer count from the
        // next one on.
        const auto secret = secrets.in(JSON::parse(request.body));
        if (secret) story.fault(path + " doesn't need " + *secret);
        learnSecretsOf(JSON::parse(answer.response.body));
    } catch (const JSONError&) {
        // A picture, or nothing at all.
    }
}

// The names in braces are the fields in which a token may be sent. The access token and the
// session token have none.
void Umpire::learnSecretsOf(const JSON& credentials) {
    secrets.add("an access token", credentials["access_token"].string().value_or(""));
    secrets.add("a refresh token", credentials["refresh_token"].string().value_or(""),
                {"refresh_token", "token"});
    const auto idToken = credentials["id_token"].string();
    if (!idToken) return;
    secrets.add("an id token", *idToken, {"Authorization"});
    // The session token is found only inside the id token, so without that there is nothing more
    // to learn.
    const JSON claims = JWT::decode(*idToken)->claims["https://hasura.io/jwt/claims"];
    secrets.add("a session token", claims["x-hasura-session-token"].string().value_or(""));
}

void Umpire::judge(const standin::Call& call, const standin::Answer& answer) {
    if (story.hasDetails())
        story.detail("backend: " + call.name() + " " + call.variables.toString() +
                     (answer.cut ? " cut" : ""));
    timesHeardOf++;
    // Learning comes before judging: a player's number or address may have changed since the last
    // call, and a seal may first appear in this one.
    learnSecretsOfPlayers();
    learnSealsSent(call.variables);
    judgeNames(call);
    if (const auto secret = secrets.in(call.variables)) story.fault(call.name() + " doesn't need " + *secret);
    if (const auto secret = secrets.in(call.headers))
        story.fault(call.name() + " doesn't need " + *secret + " in its headers");
    ledger.book(&call, answer.response.body.find("GEOVELL_TOKEN_EXPIRED") != std::string::npos);
}

void Umpire::judge(const std::string& where, std::string_view text) {
    const bool isLog = where == "the log";
    // The log is no effect that a player could notice, so it doesn't count as an answer to a
    // touch.
    if (!isLog) timesHeardOf++;
    // By this name other players may know them, but nobody else.
    if (isLog && player() && text.find(player()->username) != text.npos)
        story.fault("Anybody can read in the log that " + player()->username + " plays");
    learnSecretsOfCompanies();
    // Searched as plain text without a field name, so no field excuses a secret here.
    if (const auto secret = secrets.in(text)) story.fault("Anybody can read " + *secret + " in " + where);
}

// Under another name that would be right for it when it is sent it is no better here.
void Umpire::judgeFields(const std::string& where, const JSON& content) {
    static const std::set<std::string_view> onPurpose{"dateOfBirth", "previousEmail"};
    for (const auto& [name, value] : content.members()) {
        const std::string kept = value.toString();
        // The cast picks the search in plain text; the one for JSON would take field names into
        // account. Nested values are covered, as they are part of the member's text.
        const auto secret = secrets.in(std::string_view(kept));
        if (secret && !onPurpose.contains(name.text()))
            story.fault("Anybody can read " + *secret + " in " + where + ": " + std::string(name.text()));
    }
}

// What banks and payment companies have handed out for one purpose. Nobody may read it before it is sent, either.
void Umpire::learnSecretsOfCompanies() {
    // Asked anew for every text, because further ones are handed out during the evening.
    for (const auto& [nonce, amount] : world.backend.nonces)
        secrets.add("a bank's log-in or what pays once", nonce, {"nonce", "token", "user_password"});
}

// Looks at every depth. The seal is allowed under its own name, so the call that brings it isn't
// at fault, but a copy in another field, the log or a file is.
void Umpire::learnSealsSent(const JSON& variables) {
    for (const auto& [name, value] : variables.members()) {
        learnSealsSent(value);
        if (name.text() == "provider_token")
            secrets.add("a card's seal", std::string(value.text()), {"provider_token"});
    }
}

void Umpire::learnSecretsOfPlayers() {
    for (const auto& player : world.backend.players) {
        secrets.add(player.username + "'s phone number", player.phoneNumber, {"phone_number", "username"});
        secrets.add(player.username + "'s e-mail address", player.email,
                    {"email", "username", "previousEmail"});
    }
}

void Umpire::judgeNames(const standin::Call& call) {
    if (!call.userId.empty() && !isPresent(call.userId))
        story.fault(call.name() + " was sent in the name of a player who isn't there");
    const std::string variables = call.variables.toString();
    // Who begins a game arranges the others or invites them, and who looks up a friend's record asks for it.
    const bool concernsOthers = call.name() == "UpdateRecreationalMatchup" || call.name() == "ShareContest" ||
                                call.name() == "FriendStatsV3";
    for (const auto& other : world.backend.players) {
        // A call without a user id may name whoever is present or has just left; one with an id
        // only that player.
        const bool isOwn = call.userId.empty() ? isPresent(other.id) : other.id == call.userId;
        if (!isOwn && !concernsOthers && variables.find(other.id) != std::string::npos)
            story.fault(call.name() + " names another player");
    }
}

// --- What a screen owes ---

namespace {
// silent() tells these facts from all others by the prefix, and pairs the two by what follows it.
const std::string answers = "answers: ", staysSilent = "stays silent: ";
}

void Umpire::judgeAnswer(const std::string& touched, bool isAnswered) {
    story.remember((isAnswered ? answers : staysSilent) + touched);
}

// One silence passes as chance. Beyond that, six silences against one answer are at fault, since 1
// * 5 < 6, but five are not.
std::set<std::string> Umpire::silent(const Story::Facts& remembered) {
    constexpr int byChance = 1, ofSo = 5;
    std::set<std::string> all;
    for (const auto& [fact, silences] : remembered) {
        if (!fact.starts_with(staysSilent) || silences <= byChance) continue;
        const std::string touched = fact.substr(staysSilent.size());
        const auto answered = remembered.find(answers + touched);
        if (answered == remembered.end() || answered->second * ofSo < silences) all.insert(touched);
    }
    return all;
}

// What a player does on a page outside takes as long as they like. Whoever doesn't come back can leave.
bool Umpire::isLoading(Scene* scene) {
    if (!scene) return false;
    scene->update();
    // textsIn puts a separator after each text, so this finds CANCEL only as a whole text, and
    // only if another stands before it.
    const bool waitsForPlayer =
        shows(*scene, "OutsidePageView") ||
        (shows(*scene, "LoadingCard") && textsIn(*scene).find("| CANCEL |") != std::string::npos);
    return (shows(*scene, "AnimatedLoadingIcon") || shows(*scene, "Shimmer")) && !waitsForPlayer;
}

// A missing scene isn't loading, so the text is never asked of a null pointer.
void Umpire::judgeLoading(Scene* scene) {
    if (isLoading(scene)) story.fault("This never ends to load: " + textsIn(*scene));
}

void Umpire::judgeWayOut(Scene* scene) {
    if (scene) story.fault("Nobody finds a way out: " + textsIn(*scene));
}

// --- What it keeps ---

void Umpire::judgeProgram() {
    const auto& client = diamondel::corvane().client;
    // No user at all is fine at any time. One without an id passes only while nobody is signed in.
    if (const auto& user = client->user(); user && user->id.value_or("") != present)
        story.fault("The app shows another player");
    // Before the return below, because things left behind must also be judged while nobody is
    // signed in.
    judgeBelongings();
    if (present.empty()) return;
    auto& services = container();
    // Noted anew each time, so that those handed over when the player leaves are the latest the
    // program has used.
    belongings = {{"API", client->api()},
                  {"GraphQLAPI", services.resolve<corvane::GraphQLAPI>()},
                  {"ComplianceService", services.resolve<corvane::ComplianceService>()},
                  {"LocationService", services.resolve<corvane::LocationService>()}};
}

void Umpire::judgeBelongings() {
    std::erase_if(leftBehind, [this](const auto& left) {
        const auto& [name, thing, since] = left;
        const bool isLate = now() - since > longest;
        if (isLate && !thing.expired())
            story.fault("The " + name + " of a player who has left is still at work");
        // A late one is dropped as well, so it is told only once.
        return isLate || thing.expired();
    });
}

std::size_t Umpire::unrest() const {
    // The tasks of killed programs are still in the count and would otherwise look like unrest.
    const std::size_t tasks = platform::detail::Run::count - tasksOfOthers;
    const std::size_t subscriptions = world.backend.subscriberCount();
    story.detail(std::to_string(tasks) + " tasks and " + std::to_string(subscriptions) +
                 " subscriptions are left");
    return tasks + subscriptions;
}

}  // namespace simulation
