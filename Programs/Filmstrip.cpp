// Shows a play of the ball game picture by picture, so that whoever changes it can look at it in peace.
#include <SDL2/SDL.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>

#include "Platform/Async/Random.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Programs/Neighbourhood/QuickHands.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "StandIn/EmptyHome.hpp"

using namespace platform;

namespace {

// Both the wrong number of arguments and an unknown play print this text, and the program then
// ends with 2.
constexpr auto usage =
    "Filmstrip FOLDER PLAY [SEED [WIDTH HEIGHT]]\n"
    "writes five pictures a second of: title, strikeout, home-run, double, single, fielded, foul\n"
    "What becomes of a ball that is fielded depends on the seed.\n";

// Variables and scripts of the game.
constexpr std::size_t strikes = 104, onFirst = 106, meet = 131, side = 132, halfInning = 257;
constexpr std::int32_t hitBall = 230, beginHalf = 252;

// How well the ball is met, and where it goes.
const std::map<std::string, std::pair<std::int32_t, std::int32_t>> hits{{"home-run", {0, -30}},
                                                                        {"double", {2, 40}},
                                                                        {"single", {3, -35}},
                                                                        {"fielded", {5, -45}},
                                                                        {"foul", {9, 60}}};

// From the first pitch that the player sees, with somebody on first base.
void prepare(const std::string& play) {
    // The callbacks below run after prepare has returned, so they work on the script's own
    // variables through this reference, not on a copy.
    ScriptVariables& now = QuobbVariables();
    for (const double when : {1.0, 2.0}) mainQueue().after(when, [] { PK_QueueKey('\r'); });
    mainQueue().after(2.5, [&] {
        now[halfInning] = 2;
        engine().interpreter.call(beginHalf);
    });
    mainQueue().after(3.5, [&, play] {
        constexpr std::int32_t runner = 8;
        engine().actors.dress(runner, "home");
        engine().actors.put(runner, Spot(72, 78, 0));
        now[onFirst] = runner;
        if (play == "strikeout") now[strikes] = 2;
    });
    // Of the plays that main lets through, only strikeout comes here without an entry in hits. It
    // gets one more press of the enter key at 5.6 seconds, after strikes was set to 2 at 3.5.
    if (const auto hit = hits.find(play); hit != hits.end())
        mainQueue().after(6, [&, hit] {
            // Both values are in place before the script is called. For "double", meet becomes 2
            // and side becomes 40.
            std::tie(now[meet], now[side]) = hit->second;
            engine().interpreter.call(hitBall);
        });
    else
        mainQueue().after(5.6, [] { PK_QueueKey('\r'); });
}

}  // namespace

int main(int count, char** arguments) {
    const std::string play = count > 2 ? arguments[2] : "";
    // The program's name counts too, so 3, 4 and 6 are allowed, while 5 would be a width without a
    // height. Without a play the name is empty and matches none, so arguments[1] exists after this
    // check.
    if (count > 6 || count == 5 || (play != "title" && play != "strikeout" && !hits.contains(play))) {
        std::fputs(usage, stderr);
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    setMainBundle(Bundle(resourceFolder() / "Demonstration"));
    setLogListener([](const LogLine&) {});
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
    const standin::EmptyHome home;
    mainQueue().useTestClock();
    // The seed is 1 if none is given, and 0 if the argument doesn't begin with a number.
    randomSource().seed(count > 3 ? std::strtoull(arguments[3], nullptr, 10) : 1);
    if (play != "title") prepare(play);

    if (count == 6)
        mainQueue().after(
            0.1, [=] { SDL_SetWindowSize(PG_Window(), std::atoi(arguments[4]), std::atoi(arguments[5])); });
    // One picture each 0.2 seconds makes five a second. 35 * 0.2 isn't more than 7 but 36 * 0.2 =
    // 7.2 is, so the game is told to quit after 036.png.
    constexpr double start = 5, seconds = 7, pause = 0.2;
    int pictures = 0;
    // Declared out here because the repetition must outlast the callback that starts it.
    AnyCancellable camera;
    mainQueue().after(start, [&] {
        camera = mainQueue().repeating(pause, [&] {
            char name[10];
            std::snprintf(name, sizeof name, "%03d.png", ++pictures);
            PG_SavePicture(folder / name);
            if (pictures * pause > seconds) PS_Quit();
        });
    });
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});
}
