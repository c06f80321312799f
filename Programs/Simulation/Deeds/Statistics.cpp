// Players look back at what they have played.
#include <algorithm>

#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct Statistics : Deeds {
    explicit Statistics(Evening& evening) : Deeds(evening) {
        may("look back at ended matchups", 1, &Statistics::lookBack)
            .when([this] { return player() && hasPlayed(*player()); })
            .atTheScreen();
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
        co_await hands.tap("Filters");
        co_await hands.tap("DONE");
        co_await hands.see({"Search Matchups"});
    }

    Async<> afterwards(standin::Player& player) override {
        if (!hasPlayed(player)) co_return;
        co_await lookBack();
        co_await sleepFor(5);
        must(hands.sees("Filters") && !hands.sees("You currently have no matchup activity."),
             player.username + " doesn't see what they have played");
    }
};

const Registered<Statistics> statistics;

}  // namespace

}  // namespace simulation
