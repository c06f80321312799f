#include "Programs/Simulation/Umpire.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/Leaderboard.hpp"

namespace simulation {

using namespace platform;

namespace {

constexpr double oneMoment = 0.3;  // what the engine needs to take a key
constexpr double onTheWay = 0.05;  // what a request needs to the backend
constexpr double longest = 120;    // what somebody who has left may still have waited for

double now() {
    return mainQueue().wallTime();
}

std::size_t indexOfStat(const std::string& gameId) {
    return std::size_t(fromRawValue<Stat>(gameId).value());
}

}  // namespace

// --- What happens at the phone ---

void Umpire::open(Game game) {
    close();
    games.push_back(std::move(game));
    playing = true;
}

void Umpire::close() {
    if (std::exchange(playing, false)) games.back().endedAt = now();
}

void Umpire::happened(Stat stat) {
    if (!playing) return;
    const auto which = std::size_t(stat);
    const std::size_t game = games.size();
    games.back().possible[which]++;
    unsettled[which]++;
    mainQueue().after(oneMoment, [=, this] {
        unsettled[which]--;
        if (games.size() == game) games.back().sure[which]++;
    });
}

void Umpire::playerIs(const std::optional<std::string>& id) {
    const std::string next = id.value_or("");
    if (next == player) return;
    leftAt[std::exchange(player, next)] = now();
    for (auto& [name, thing] : std::exchange(belongings, {})) leftBehind.push_back({name, thing, now()});
    const bool belongsToNobody = !games.empty() && games.back().player.empty();
    if (!playing) {
        // The key that ends a game may reach the engine after its new player.
        if (belongsToNobody && now() - games.back().endedAt < oneMoment)
            games.push_back({.player = player, .possible = games.back().possible, .endedAt = now()});
        return;
    }
    if (belongsToNobody)
        games.back().player = player;
    else
        open({.player = player, .possible = unsettled});
}

void Umpire::programEnded(const std::vector<std::string>& storedFiles) {
    close();
    belongings.clear();
    leftBehind.clear();
    for (const std::string& content : storedFiles)
        if (content.find("eyJ") != std::string::npos) trace.fault("A token was stored in a file");
}

void Umpire::judgeLogLine(const std::string& message) {
    for (const char* secret : {"eyJ", "+1555"})  // how tokens and telephone numbers begin
        if (message.find(secret) != std::string::npos) trace.fault("A secret was logged");
}

// --- What reaches the backend ---

void Umpire::judge(const standin::Call& call, const standin::Answer& answer) {
    const std::string variables = call.variables.toString();
    trace.note("  backend: " + call.name() + " " + variables + (answer.cut ? " cut" : ""));
    for (const auto& tournament : world.backend.tournaments)
        for (const auto& entry : tournament.entries)
            joinedAt.try_emplace(entry.playerId + tournament.id, now());

    auto isPresent = [&](const std::string& id) {
        const auto left = leftAt.find(id);
        return id == player || (left != leftAt.end() && now() - left->second < onTheWay);
    };
    if (!call.userId.empty() && !isPresent(call.userId))
        trace.fault(call.name() + " was sent in the name of a player who isn't there");
    for (const auto& other : world.backend.players) {
        const bool isOwn = call.userId.empty() ? isPresent(other.id) : other.id == call.userId;
        if (!isOwn && variables.find(other.id) != std::string::npos)
            trace.fault(call.name() + " names another player");
    }

    if (call.name() == "MatchupJoinPoolTournament")
        judgeMoneyRequest(call.userId, "join " + std::string(call["params"]["matchup_id"].text()), answer);
    if (call.name() == "CreateRecreationalGame")
        judgeMoneyRequest(call.userId, "create " + call["matchup_inputs"]["buy_in_amount"].toString(),
                          answer);
    if (call.name() == "UpdateUserScore") judgeScore(call);
}

void Umpire::judgeMoneyRequest(const std::string& userId, const std::string& what,
                               const standin::Answer& answer) {
    // What the backend has refused for an old packet is rightly sent again with a new one.
    if (answer.response.body.find("GEOVELL_TOKEN_EXPIRED") != std::string::npos) return;
    const std::string wish = userId + " " + what;
    if (++requests[wish] <= wishes[wish]) return;
    const auto* tournament = world.backend.findTournament(what.substr(what.find(' ') + 1));
    if (tournament && tournament->buyIn == Decimal(0) && openWishes > 0) {
        openWishes--;
        wishes[wish]++;
    } else {
        trace.fault("Nobody asked for this: " + wish);
    }
}

void Umpire::judgeScore(const standin::Call& call) {
    const JSON& params = call["params"];
    auto* tournament = world.backend.findTournament(std::string(params["matchup_id"].text()));
    const auto* entry = tournament->entryOf(call.userId);
    if (entry && params["score"].integer() < entry->score)
        trace.fault("A score fell in " + tournament->title);

    const std::string game(JSON::parse(params["metadataString"].text())["baseball_game_id"].text());
    if (playerOfGame.try_emplace(game, call.userId).first->second != call.userId)
        trace.fault("One game counts for two players");
}

// --- What the program shows and keeps ---

void Umpire::judgeProgram() {
    judgeScreens();
    judgeBelongings();
    if (player.empty()) return;
    auto& services = container();
    belongings = {{"API", diamondel::corvane().client->api()},
                  {"GraphQLAPI", services.resolve<corvane::GraphQLAPI>()},
                  {"ComplianceService", services.resolve<corvane::ComplianceService>()},
                  {"LocationService", services.resolve<corvane::LocationService>()}};
}

void Umpire::judgeScreens() {
    const auto& client = diamondel::corvane().client;
    const auto& statistics = *diamondel::GameStatsViewModel::shared();
    for (const auto* user : {&client->user(), &statistics.corvaneUser()})
        if (*user && (*user)->id.value_or("") != player) trace.fault("The app shows another player");

    for (const auto& tournament : statistics.activeTournaments()) {
        const auto entry = diamondel::currentUserEntry(tournament);
        if (!entry) {
            trace.fault("The app shows another player's tournaments");
            continue;
        }
        auto& last = shown[tournament.id + player];
        if (entry->score < last) trace.fault("The score that is shown fell in " + tournament.title);
        last = entry->score;
        const auto* counted = world.backend.findTournament(tournament.id)->entryOf(player);
        if (entry->score > counted->score.value_or(0))
            trace.fault("A score is shown that doesn't count in " + tournament.title);
    }
}

void Umpire::judgeBelongings() {
    std::erase_if(leftBehind, [this](const auto& left) {
        const auto& [name, thing, since] = left;
        const bool isLate = now() - since > longest;
        if (isLate && !thing.expired())
            trace.fault("The " + name + " of a player who has left is still at work");
        return isLate || thing.expired();
    });
}

void Umpire::judgeScores(const standin::Player& player) {
    const auto& visible = diamondel::GameStatsViewModel::shared()->activeTournaments();
    for (auto& tournament : world.backend.tournaments) {
        const auto* entry = tournament.entryOf(player.id);
        if (!entry) continue;
        const std::string name = player.username + " in " + tournament.title;

        const std::size_t stat = indexOfStat(tournament.gameId);
        const double joined = joinedAt.at(player.id + tournament.id);
        std::int64_t least = 0, most = 0;
        for (const Game& game : games) {
            if (game.player != player.id) continue;
            most = std::max(most, game.possible[stat]);
            if (joined < game.endedAt) least = std::max(least, game.sure[stat]);
        }
        const std::int64_t score = entry->score.value_or(0);
        const bool isOpen = tournament.status == "OPEN";
        trace.note(name + " has " + std::to_string(score) + ", should have " + std::to_string(least) +
                   " to " + std::to_string(most) + (isOpen ? "" : ", and is over"));
        if (score > most) trace.fault(name + " has somebody else's score");
        if (!isOpen) continue;
        if (score < least) trace.fault(name + " lost a score");

        const auto seen = std::ranges::find(visible, tournament.id, &corvane::TournamentsMatchup::id);
        if (seen == visible.end())
            trace.fault(name + " doesn't see the tournament");
        else if (!isLeaderboardOf(tournament, *seen))
            trace.fault(name + " sees another leaderboard");
    }
}

bool Umpire::isLeaderboardOf(const standin::Tournament& tournament,
                             const corvane::TournamentsMatchup& shown) const {
    std::map<std::string, std::int64_t> counted, visible;
    for (const auto& entry : tournament.entries)
        counted[world.backend.findPlayer(entry.playerId)->username] = entry.score.value_or(0);
    for (const auto& entry : diamondel::leaderboardEntries(shown)) visible[entry.username] = entry.score;
    return counted == visible;
}

void Umpire::programStarts() {
    tasksOfOthers = platform::detail::Run::count;
}

std::size_t Umpire::unrest() const {
    const std::size_t tasks = platform::detail::Run::count - tasksOfOthers;
    const std::size_t subscriptions = world.backend.subscriberCount();
    trace.note(std::to_string(tasks) + " tasks and " + std::to_string(subscriptions) +
               " subscriptions are left");
    return tasks + subscriptions;
}

void Umpire::judgeMoney() {
    for (const auto& player : world.backend.players) {
        std::map<std::string, int> times;
        for (const auto& transaction : player.transactions) {
            const std::string what =
                transaction.at("method").toString() + " of " + transaction.at("amount").toString();
            if (++times[what] > 1) trace.fault(player.username + " paid twice: " + what);
        }
    }
}

}  // namespace simulation
