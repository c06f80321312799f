// The game with a world of its own outside: a competitions backend that lives and ends with this program.
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <optional>
#include <string>

#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Programs/Neighbourhood/Neighbourhood.hpp"
#include "Programs/Neighbourhood/WholeEvening.hpp"
#include "Src/Engine.hpp"
#include "StandIn/Friends.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/OpenedLinks.hpp"

using namespace diamondel;
using namespace platform;

namespace {

constexpr auto usage =
    "./run           starts the game, with a competitions backend for this evening\n"
    "./run LINK      opens an invitation in it, also in a game that runs already\n"
    "./run --feed    begins with the matchups of all players, as other hosts do\n"
    "./run --demo    plays an evening by itself, without a display; pictures lie in the folder Evening\n"
    "\n"
    "./test also builds build/StandInServer: there two friends meet on this computer, or your own program.\n";

// Somebody to play against. Another ./run with the link hands it to the game that is open.
Async<> tellOfChallenge(std::string matchupId) {
    // The id is a parameter by value, so the coroutine owns it across its waits, whatever becomes
    // of the matchup it was read from.
    co_await sleepFor(1);
    const std::string link = co_await container().resolve<::corvane::DeeplinkService>()->makeDeeplink(
        ::corvane::ReferralDeeplink{.gamesMatchupId = matchupId});
    // The single quotes let a shell pass the link on as one argument, even with "&" or "?" in it.
    std::printf("The coach challenges you to a game of darts for $5: ./run '%s'\n", link.c_str());
}

// Where other hosts begin.
Async<> showFeed() {
    co_await sleepFor(1);
    const auto game = GameStatsViewModel::shared();
    // The list is replaced, so the public feed is its only entry when the flow is presented.
    game->prizes = {::corvane::CorvaneFlow::publicFeed};
    game->presentFlowContainer();
}

}  // namespace

int main(int count, char** arguments) {
    const std::string wish = count > 1 ? arguments[1] : "";
    const bool playsByItself = wish == "--demo", beginsWithFeed = wish == "--feed";
    // "--help" is neither of the two known options and therefore ends up here as well, but it
    // prints to stdout and succeeds. Any other mistake prints to stderr and gives 2.
    if (count > 2 || (wish.starts_with("-") && !playsByItself && !beginsWithFeed)) {
        std::fputs(usage, wish == "--help" ? stdout : stderr);
        return wish == "--help" ? 0 : 2;
    }
    try {
        // Both ways to run need the bundle and the log listener, so they are set before the ways
        // part.
        setMainBundle(Bundle(resourceFolder() / "Demonstration"));
        setLogListener([](const LogLine& line) {
            if (line.level == LogLevel::error)
                std::fprintf(stderr, "%s: %s\n", line.category.c_str(), line.message.c_str());
        });
        if (playsByItself) {
            // A relative path: the folder appears where the program was started. One that exists
            // already is kept and used.
            const std::filesystem::path album = "Evening";
            std::filesystem::create_directories(album);
            // This way returns before beginOnce, so it neither hands a link on nor opens the game.
            WholeEvening([](const std::string& sentence) { std::puts(sentence.c_str()); }, album).play();
            std::printf("\nPictures of it lie in the folder %s.\n", album.c_str());
            return 0;
        }
        // "--feed" is no link and must not be passed on as one. When this gives false the program
        // ends before it builds a backend of its own.
        if (!beginOnce(beginsWithFeed ? "" : wish)) return 0;
        receiveLinks();
        // Stands above the friends and tasks that use it: locals are destroyed in reverse order,
        // so the world goes last, after PlayGame has returned.
        Neighbourhood world;
        std::printf(
            "Sign in with the phone number 202 555 4567 and the code %s, or with one of your own.\n%s\n"
            "Money, matchups and tournaments last until the program ends; a saved game stays.\n",
            world.identity.phoneCode.c_str(), standin::Backend::identityHelp);
        world.backend.letRivalsPlay();
        const standin::Friends friends(world.backend);
        // back() needs at least one matchup, so this has to stay behind letRivalsPlay and the
        // friends. The lambda holds the world by reference.
        const Task telling([&] { return tellOfChallenge(world.backend.matchups.back().id); });
        // Declared outside the condition, so that the task lives as long as the game and not just
        // to the end of the if.
        std::optional<Task<>> showing;
        if (beginsWithFeed) showing.emplace(showFeed);
        PlayGame({.folder = resourceFolder() / "Game"});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
