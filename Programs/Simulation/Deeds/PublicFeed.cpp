// The public feed: matchups on what professionals do. Others put them up, and the first one takes them.
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// Puts matchups of a rival on the public feed and has the signed-in player accept one on the
// screen. offer() clears away the open public matchups before it adds its own, so the feed has a
// single one to take. take() accepts it and sorts the end into accepted, refused or unknown, while
// afterwards() puts one up for nothing and checks that the player gets to see it.
constexpr auto accept = "AcceptPVPMatchup";

struct PublicFeed : Deeds {
    explicit PublicFeed(Evening& evening) : Deeds(evening) {
        auto& backend = world.backend;
        evening.umpire.ledger.guard(accept);
        evening.umpire.ledger.isConfirmedBy(accept, "ACCEPT");
        const auto& game = backend.professionalGames.emplace_back(
            standin::ProfessionalGame{.homeTeam = "Otters", .awayTeam = "Lanterns"});
        // The member is filled first and then copied to the backend, so both have the same id and
        // offer() can name the professional by it.
        for (auto [name, side] : {std::pair{"Reyes", &ownSide}, {"Okafor", &otherSide}}) {
            *side = {.firstName = "M", .lastName = name, .team = "Otters", .gameId = game.id};
            backend.professionals.push_back(*side);
        }
        may("take a matchup of the feed", 3, &PublicFeed::take)
            .when([this] { return player(); })
            .atTheScreen();
        may("look for their own matchups", 1, &PublicFeed::lookForOwn)
            .when([this] { return player(); })
            .atTheScreen();
    }

    // It stands at the top of the feed, and no other has its price.
    const standin::Matchup& offer(const Decimal& stake) {
        auto& backend = world.backend;
        // Without this, the general ACCEPT MATCHUP button in take() could belong to an older offer
        // with another price.
        for (auto& matchup : backend.matchups)
            if (matchup.isPublic && matchup.status == "OPEN")
                backend.cancel(matchup, "CANCELED_NOT_ACCEPTED");
        // take() reads the id through the returned reference after it has waited for the screen,
        // so the backend has to keep its matchups in place while others are added.
        auto& matchup = backend.matchups.emplace_back(
            standin::Matchup{.creatorId = rival.id,
                             .stake = stake,
                             .groups = {{.professionalId = ownSide.id}, {.professionalId = otherSide.id}},
                             .isPublic = true});
        // The rival takes the first group, which leaves the second for whoever accepts.
        backend.join(matchup, rival, matchup.groups[0].id);
        evening.umpire.ledger.enterOwnDoing(rival);
        evening.umpire.ledger.book(nullptr);
        return matchup;
    }

    Async<> take() {
        const Decimal stake = oddAmount(1);
        const auto& matchup = offer(stake);
        tell("it is for $" + stake.toString());
        co_await hands.open({CorvaneFlow::publicFeed});
        co_await hands.tap("ACCEPT MATCHUP");
        // The price is part of the label, so seeing this button also shows that the right matchup
        // is open.
        const std::string button = "ACCEPT " + corvane::formattedMoney(stake) + " MATCHUP";
        co_await hands.see({button});
        co_await ask({.request = accept, .about = matchup.id, .pays = stake}, [=, this]() -> Async<> {
            // who is taken at the moment of the tap. If nobody is signed in by then it is null,
            // and the condition fails.
            co_await hands.tap(button, [=, this, who = player()] { return who && player() == who; });
            const std::string seen =
                co_await hands.see({"Matchup accepted!", "Error Accepting Matchup", "Low Funds"});
            if (seen == "Matchup accepted!") co_return;
            // Comes before the refusal, because an error that leaves the outcome open may still
            // have cost the stake. Counting it as refused would claim that nothing was paid.
            if (hands.sees("We don't know yet")) throw Hands::LostSight("nobody knows what has become of it");
            throw Refused();
        });
    }

    Async<> lookForOwn() {
        co_await hands.open({CorvaneFlow::myMatchups});
        // Either text will do, since the player may or may not have matchups.
        co_await hands.see({"VIEW ALL", "You currently have no matchup activity."});
    }

    Async<> afterwards(standin::Player& player) override {
        // With a stake of 0 the rival puts nothing in.
        offer(0);
        co_await hands.open({CorvaneFlow::publicFeed});
        co_await hands.see({"M. Reyes"});
        must(hands.sees("M. Reyes"), player.username + " doesn't see what others have put up");
        co_await lookForOwn();  // the feed would stay open when the player has left
    }

    standin::Professional ownSide, otherSide;
    standin::Player& rival = world.backend.add({.username = "theo", .balance = 10'000});
};

const Registered<PublicFeed> publicFeed;

}  // namespace

}  // namespace simulation
