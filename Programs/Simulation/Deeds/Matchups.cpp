// Games among friends, for a stake: somebody challenges, others accept, somebody wins, and some of them quarrel.
#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/Values/Text.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using standin::Matchup;

// Plays games for a stake from the challenge to the payout, with players on this phone and with
// frank, who acts on the backend directly. Conditions such as toBegin decide both whether a deed
// is offered and which matchup it takes. The deeds on the screen open that matchup and mostly end
// in decide, which announces the expected payment, taps, and sorts the outcome into done, refused
// or unknown. At the end the screen is compared with the matchup's status, and the stakes held
// with the stakes owed.
constexpr auto accept = "AcceptRecreationMatchup", start = "UpdateRecreationalMatchup",
               settle = "EnterRecreationalMatchupOutcome", cancel = "GYPCancelMatchup";

struct Matchups : Deeds {
    explicit Matchups(Evening& evening) : Deeds(evening) {
        auto& ledger = evening.umpire.ledger;
        for (const char* request : {accept, start, settle, cancel}) ledger.guard(request);
        // These two are the requests whose wishes carry a negative payment: money comes back to
        // the player.
        for (const char* request : {settle, cancel}) ledger.paysOut(request);
        // The texts are beginnings of the buttons that decide taps, so "REMATCH" fits the button
        // with an amount and the one without.
        ledger.isConfirmedBy(accept, "ACCEPT");
        ledger.isConfirmedBy(cancel, "Cancel Matchup");
        ledger.isConfirmedBy("CreateRecreationalGame", "REMATCH");

        const auto isPossible = [this](const auto& fits) {
            // The condition is asked long after the constructor has returned, so it keeps its own
            // copy of fits. The player is tested first because find dereferences player().
            return [=, this] { return player() && find(fits); };
        };
        may("challenge a friend", 4, &Matchups::challenge);
        may("friends play along", 8, &Matchups::friendsPlayAlong);
        may("accept a challenge", 3, &Matchups::acceptOne).when(isPossible(toAccept)).atTheScreen();
        may("begin a game among friends", 5, &Matchups::begin).when(isPossible(toBegin)).atTheScreen();
        may("say who has won", 8, &Matchups::enterResult).when(isPossible(toSettle)).atTheScreen();
        may("ask for a rematch", 3, &Matchups::askForRematch).when(isPossible(toRepeat)).atTheScreen();
        may("send a player away", 4, &Matchups::sendAway).when(isPossible(toBegin)).atTheScreen();
        may("call a game off", 1, &Matchups::callOff).when(isPossible(toCallOff)).atTheScreen();
    }

    // --- What somebody could do with a matchup ---

    using Fits = std::function<bool(const Matchup&, const std::string& player)>;
    // Counts the sides that have somebody on them: a fresh challenge has two groups, but one side.
    static std::size_t sides(const Matchup& matchup) {
        return std::size_t(
            std::ranges::count_if(matchup.groups, [](auto& side) { return !side.playerIds.empty(); }));
    }
    // Whoever is in the matchup already, its creator included, can't accept it again.
    const Fits toAccept = [](auto& matchup, auto& player) {
        return matchup.status == "OPEN" && !matchup.holds(player);
    };
    const Fits toCallOff = [](auto& matchup, auto& player) {
        return matchup.status == "OPEN" && matchup.creatorId == player;
    };
    // Narrower than toCallOff: a creator who is still alone can call the game off, but not begin
    // it.
    const Fits toBegin = [this](auto& matchup, auto& player) {
        return toCallOff(matchup, player) && sides(matchup) > 1;
    };
    const Fits toSettle = [](auto& matchup, auto& player) {
        return matchup.status == "PENDING_OUTCOMES" && matchup.creatorId == player;
    };
    // Covers "CLOSED" and "CLOSED_TIE"; a cancelled game can't be repeated.
    const Fits toRepeat = [](auto& matchup, auto& player) {
        return matchup.status.starts_with("CLOSED") && matchup.holds(player);
    };

