// The page where the competitions begin, its search and its private tournaments.
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Sets out two games and two rows of tiles in the backend, then lets players reach a game through
// the page, through the search, or by a link to one that isn't there. The rows are filled when the
// program starts, and their titles and the names of the games are the words that the deeds look
// for.
struct GamesPage : Deeds {
    explicit GamesPage(Evening& evening) : Deeds(evening) {
        world.backend.games = {{.id = "DARTS", .name = "Darts", .categories = {"bar games"}},
                               {.id = "HOOPS", .name = "Hoops", .categories = {"backyard"}}};
        may("find a game", 2, &GamesPage::find).when([this] { return player(); }).atTheScreen();
        may("look at what is played tonight", 2, &GamesPage::choose)
            .when([this] { return player(); })
            .atTheScreen();
        may("ask for a game that has gone", 1, &GamesPage::askInVain)
            .when([this] { return player(); })
            .atTheScreen();
    }

    // Makes the rows afresh each time, from the tournaments and games that the backend has at that
    // moment.
    void programStarts() override {
        standin::FeaturedRow tonight{.title = "Tonight", .type = "BIG"}, friends{.title = "Play a friend"};
        for (auto& tournament : world.backend.tournaments)
            tonight.tiles.push_back({.tournamentId = tournament.id});
        for (auto& game : world.backend.games) friends.tiles.push_back({.gameId = game.id});
        world.backend.featured = {tonight, friends};  // only the first row calls players back
    }

    Async<> choose() {
        co_await hands.open({corvane::CorvaneFlow::createGamesMatchup});
        co_await hands.tap(chance.happens(0.5) ? "Darts" : "Hoops");
    }

    Async<> askInVain() {
        // This id isn't among the two games of the constructor, so the page has to say so.
        co_await hands.open({.kind = corvane::CorvaneFlow::createGamesMatchup, .gameId = "CHESS"});
        co_await hands.see({"This game isn't available at the moment."});
    }

    Async<> find() {
        const auto& game = chance.oneOf(world.backend.games);
        co_await hands.open({corvane::CorvaneFlow::createGamesMatchup});
        co_await hands.tap("Search");
        // Three letters are enough to tell them apart: "Dar" or "Hoo".
        co_await hands.enter("Search games by name", game.name.substr(0, 3));
        co_await hands.tap(game.name);
    }

    Async<> open() {
        co_await hands.open({corvane::CorvaneFlow::createGamesMatchup});
        const std::string place = "Old Mill Taproom";  // some evenings it asks first where they are
        // Whichever text comes first tells whether the question about the place was asked. Only
        // then is there something to select.
        if (co_await hands.see({"Play a friend", place}) == place) {
            co_await hands.tap(place);
            co_await hands.tap("Select");
        }
        // Needed after the question, and met at once if the row was there from the start.
        co_await hands.see({"Play a friend"});
    }

    Async<> afterwards(standin::Player& player) override {
        co_await open();
        must(hands.sees("Darts"), player.username + " doesn't see what can be played");
    }
};

const Registered<GamesPage> gamesPage;

}  // namespace

}  // namespace simulation
