// Sports matchups, for rewards of the house: players put them up, take them, follow them and take them back.
#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;
using standin::Matchup;
using standin::Professional;
using standin::ProfessionalGame;

// Plays sports matchups through from putting them up to reading how they ended. The conditions of
// the deeds and the deeds themselves search with the same predicates, so a deed that needs a
// matchup is offered only while one fits. Requests that change something go through ask under the
// names below, which the constructor has the ledger guard. Each new matchup carries a reward from
// booth that no other has, and create finds it again in the backend by that. Meanwhile nora
// changes the backend directly, which gives those at the phone somebody to play with.
constexpr auto createOnPlayers = "SYWCreatePlayerVsPlayerMatchup",
               createOnTeams = "SYWCreateTeamVsTeamMatchup", acceptOnPlayers = "AcceptPVPMatchup",
               acceptOnTeams = "AcceptTVTMatchup", cancelOnPlayers = "CancelPvPMatchup",
               cancelOnTeams = "CancelTvTMatchup";

// No reward of this house is like the last one, so each matchup can be told by what it is for.
struct RaffleBooth : corvane::CorvaneRewardProvider {
    // Also the number of the newest ticket. Until rewards are first asked for, newest() says
    // "ticket 0", which was never on offer.
    int tickets = 0;

    std::string newest() const { return "ticket " + std::to_string(tickets); }
    Async<std::vector<corvane::CorvaneReward>> availableRewards() override {
        // Each asking retires the ticket before: the first gives "Raffle ticket 1", the second
        // only "Raffle ticket 2". Whoever wants to name the reward on the screen has to read
        // newest() after the app has asked.
        ++tickets;
        co_return {{.rewardId = newest(), .title = "Raffle " + newest(), .descriptor = "", .iconUrl = ""}};
    }
    void claimReward(const corvane::CorvaneReward&) override {}
    void viewRewards() override {}
};

struct SportsMatchups : Deeds {
    explicit SportsMatchups(Evening& evening) : Deeds(evening) {
        for (const char* request :
             {createOnPlayers, createOnTeams, acceptOnPlayers, acceptOnTeams, cancelOnPlayers, cancelOnTeams})
            evening.umpire.ledger.guard(request);
        for (auto* player : evening.players) player->privateProfile["zip"] = "10451";

        const auto somebodyIsThere = [this] { return player() != nullptr; };
        // The condition keeps its own copy of the predicate. It asks for a player first, because
        // find reads the id of whoever is at the phone.
        const auto isPossible = [this](const auto& fits) {
            return [=, this] { return player() && find(fits); };
        };
        may("put up a matchup on players", 4, &SportsMatchups::createOnTwoPlayers)
            .when(somebodyIsThere)
            .atTheScreen();
        may("put up a matchup on teams", 2, &SportsMatchups::createOnTwoTeams)
            .when(somebodyIsThere)
            .atTheScreen();
        may("others take and put up sports matchups", 6, &SportsMatchups::othersPlayAlong);
        may("take somebody's sports matchup", 3, &SportsMatchups::accept)
            .when(isPossible(toAccept))
            .atTheScreen();
        may("follow a sports matchup", 2, &SportsMatchups::follow).when(isPossible(toFollow)).atTheScreen();
        may("take back a sports matchup", 2, &SportsMatchups::takeBack)
            .when(isPossible(toTakeBack))
            .atTheScreen();
    }

    void furnishPhone() override {
        // Hands out the same booth each time, so the tickets go on counting and create reads the
        // number that the app was given.
        container().add<corvane::CorvaneRewardProvider>(Scope::application, [this] { return booth; });
    }

    // --- Who could do what with a matchup ---