    // Needs a signed-in player, which the conditions in the constructor check beforehand.
    Matchup* find(const Fits& fits) { return find(fits, player()->id); }
    // Picks by chance among all that fit, so two calls may give different matchups; a deed has to
    // keep the one that it found. Gives null if nothing fits.
    Matchup* find(const Fits& fits, const std::string& who) {
        std::vector<Matchup*> all;
        for (auto& matchup : world.backend.matchups)
            if (!matchup.isOnProfessionals() && fits(matchup, who)) all.push_back(&matchup);
        return all.empty() ? nullptr : chance.oneOf(all);
    }

    // --- The others, on phones of their own ---

    void friendsPlayAlong() {
        auto& backend = world.backend;
        Matchup* matchup = nullptr;
        // The order matters: a quarrel now and then, otherwise frank settles, begins or accepts,
        // and he challenges everybody only when nothing else is left to do. A quarrel that finds
        // no running game leaves matchup null, and the next branch tries its own. The condition
        // here ignores the player.
        if (chance.happens(0.1) &&
            (matchup = find([](auto& one, auto&) { return one.status == "PENDING_OUTCOMES"; }, ""))) {
            tell("and quarrel");
            backend.cancel(*matchup, "CANCELED_DISPUTE");
        } else if ((matchup = find(toSettle, frank.id))) {
            tell("and frank says who has won");
            backend.end(*matchup, chance.happens(0.2) ? "" : chance.oneOf(matchup->groups).id);
        } else if ((matchup = find(toBegin, frank.id))) {
            tell("and frank begins");
            backend.begin(*matchup);
        } else if ((matchup = find(toAccept, frank.id))) {
            tell("and frank accepts");
            backend.join(*matchup, frank, matchup->groups[1].id);
        } else {
            tell("and frank challenges everybody");
            // Stored first, so that join changes the backend's matchup and not a copy. Both groups
            // exist from the start, because whoever accepts later is put into groups[1].
            auto& mine = backend.matchups.emplace_back(Matchup{
                .creatorId = frank.id, .stake = oddAmount(2), .groups = std::vector<Matchup::Group>(2)});
            backend.join(mine, frank, mine.groups[0].id);
        }
        // No request from the phone stands behind this, so the ledger has to be told that the
        // change is frank's own before it is booked and published.
        evening.umpire.ledger.enterOwnDoing(frank);
        evening.umpire.ledger.book(nullptr);
        backend.publish();
    }

    // --- Those who share this phone ---

    Async<> challenge() {
        const Decimal stake = oddAmount(1);
        tell("it is for $" + stake.toString());
        // There is no id yet that the wish could be about, so the stake serves instead, as it does
        // for a rematch.
        co_await ask({.request = "CreateRecreationalGame", .about = stake.toString(), .pays = stake},
                     [=, this]() -> Async<> {
                         const corvane::RewardType atStake{.cashReward = stake};
                         const std::string id = co_await api()->createRecreationalGame(
                             "DARTS", atStake, corvane::PlayStyle::groupVsGroup);
                         // An id alone proves nothing: the backend must know a matchup by it.
                         must(world.backend.findMatchup(id),
                              "They were told of a challenge that isn't there");
                     });
    }

    Async<> open(const Matchup& matchup) {
        return hands.open({.kind = corvane::CorvaneFlow::gamesMatchupDetails, .matchupId = matchup.id});
    }

    // Taps, if the same player is still there, and waits for one of the texts that say that it is done.
    Async<> decide(Wish wish, std::string button, std::vector<std::string> signs) {
        // The visit is remembered at the beginning, so it isn't enough that somebody is signed in
        // later.
        const auto isTheSame = [this, before = visit()] { return player() && visit() == before; };
        co_await ask(std::move(wish), [=, this]() -> Async<> {
            co_await hands.tap(button, isTheSame);
            // Signs and refusals are awaited together; otherwise a refusal would be noticed only
            // when the waiting for a sign runs out.
            std::vector<std::string> texts = signs;
            const std::vector<std::string> refusals{"An Error Occurred",
                                                    "Error Accepting Matchup",
                                                    "Error Creating Matchup",
                                                    "Low Funds",
                                                    "ADD FUNDS",
                                                    "Failed to update groups.",
                                                    "The players have changed meanwhile.",
                                                    "We need your location",
                                                    "We don't know yet",
                                                    "Error"};
            texts.insert(texts.end(), refusals.begin(), refusals.end());
            const std::string seen = co_await hands.see(texts);
            // Comes before any judgement, because a text seen after a change of player says
            // nothing about this wish.
            if (!isTheSame()) throw Hands::LostSight("they have been away since");
            if (std::ranges::count(refusals, seen) == 0) co_return;
            // This text ends the waiting like a refusal but leaves the outcome open, so it must
            // not be reported as one.
            if (hands.sees("We don't know yet")) throw Hands::LostSight("nobody knows what has become of it");
            // "Error" is among the refusals and is also a part of "Login Error", which has nothing
            // to do with this matchup.
            if (hands.sees("Login Error")) throw Hands::LostSight("another message stands before it");
            throw Refused();
        });
    }

