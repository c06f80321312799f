// Tournaments: joining them, and the others who play in them.
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// Sets up tournaments that players join by a direct call or at their page, while others score,
// take places and call them off. heard adds up the buy-ins of the joins that succeeded, by
// tournament. Both a regular end and a calling off go through payOut, which compares the money
// that players gained with that sum. The ledger is told to guard the join, that it is had once,
// and which words confirm it.
constexpr auto join = "MatchupJoinPoolTournament";

struct Tournaments : Deeds {
    explicit Tournaments(Evening& evening) : Deeds(evening) {
        // rival is a member with an initialiser, so she exists by now and can be entered in each
        // tournament.
        furnish();
        evening.umpire.ledger.guard(join);
        evening.umpire.ledger.isHadOnce(join);
        for (const char* words : {"Confirm", "Join Tournament", "Reserve Your Spot"})
            evening.umpire.ledger.isConfirmedBy(join, words);
        may("join a tournament", 3, &Tournaments::joinOne);
        may("join a tournament at its page", 4, &Tournaments::joinAtItsPage)
            .when([this] { return player() != nullptr; })
            .atTheScreen();
        may("others play in a tournament", 3, &Tournaments::goOn);
        may("somebody takes a place in a tournament", 1, &Tournaments::takePlace);
        may("a host calls a tournament off", 1, &Tournaments::callOff);
    }

    void furnish() {
        // Rises by one with each tournament, from 0 to 4. The first is free and has no reward, and
        // titles stay distinct although statistics repeat: "HOMERUNS 0" and "HOMERUNS 3".
        int buyIn = 0;
        for (const char* statistic : {"HOMERUNS", "STRIKEOUTS", "RUNS", "HOMERUNS", "RUNS"}) {
            auto& tournament = world.backend.add(standin::Tournament{
                .title = std::string(statistic) + " " + std::to_string(buyIn),
                .gameId = statistic,
                .rewardType = buyIn ? "POOL_TOURNAMENT_CASH_FIXED_REWARD" : "POOL_TOURNAMENT_NO_REWARD",
                .buyIn = buyIn,
                .startsAt = world.backend.now() + (chance.happens(0.3) ? chance.upTo(300) : 0),
                .entries = {{.playerId = rival.id}},
                .shares = {50, 30, 20}});
            buyIn++;
            // These places are given and not joined, so heard never adds a buy-in for them.
            for (auto* player : evening.players)
                if (chance.happens(0.4)) tournament.entries.push_back({.playerId = player->id});
            // Leaves room for exactly one more: with 3 entries the limit is 4. takePlace may fill
            // it before a player does.
            if (chance.happens(0.3)) tournament.maxParticipants = std::ssize(tournament.entries) + 1;
        }
    }

    // --- What players do ---

    Async<> joinOne() {
        const auto& tournament = chance.oneOf(world.backend.tournaments);
        tell("it is " + tournament.title);
        // Joins without the screen. The ledger is told the buy-in as the price that this may cost.
        co_await ask({.request = join, .about = tournament.id, .pays = tournament.buyIn},
                     [&] { return api()->joinTournament(tournament.id); });
    }

    Async<> joinAtItsPage() {
        const auto& tournament = chance.oneOf(world.backend.tournaments);
        tell("it is " + tournament.title);
        co_await hands.open({.kind = CorvaneFlow::tournamentDetails, .matchupId = tournament.id});
        // Read before the page is awaited, so a tournament that is called off while the page loads
        // isn't held against it.
        const bool isCalledOff = tournament.status.starts_with("CANCELED");
        co_await hands.see({tournament.title});
        const bool isOffered = hands.sees("Buy in") || hands.sees("Join");
        must(!isCalledOff || !isOffered, tournament.title + " was called off, and its page still sells it");
        const bool isFree = tournament.buyIn.isZero(), isAhead = tournament.startsAt > Date::now();
        // The button depends on both: a free one that is still ahead says "Early Join", and one
        // with a buy-in that has begun says "Buy in".
        co_await hands.tap(isAhead ? (isFree ? "Early Join" : "Early Buy In") : isFree ? "Join" : "Buy in");
        co_await hands.see({"TERMS"});
        // Others use the phone, too.
        const auto isTheSame = [&, before = visit()] {
            // The visit has to be the same one, and the page still this tournament's or its terms.
            // Otherwise the tap could confirm something else.
            return visit() == before && (hands.sees(tournament.title) || hands.sees("TERMS"));
        };
        co_await ask({.request = join, .about = tournament.id, .pays = tournament.buyIn}, [&]() -> Async<> {
            co_await hands.tap("Confirm", isTheSame);
            const std::string news =
                co_await hands.see({"Let's play!", "Could not join tournament.", "Not confirmed yet"});
            // Only this text is a clear no. The other leaves open whether the place was taken and
            // paid for.
            if (news == "Could not join tournament.") throw Refused();
            if (news == "Not confirmed yet") throw Hands::LostSight("nobody knows whether they have joined");
        });
    }