    using Fits = std::function<bool(const Matchup&, const std::string& player)>;
    // Nobody can take a matchup they are already in, so their own are left out as well.
    const Fits toAccept = [](auto& matchup, auto& player) {
        return matchup.status == "OPEN" && !matchup.holds(player);
    };
    // Only the creator can take it back, and only while it is still open.
    const Fits toTakeBack = [](auto& matchup, auto& player) {
        return matchup.status == "OPEN" && matchup.creatorId == player;
    };
    // Ended matchups can be followed too; only the canceled ones can't. The prefix covers every
    // status that begins that way.
    const Fits toFollow = [](auto& matchup, auto& player) {
        return matchup.holds(player) && !matchup.status.starts_with("CANCELED");
    };

    static bool isOurs(const Matchup& matchup) {
        // The backend's list is shared with other deeds. Statistics, for one, adds a closed
        // matchup there that names neither professionals nor a reward, and it must not turn up
        // here.
        return matchup.isOnProfessionals() && !matchup.tenantReward.isNull();
    }
    Matchup* find(const Fits& fits) { return find(fits, player()->id); }
    // Draws anew at each call, so two calls may give two different matchups. A deed calls it once
    // and stays with the result, and gets null if nothing fits.
    Matchup* find(const Fits& fits, const std::string& who) {
        std::vector<Matchup*> all;
        for (auto& matchup : world.backend.matchups)
            if (isOurs(matchup) && fits(matchup, who)) all.push_back(&matchup);
        return all.empty() ? nullptr : chance.oneOf(all);
    }

    // Gives copies, so a caller can strike games from the list without touching the backend.
    std::vector<ProfessionalGame> gamesToPlayOn() const {
        std::vector<ProfessionalGame> games;
        for (const auto& game : world.backend.professionalGames)
            if (game.status != "COMPLETE") games.push_back(game);
        return games;
    }

    // Two who meet in the same game.
    std::pair<Professional, Professional> rivals() {
        const auto games = gamesToPlayOn();
        const std::string game = chance.oneOf(games).id;
        std::vector<Professional> players;
        for (const auto& one : world.backend.professionals)
            if (one.gameId == game) players.push_back(one);
        // The second is the neighbour of the first, and the last one's neighbour is the first in
        // the list: of 3 players, 2 is paired with (2 + 1) % 3 = 0. The two differ as long as the
        // game has at least two players.
        const std::size_t first = chance.below(players.size());
        return {players[first], players[(first + 1) % players.size()]};
    }

    // --- Those at the phone ---

    static std::string nameOf(const Professional& one) {
        // Has to be written just as the app shows it, because it is also the text that gets
        // tapped: "First Last" becomes "F. Last".
        return one.firstName.substr(0, 1) + ". " + one.lastName;
    }

    // From the first screen to the one with the terms.
    Async<> chooseSport(std::string sport) {
        // sport comes by value, since a coroutine keeps its own copy over the awaits, while a
        // reference could outlive the string.
        co_await hands.open({CorvaneFlow::createSportsMatchup});
        co_await hands.tap(standin::nameOfSport(sport));
    }

    Async<> createOnTwoPlayers() {
        const auto [own, other] = rivals();
        // Drawn from what is expected of their own player, so expected must not be empty. The key
        // itself is needed later to compare with the matchup that was made.
        const std::string metric =
            std::next(own.expected.begin(), long(chance.below(own.expected.size())))->first;
        tell("it is " + nameOf(own) + " against " + nameOf(other) + " by " + metric);
        co_await chooseSport(world.backend.gameOf(own).sport);
        co_await hands.tap(nameOf(own));
        co_await hands.see({"1: Select Stat"});
        // The screen shows the measure's name in the plural and capitalised, not the key of the
        // metric.
        co_await hands.tap(corvane::capitalized(standin::measure(metric).plural));
        co_await hands.tap(nameOf(other));
        co_await create(createOnPlayers, [=, this](const Matchup& made, const Decimal& spread) {
            // The same two may meet again while they choose.
            const auto backs = [&](const Matchup::Group& side, const Professional& one) {
                // Compares names and not ids. If the two have records in more than one game, the
                // screen's names don't tell which of them was tapped.
                return nameOf(world.backend.professional(side.professionalId)) == nameOf(one);
            };
            // The creator's side comes first in groups, and the terms are read from that side.
            return backs(made.groups[0], own) && backs(made.groups[1], other) &&
                   made.groups[0].metric == metric && made.groups[0].spread == spread;
        });
    }