    Async<> acceptOne() {
        // The condition has made sure that one fits, so the pointer isn't null here. The same
        // holds for the other deeds that are offered with a condition.
        const Matchup& matchup = *find(toAccept);
        const Decimal stake = matchup.stake;
        tell("it is for $" + stake.toString());
        co_await open(matchup);
        co_await hands.tap("Team 1");
        // The button carries the stake, so a screen that shows another amount has nothing to tap.
        // There are two signs because the creator may begin the game before the first one is seen.
        co_await decide({.request = accept, .about = matchup.id, .pays = stake},
                        "ACCEPT " + corvane::formattedMoney(stake) + " MATCHUP",
                        {"You've joined!", "Go Play!"});
    }

    Async<> begin() {
        const Matchup& matchup = *find(toBegin);
        co_await open(matchup);
        co_await decide({.request = start, .about = matchup.id}, "Start Matchup",
                        {"Go Play, then come back"});
    }

    Async<> enterResult() {
        const Matchup& matchup = *find(toSettle);
        const auto players = int64_t(matchup.playerIds().size());
        // The winnings below are reckoned for a winner who shares with nobody.
        if (matchup.groups[0].playerIds.size() > 1) throw Hands::LostSight("they aren't alone");
        // What comes back to the player in each case. With two players and a stake of $5, winning
        // brings 5 * 2 = $10, a tie their own $5, and losing nothing.
        const struct {
            const char *button, *sign;
            Decimal wins;
        } results[] = {{"I Won!", "YOU WON!", matchup.stake * players},
                       {"Tied", "IT'S A TIE", matchup.stake},
                       {"I Lost", "WHOMP WHOMP", 0}};
        const auto& result = results[chance.below(3)];
        co_await open(matchup);
        // Winnings are a negative payment: $10 won is entered as -10.
        co_await decide({.request = settle, .about = matchup.id, .pays = Decimal(0) - result.wins},
                        result.button, {result.sign});
    }

    // The former players hear of it by themselves, or they can be told once more.
    Async<> askForRematch() {
        const Matchup& played = *find(toRepeat);
        const Decimal stake = played.stake;
        tell("it is for $" + stake.toString());
        co_await open(played);
        co_await hands.tap("Rematch");
        // A game for nothing has a button without an amount.
        co_await decide({.request = "CreateRecreationalGame", .about = stake.toString(), .pays = stake},
                        stake.isZero() ? "REMATCH" : "REMATCH FOR " + corvane::formattedMoney(stake),
                        {"Wait for players to join", "Your rematch waits for players"});
    }

    // Their stake goes with them.
    Async<> sendAway() {
        const Matchup& matchup = *find(toBegin);
        std::vector<std::string> others = matchup.playerIds();
        // At least two sides are taken, as toBegin demands, so somebody remains to choose from.
        std::erase(others, matchup.creatorId);
        const std::string name = world.backend.findPlayer(chance.oneOf(others))->username;
        tell("it is " + name);
        co_await open(matchup);
        co_await hands.tap("Options");
        co_await hands.tap("Manage Players");
        co_await hands.see({"Make changes to the matchup"});
        co_await carry(name, "Remove player");
        // The same request as in begin, told apart only by the button. The creator pays nothing
        // and gets nothing, so the wish names no payment.
        co_await decide({.request = start, .about = matchup.id}, "Update", {"Invite Players"});
    }

