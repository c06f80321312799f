/*
 * Fills a backend with players in unusual states and gives two of them a past. The players are
 * added first, because matchups and tournaments refer to their ids. The past is played through the
 * backend's own operations, step by step, instead of being written down as a result.
 */
#include "Programs/Simulation/Visitors.hpp"

namespace simulation {

using namespace platform;
using standin::Matchup;
using standin::Player;
using standin::Tournament;

// Leaves one matchup for each outcome: won, lost, ended without a winning group, canceled, and one
// that has begun and goes on, for a cap instead of a stake.
static void playMatchups(standin::Backend& backend, Player& one, Player& other) {
    // Each matchup is finished before the next is added, so no reference has to outlast a growing
    // container.
    const auto play = [&](const Decimal& stake, const JSON& reward = {}) -> Matchup& {
        auto& matchup = backend.matchups.emplace_back(Matchup{.creatorId = one.id,
                                                              .stake = stake,
                                                              .tenantReward = reward,
                                                              .groups = std::vector<Matchup::Group>(2)});
        backend.join(matchup, one, matchup.groups[0].id);
        backend.join(matchup, other, matchup.groups[1].id);
        return matchup;
    };
    auto& won = play(2);
    backend.end(won, won.groups[0].id);
    auto& lost = play(3);
    backend.end(lost, lost.groups[1].id);
    backend.end(play(1), "");
    backend.cancel(play(4), "CANCELED_BY_OWNER");
    backend.begin(play(0, JSON::object({{"intent_id", "cap"}, {"title", "A cap"}})));
}

// One is still open, the other is over.
static void playTournaments(standin::Backend& backend, const Player& one, const Player& other) {
    for (const char* title : {"Best of three", "Best of last week"}) {
        auto& tournament = backend.add(Tournament{
            .title = title,
            .maxAttempts = 3,
            .entries = {{.playerId = other.id}, {.playerId = one.id}},
            .details = {
                {"game", JSON::parse(R"({"game_id": "HOMERUNS", "name": "Home runs", "how_to_win_labels":
                {"instructions": {"steps": [{"step": "1", "text": "Start a game."}]}}})")}}});
        // The order of the entries above decides who is who: the first is the other player's.
        tournament.setScore(tournament.entries[0], 5);
        // With 3 the player is behind the other's 5, with 7 ahead. Two of three attempts are used,
        // so one is left in the open tournament.
        for (int score : {3, 7}) {
            auto& entry = tournament.entries[1];
            if (!entry.rounds.empty()) tournament.beginRound(entry);
            tournament.setScore(entry, score);
            tournament.endRound(entry, Date::now());
        }
    }
    // Stands after the loop, so only the tournament added last is ended.
    backend.end(backend.tournaments.back());
}

Visitors addVisitors(standin::Backend& backend) {
    std::vector<Player*> all;
    const auto add = [&](const std::string& name) {
        // The count so far is the last digit, which keeps numbers distinct and equally long for up
        // to ten players.
        const std::string phoneNumber = "+1555200000" + std::to_string(all.size());
        // The pointers go into the backend, so its players must stay where they are when others
        // are added.
        return all.emplace_back(&backend.add({.username = name, .phoneNumber = phoneNumber, .balance = 50}));
    };
    for (const char* status : {"UNVERIFIED", "USER_SCAN_REQUIRED", "SUSPENDED", "BLOCKED"})
        add("stranger" + std::to_string(all.size()))->accountStatus = status;
    Player *paula = add("paula"), *vera = add("vera"), *vito = add("vito");
    paula->excludedUntil = Date::now() + 24 * 60 * 60;
    playMatchups(backend, *vera, *vito);
    playTournaments(backend, *vera, *vito);
    return {.all = all, .excluded = paula, .veteran = vera, .opponent = vito};
}

}  // namespace simulation
