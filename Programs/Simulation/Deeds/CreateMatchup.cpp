// From the games page to a matchup that others are invited to.
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Makes one matchup per deed and follows it from the games page to the invitation. The stake marks
// the deed all the way: it is typed in, told to the ledger with the request, and has to stand on
// the screen, with the same player at the phone, for the last "Next". The words that the app shows
// then decide whether the matchup was made, refused or lost from sight.
struct CreateMatchup : Deeds {
    explicit CreateMatchup(Evening& evening) : Deeds(evening) {
        for (const char* words : {"Next", "Select"})
            evening.umpire.ledger.isConfirmedBy("CreateRecreationalGame", words);
        may("create a matchup", 5, &CreateMatchup::create).when([this] { return player(); }).atTheScreen();
    }

    Async<> create() {
        // The first costs 21 and the next 22. The same number is what the ledger gets as the
        // subject of the request.
        const Decimal stake = 20 + ++count;  // no other is like it
        co_await hands.open({corvane::CorvaneFlow::createGamesMatchup});
        co_await hands.tap("Darts");
        co_await hands.tap(chance.happens(0.5) ? "Free For All" : "Versus");
        co_await hands.tap("Next");
        co_await hands.enter("buyIn", stake.toString());
        tell("it is for $" + stake.toString());
        const auto isStillTheirs = [=, this, creator = player()] {
            return player() == creator && hands.sees("$" + stake.toString());
        };
        co_await ask({.request = "CreateRecreationalGame", .about = stake.toString(), .pays = stake},
                     [=, this]() -> Async<> {
                         co_await hands.tap("Next", isStillTheirs);
                         const std::string news =
                             co_await hands.see({"INVITE PLAYERS", "Error Creating Matchup",
                                                 "Matchup Not Confirmed Yet", "Not Confirmed Yet"});
                         if (news == "Error Creating Matchup") throw Refused();
                         // The two "not confirmed" texts leave open whether the matchup exists, so
                         // they mustn't count as a refusal.
                         if (news != "INVITE PLAYERS")
                             throw Hands::LostSight("nobody knows what has become of the matchup");
                     });
        co_await hands.tap("Copy Link");
        co_await hands.tap("Done");
    }

    int count = 0;
};

const Registered<CreateMatchup> createMatchup;

}  // namespace

}  // namespace simulation