    Async<> createOnTwoTeams() {
        auto games = gamesToPlayOn();
        // A game without a home team has no teams to tap. At least one game with teams must remain
        // for the draw below.
        std::erase_if(games, [](auto& game) { return game.homeTeam.empty(); });
        const ProfessionalGame game = chance.oneOf(games);
        const std::string team = chance.happens(0.5) ? game.homeTeam : game.awayTeam;
        tell("it is on the " + team);
        co_await chooseSport(game.sport);
        co_await hands.tap("Teams");
        co_await hands.tap(team);
        co_await create(createOnTeams, [=](const Matchup& made, const Decimal& spread) {
            return made.groups[0].team == team && made.groups[0].spread == spread;
        });
    }

    Async<> create(std::string request, std::function<bool(const Matchup&, const Decimal&)> isAsAgreed) {
        co_await hands.see({"SET TERMS"});
        Decimal spread = 0;
        // Up to three taps, each of which should add half a point: with three, the matchup has to
        // be made with a spread of 1.5.
        for (std::size_t steps = chance.below(4); steps > 0; --steps, spread += 0.5_decimal)
            co_await hands.tap("More");
        // Once a ticket is on the screen the app has asked for its rewards, and newest() names a
        // ticket that was really offered.
        co_await hands.see({"Raffle ticket"});
        const std::string reward = booth->newest();
        // Somebody else may have come to the phone, or the app may have fetched another ticket. In
        // either case the tap would make a matchup other than the one that is looked for below.
        const auto isStillTheirs = [=, this, creator = player()] {
            return creator && player() == creator && hands.sees("Raffle " + reward);
        };
        co_await ask({.request = request, .about = reward}, [=, this]() -> Async<> {
            co_await hands.tap("CREATE MATCHUP", isStillTheirs);
            const std::string news = co_await hands.see({"Invite your opponent!", "Error Creating Matchup",
                                                         "Matchup Not Confirmed Yet", "Not Confirmed Yet"});
            // This one is a clear no. The two other texts leave it open whether the matchup was
            // made, so they must not pass for a refusal.
            if (news == "Error Creating Matchup") throw Refused();
            if (news != "Invite your opponent!")
                throw Hands::LostSight("nobody knows what has become of the matchup");
        });
        // The reward travels with the matchup, and its id is enough to find it: nora's carry "cap"
        // and never a ticket.
        const auto isForReward = [&](const Matchup& one) {
            return one.tenantReward["intent_id"].text() == reward;
        };
        const auto& all = world.backend.matchups;
        // A request that was carried out twice would give 2 and one that was lost 0. The count
        // comes first because the next check dereferences what it finds.
        must(std::ranges::count_if(all, isForReward) == 1,
             "Their matchup exists more than once, or not at all");
        must(isAsAgreed(*std::ranges::find_if(all, isForReward), spread), "These aren't the terms they read");
        if (chance.happens(0.8)) co_await hands.tap("DONE");  // and everybody finds it
    }

    Async<> open(std::string id) {
        return hands.open({.kind = CorvaneFlow::sportsContestDetails, .matchupId = std::move(id)});
    }