    // Drags one thing onto another as a finger would: press, hold, move, let go. The text has to
    // be on the screen before the press, or there would be no place to point at.
    Async<> carry(std::string what, std::string target) {
        constexpr double untilItIsLifted = 0.8;
        co_await hands.see({what});
        const auto pointAt = [this](PointerEvent::Phase phase, const std::string& name) {
            // The place is looked up for each event anew, since things may have moved in between.
            // A name that isn't seen gives the origin, and without a scene no event is sent.
            const Point there =
                hands.sees(name) ? platform::find(*hands.scene(), name)->frameOnScreen().center() : Point();
            if (hands.scene()) hands.scene()->pointer({phase, there});
        };
        pointAt(PointerEvent::Phase::down, what);
        // Without this rest the press wouldn't lift the player, and the move would carry nothing.
        co_await sleepFor(untilItIsLifted);
        pointAt(PointerEvent::Phase::move, target);
        pointAt(PointerEvent::Phase::up, target);
    }

    Async<> callOff() {
        const Matchup& matchup = *find(toCallOff);
        co_await open(matchup);
        co_await hands.tap("Options");
        // The creator gets back their own stake and no more; the others' stakes aren't part of
        // this wish.
        co_await decide({.request = cancel, .about = matchup.id, .pays = Decimal(0) - matchup.stake},
                        "Cancel Matchup", {"Matchup cancelled by you."});
    }

    // --- When everybody has calmed down ---

    std::vector<std::string> signsOf(const Matchup& matchup, const std::string& player) const {
        // While a game is open or running, its creator sees other texts than those who have
        // joined.
        const bool isOwn = matchup.creatorId == player;
        if (matchup.status == "OPEN") return {isOwn ? "Start Matchup" : "You've joined!"};
        if (matchup.status == "PENDING_OUTCOMES") return {isOwn ? "Go Play, then come back" : "Go Play!"};
        if (matchup.status == "CLOSED_TIE") return {"IT'S A TIE"};
        // The tie has been dealt with, so whatever isn't exactly "CLOSED" by now counts as
        // cancelled.
        if (matchup.status != "CLOSED") return {"Matchup cancelled"};
        // A closed matchup must have a group with the outcome "WIN", since the result is used
        // without a test.
        const auto& winners = std::ranges::find(matchup.groups, "WIN", &Matchup::Group::outcome)->playerIds;
        if (std::ranges::count(winners, player) > 0) return {"YOU WON!"};
        if (matchup.subtype == "GROUP_VS_GROUP") return {"WHOMP WHOMP"};
        // Without two groups the losers read who has won: if ann did, "ANN WON!".
        return {uppercased(world.backend.findPlayer(winners[0])->username) + " WON!"};
    }

    Async<> afterwards(standin::Player& player) override {
        const auto holds = [](auto& one, auto& who) { return one.holds(who); };
        // One of the player's matchups, whatever its status, chosen by chance.
        if (const Matchup* matchup = find(holds, player.id)) {
            co_await open(*matchup);
            co_await hands.see(signsOf(*matchup, player.id));
        }
        Decimal held = 0, owed = 0;
        for (const auto& one : world.backend.players)
            for (const auto& row : one.transactions)
                if (row.at("type") == "MATCHUP")
                    held += row.at("amount").decimal().value() * (row.at("method") == "HOLD" ? 1 : -1);
        // Stakes are owed as long as a game is open or waits for its result: $5 for each of two
        // players makes 10, the same as is held.
        for (const auto& matchup : world.backend.matchups)
            if (matchup.isOpen() || matchup.status == "PENDING_OUTCOMES")
                owed += matchup.stake * int64_t(matchup.playerIds().size());
        // Entries to open tournaments are booked as matchups too, so their pots belong to the same
        // sum.
        for (const auto& tournament : world.backend.tournaments)
            if (tournament.status == "OPEN") owed += tournament.pot();
        must(held == owed,
             "Of all stakes $" + held.toString() + " are held, and $" + owed.toString() + " should be");
    }

    // A reference to the backend's own player, so what the backend books for frank shows here at
    // once. The backend must keep him in his place as long as this object lives.
    standin::Player& frank = world.backend.add({.username = "frank", .balance = 10'000});
};

const Registered<Matchups> matchups;

}  // namespace

}  // namespace simulation