    // --- What becomes of it ---

    void goOn() {
        auto& tournament = chance.oneOf(world.backend.tournaments);
        // A tournament with money in it ends more often, in 4 of 10 cases against 1 of 10. In the
        // others rita gets a new score from 0 to 19, if she is entered.
        if (chance.happens(tournament.pot().isZero() ? 0.1 : 0.4))
            payOut(tournament);
        else if (auto* entry = tournament.entryOf(rival.id))
            entry->score = chance.below(20);
        world.backend.publish();
    }

    void takePlace() {
        auto& tournament = chance.oneOf(world.backend.tournaments);
        // gus enters only once and only where there is room. He comes in without a join, so paidIn
        // stays as it is.
        if (tournament.hasRoom() && !tournament.entryOf(guest.id))
            tournament.entries.push_back({.playerId = guest.id});
        world.backend.publish();
    }

    // Before anybody has played for it. Everybody gets their money back.
    void callOff() {
        auto& tournament = chance.oneOf(world.backend.tournaments);
        const auto hasScore = [](const auto& entry) { return entry.score.has_value(); };
        // One score is enough to rule it out, so a tournament in which goOn has let rita play
        // can't be called off any more.
        if (tournament.status != "OPEN" || std::ranges::any_of(tournament.entries, hasScore)) return;
        // Has to come before the new status, because payOut does nothing for a tournament that
        // isn't open.
        payOut(tournament);
        tournament.status = chance.oneOf({"CANCELED_BY_OWNER", "CANCELED_GAME_CANCELED", "CANCELED_TIMEOUT"});
        world.backend.publish();
    }

    void heard(const standin::Call& call) override {
        // A join that failed has brought in no buy-in and must not raise what is expected to go
        // out.
        if (call.name() != join || !call.succeeded) return;
        const std::string id(call["params"]["matchup_id"].text());
        paidIn[id] += world.backend.findTournament(id)->buyIn;
    }

    // The pot that came in is the pot that goes out.
    void payOut(standin::Tournament& tournament) {
        // A tournament that has ended or was called off has paid already.
        if (tournament.status != "OPEN") return;
        const Decimal before = allMoney();
        evening.umpire.ledger.book(nullptr);
        world.backend.end(tournament);
        evening.umpire.ledger.book(nullptr);  // nobody has asked for a prize
        const Decimal paidOut = allMoney() - before;
        tell(tournament.title + " is over and pays $" + paidOut.toString());
        // Two successful joins at 3 bring in 6, so 6 must go out, whether as prizes or as money
        // returned.
        must(paidOut == paidIn[tournament.id],
             tournament.title + " pays $" + paidOut.toString() + " of $" + paidIn[tournament.id].toString());
    }

    Decimal allMoney() const {
        Decimal money = 0;
        // Money on its way counts as the player's already, so the sum stays the same when it
        // arrives in the balance.
        for (const auto& player : world.backend.players) money += player.balance + player.onItsWay;
        return money;
    }

    standin::Player& rival = world.backend.add({.username = "rita"});
    standin::Player& guest = world.backend.add({.username = "gus"});
    // Holds only what successful joins have brought in since the evening began. A tournament
    // nobody has joined that way has to pay out nothing.
    std::map<std::string, Decimal> paidIn;  // by tournament
};

const Registered<Tournaments> tournaments;

}  // namespace

}  // namespace simulation