    // Taps, if the same player is still there, and waits for the text that says that it is done.
    Async<> decide(Wish wish, std::string button, std::string sign, std::string refusal) {
        // With nobody at the phone from the start this stays false, even if there is still nobody
        // later.
        const auto isTheSame = [this, who = player()] { return who && player() == who; };
        co_await ask(std::move(wish), [=, this]() -> Async<> {
            co_await hands.tap(button, isTheSame);
            if (co_await hands.see({sign, refusal}) == sign) co_return;
            // The refusal's heading may also stand over an unknown outcome, so the screen is read
            // once more before this is called refused.
            if (hands.sees("We don't know yet")) throw Hands::LostSight("nobody knows what has become of it");
            throw Refused();
        });
    }

    Async<> accept() {
        const Matchup& matchup = *find(toAccept);
        co_await open(matchup.id);
        co_await hands.tap("ACCEPT MATCHUP");
        // The button on the page and the one that confirms have the same words. Waiting for the
        // question makes the second tap meet the second button.
        co_await hands.see({"Are you in?"});
        co_await decide(
            {.request = matchup.isOnTeams() ? acceptOnTeams : acceptOnPlayers, .about = matchup.id},
            "ACCEPT MATCHUP", "Matchup accepted!", "Error Accepting Matchup");
    }

    Async<> takeBack() {
        const Matchup& matchup = *find(toTakeBack);
        co_await open(matchup.id);
        // This only brings up the question. The tap that takes the matchup back is made inside
        // decide, where the request is accounted for.
        co_await hands.tap("CANCEL MATCHUP");
        co_await decide(
            {.request = matchup.isOnTeams() ? cancelOnTeams : cancelOnPlayers, .about = matchup.id},
            "YES, CANCEL IT", "CANCELLED BY OWNER", "An Error Occurred");
    }

    Async<> follow() {
        co_await open(find(toFollow)->id);
        co_await hands.see({"You win if"});
    }

    // --- The others ---

    void othersPlayAlong() {
        // nora keeps to public matchups, so those that aren't public are left to the players at
        // the phone.
        const Fits toTake = [this](const Matchup& matchup, const std::string& player) {
            return matchup.isPublic && toAccept(matchup, player);
        };
        // She puts up a matchup only when there is none for her to take.
        if (Matchup* matchup = find(toTake, nora.id)) {
            tell("and nora takes one");
            world.backend.join(*matchup, nora);
        } else {
            const auto [own, other] = rivals();
            const std::string& metric = own.expected.begin()->first;
            tell("and nora puts up one");
            // The second side has a professional but no player, which leaves the place for
            // somebody at the phone.
            world.backend.matchups.push_back(
                {.creatorId = nora.id,
                 .tenantReward = JSON::object({{"intent_id", "cap"}, {"title", "A cap"}}),
                 .groups = {{.playerIds = {nora.id}, .professionalId = own.id, .metric = metric},
                            {.professionalId = other.id, .metric = metric}}});
        }
        world.backend.publish();
    }

    // --- When everybody has calmed down ---

    Async<> afterwards(standin::Player& player) override {
        const Fits isOver = [](auto& matchup, auto& who) {
            return matchup.holds(who) && matchup.status.starts_with("CLOSED");
        };
        const Matchup* matchup = find(isOver, player.id);
        if (!matchup) co_return;
        // isOver has made sure that the player is in one of the groups, so there is something to
        // find.
        const auto& own = std::ranges::find_if(
            matchup->groups, [&](auto& side) { return std::ranges::count(side.playerIds, player.id) > 0; });
        co_await open(matchup->id);
        // Any outcome other than a win or a loss is expected to read as a tie.
        co_await hands.see({own->outcome == "WIN"    ? "YOU WON BY"
                            : own->outcome == "LOSS" ? "YOU LOST BY"
                                                     : "YOU TIED"});
    }

    // Shared with the container, which hands it to the app, while create reads the ticket's number
    // from it here.
    const std::shared_ptr<RaffleBooth> booth = std::make_shared<RaffleBooth>();
    standin::Player& nora = world.backend.add({.username = "nora"});
};

const Registered<SportsMatchups> sportsMatchups;

}  // namespace

}  // namespace simulation
