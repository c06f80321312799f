// Players look back at what they have played, and read how they have done.
#include <algorithm>

#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Lets players read their past matchups and figures, and compares the figures with the backend's.
// The constructor adds a closed matchup between the first two players, so there is something to
// look back at from the start. The comparison is made in afterwards, for one player drawn in
// whose, and reads the numbers off the page that open() has brought up.
struct Statistics : Deeds {
    explicit Statistics(Evening& evening) : Deeds(evening) {
        // The evening needs at least two players for this. The pair holds copies of their ids.
        const auto& [winner, loser] = std::pair(evening.players[0]->id, evening.players[1]->id);
        world.backend.matchups.push_back(  // from an earlier evening
            {.creatorId = winner,
             .status = "CLOSED",
             .groups = {{.playerIds = {winner}, .outcome = "WIN"},
                        {.playerIds = {loser}, .outcome = "LOSS"}}});
        may("look back at ended matchups", 3, &Statistics::lookBack)
            .when([this] { return player() && hasPlayed(*player()); })
            .atTheScreen();
        may("look at their statistics", 2, &Statistics::open).when([this] { return player(); }).atTheScreen();
    }

    bool hasPlayed(const standin::Player& player) const {
        return std::ranges::any_of(world.backend.matchups, [&](const standin::Matchup& matchup) {
            return matchup.status.starts_with("CLOSED") && matchup.holds(player.id);
        });
    }

    Async<> lookBack() {
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap("STATS");
        co_await hands.tap("View all matchups");
        co_await hands.see({"Search Matchups"});
        // The filters are opened and closed unchanged. The list has to be there again afterwards.
        co_await hands.tap("Filters");
        co_await hands.tap("DONE");
        co_await hands.see({"Search Matchups"});
    }

    Async<> open() {
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap("STATS");
        co_await hands.see({"WINS"});
    }

    // One look an evening is enough: nothing here depends on who it is.
    Async<> afterwards(standin::Player& player) override {
        // Compares addresses, so it must be the very object that the evening holds.
        if (&player != evening.players[whose]) co_return;
        if (hasPlayed(player)) {
            co_await lookBack();
            // Gives the list time to arrive, since the check below judges what is there at that
            // moment.
            co_await sleepFor(5);
            must(hands.sees("Filters") && !hands.sees("You currently have no matchup activity."),
                 player.username + " doesn't see what they have played");
        }
        co_await open();
        for (const auto& [label, outcome] : {std::pair("WINS", "WIN"), {"LOSSES", "LOSS"}, {"TIES", "TIE"}}) {
            // Both are compared as text, so a figure of nothing has to read "0". With only the
            // matchup from the constructor, its winner reads 1, 0 and 0.
            const std::string shown = hands.readAfter(label), played = std::to_string(count(player, outcome));
            must(shown == played,
                 player.username + " reads of " + shown + " " + label + ", and has " + played);
        }
    }

    std::ptrdiff_t count(const standin::Player& player, const std::string& outcome) const {
        return std::ranges::count_if(world.backend.matchups, [&](const auto& matchup) {
            // Counts matchups, not sides, and goes by the outcome alone without asking for the
            // status.
            return std::ranges::any_of(matchup.groups, [&](const auto& side) {
                return side.outcome == outcome && std::ranges::count(side.playerIds, player.id) > 0;
            });
        });
    }

    // Drawn once for the evening, so that afterwards picks out the same player however often it is
    // called.
    const std::size_t whose = chance.below(evening.players.size());
};

const Registered<Statistics> statistics;

}  // namespace

}  // namespace simulation
