// Tournaments: joining them, and the others who play in them.
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

constexpr auto join = "MatchupJoinPoolTournament";

struct Tournaments : Deeds {
    explicit Tournaments(Evening& evening) : Deeds(evening) {
        furnish();
        evening.umpire.ledger.guard(join);
        may("join a tournament", 5, &Tournaments::joinOne);
        may("others play in a tournament", 2, &Tournaments::goOn);
    }

    void furnish() {
        int buyIn = 0;
        for (const char* statistic : {"HOMERUNS", "STRIKEOUTS", "RUNS", "HOMERUNS", "RUNS"}) {
            auto& tournament = world.backend.add(standin::Tournament{
                .title = std::string(statistic) + " " + std::to_string(buyIn),
                .gameId = statistic,
                .rewardType = buyIn ? "POOL_TOURNAMENT_CASH_FIXED_REWARD" : "POOL_TOURNAMENT_NO_REWARD",
                .buyIn = buyIn,
                .entries = {{.playerId = rival.id}}});
            buyIn++;
            for (auto* player : evening.players)
                if (chance.happens(0.4)) tournament.entries.push_back({.playerId = player->id});
        }
    }

    Async<> joinOne() {
        const auto& tournament = chance.oneOf(world.backend.tournaments);
        tell("it is " + tournament.title);
        co_await ask({.request = join, .about = tournament.id, .pays = tournament.buyIn},
                     [&] { return api()->joinTournament(tournament.id); });
    }

    void goOn() {
        auto& tournament = chance.oneOf(world.backend.tournaments);
        if (chance.happens(0.2)) {
            tell(tournament.title + " is over");
            tournament.status = "CLOSED";
        } else {
            tournament.entryOf(rival.id)->score = chance.below(20);
        }
        world.backend.publish();
    }

    standin::Player& rival = world.backend.add({.username = "rita"});
};

const Registered<Tournaments> tournaments;

}  // namespace

}  // namespace simulation
