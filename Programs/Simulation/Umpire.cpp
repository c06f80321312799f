#include "Programs/Simulation/Umpire.hpp"

#include <algorithm>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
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

double now() {
    return mainQueue().wallTime();
}

std::size_t place(const std::string& gameId) {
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

// --- What reaches the backend ---

void Umpire::judge(const standin::Call& call, const standin::Answer& answer) {
    const std::string variables = call.variables.toString();
    trace.note("  backend: " + call.name() + " " + variables + (answer.cut ? " cut" : ""));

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

    const JSON& params = call["params"];
    if (call.name() == "MatchupJoinPoolTournament")
        judgeMoneyRequest(call.userId + " join " + std::string(params["matchup_id"].text()), answer);
    if (call.name() == "CreateRecreationalGame")
        judgeMoneyRequest(call.userId + " create " + call["matchup_inputs"]["buy_in_amount"].toString(),
                          answer);
    if (call.name() == "UpdateUserScore") judgeScore(call);
}

void Umpire::judgeMoneyRequest(const std::string& what, const standin::Answer& answer) {
    // What the backend has refused for an old packet is rightly sent again with a new one.
    if (answer.response.body.find("GEOVELL_TOKEN_EXPIRED") != std::string::npos) return;
    joinedAt.try_emplace(what, now());
    if (++requests[what] > wishes[what]) trace.fault("Nobody asked for this: " + what);
}

void Umpire::judgeScore(const standin::Call& call) {
    const JSON& params = call["params"];
    const auto* tournament = world.backend.findTournament(std::string(params["matchup_id"].text()));
    const auto entry =
        std::ranges::find(tournament->entries, call.userId, &standin::Tournament::Entry::playerId);
    if (entry != tournament->entries.end() && params["score"].integer() < entry->score)
        trace.fault("A score fell in " + tournament->title);

    const std::string game(JSON::parse(params["metadataString"].text())["baseball_game_id"].text());
    if (playerOfGame.try_emplace(game, call.userId).first->second != call.userId)
        trace.fault("One game counts for two players");
}

// --- What the players see ---

void Umpire::judgeScreens() {
    const auto& client = diamondel::corvane().client;
    const auto& statistics = *diamondel::GameStatsViewModel::shared();
    for (const auto* user : {&client->user(), &statistics.corvaneUser()})
        if (*user && (*user)->id.value_or("") != player) trace.fault("The app shows another player");

    for (const auto& tournament : statistics.activeTournaments()) {
        auto entry = diamondel::currentUserEntry(tournament);
        if (!entry) {
            trace.fault("The app shows another player's tournaments");
            continue;
        }
        auto& last = shown[tournament.id + player];
        if (entry->score < last) trace.fault("The score that is shown fell in " + tournament.title);
        last = entry->score;
    }
}

void Umpire::judgeStoredFiles(const std::vector<std::string>& contents) {
    for (const std::string& content : contents)
        if (content.find("eyJ") != std::string::npos) trace.fault("A token was stored in a file");
}

void Umpire::judgeScores(const standin::Player& player) {
    const auto& visible = diamondel::GameStatsViewModel::shared()->activeTournaments();
    for (const auto& tournament : world.backend.tournaments) {
        const auto entry =
            std::ranges::find(tournament.entries, player.id, &standin::Tournament::Entry::playerId);
        if (entry == tournament.entries.end()) continue;
        const std::string name = player.username + " in " + tournament.title;

        const std::size_t stat = place(tournament.gameId);
        const auto joined = joinedAt.find(player.id + " join " + tournament.id);
        std::int64_t least = 0, most = 0;
        for (const Game& game : games) {
            if (game.player != player.id) continue;
            most = std::max(most, game.possible[stat]);
            if (joined == joinedAt.end() || joined->second < game.endedAt)
                least = std::max(least, game.sure[stat]);
        }
        const std::int64_t score = entry->score.value_or(0);
        trace.note(name + " has " + std::to_string(score) + ", should have " + std::to_string(least) +
                   " to " + std::to_string(most));
        if (score < least) trace.fault(name + " lost a score");
        if (score > most) trace.fault(name + " has somebody else's score");

        const auto seen = std::ranges::find(visible, tournament.id, &corvane::TournamentsMatchup::id);
        if (seen == visible.end())
            trace.fault(name + " doesn't see the tournament");
        else if (diamondel::currentUserScore(*seen) != score)
            trace.fault(name + " sees another score");
    }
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
