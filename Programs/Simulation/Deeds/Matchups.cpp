// Games among friends, for a stake.
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct Matchups : Deeds {
    explicit Matchups(Evening& evening) : Deeds(evening) {
        may("challenge a friend", 4, &Matchups::challenge);
    }

    Async<> challenge() {
        const Decimal stake = oddAmount(1);
        tell("it is for $" + stake.toString());
        co_await ask({.request = "CreateRecreationalGame", .about = stake.toString(), .pays = stake},
                     [=, this]() -> Async<> {
                         const corvane::RewardType atStake{.cashReward = stake};
                         const std::string id = co_await api()->createRecreationalGame(
                             "DARTS", atStake, corvane::PlayStyle::groupVsGroup);
                         must(world.backend.findMatchup(id),
                              "They were told of a challenge that isn't there");
                     });
    }
};

const Registered<Matchups> matchups;

}  // namespace

}  // namespace simulation
