// What a player feels of the program itself: how soon the game is there, and what a frame costs with the app around it.
// Without a display the pictures are painted as well, but nobody sees them.
#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <iterator>
#include <sstream>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "StandIn/World.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/GameStatsViewModel.hpp"

using namespace platform;

namespace {

// Seconds since the system started this process, loading and linking included.
double age() {
    std::ifstream file("/proc/self/stat");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    std::istringstream fields(text.substr(text.rfind(')') + 2));
    constexpr int startTime = 19;  // counted from the field behind the name
    std::string ticks;
    for (int field = 0; field <= startTime; ++field) fields >> ticks;
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9 - std::stod(ticks) / double(sysconf(_SC_CLK_TCK));
}

// Nothing is warm yet. To be below 500 ms.
void fromStartToFirstFrame(benchmark::State& state) {
    for (auto _ : state) {
        mainQueue().post([&] {
            state.SetIterationTime(age());
            PS_Quit();
        });
        PlayGame({.folder = resourceFolder() / "Game"});
    }
}

// Signs a player in and lets them start a game that counts, so that everything in the overlay is seen.
void fillTheOverlay(standin::World& world) {
    using namespace diamondel;
    const auto& player = world.backend.add({.username = "you", .phoneNumber = "+12025550123"});
    for (auto& tournament : world.backend.tournaments) tournament.entries.push_back({.playerId = player.id});
    Task([&]() -> Async<> {
        co_await container().resolve<::corvane::AuthenticationService>()->signInWithPasswordless(
            player.phoneNumber, world.identity.phoneCode);
    });
    auto& statistics = *GameStatsViewModel::shared();
    mainQueue().runUntil([&] { return statistics.corvaneUser().has_value(); });
    statistics.startGame({});
    if (!mainQueue().runUntil([&] { return statistics.canSubmitScores(); })) std::abort();
}

// A fly ball is in the air, a batter and a fielder run. To be below 0.8 ms, which is 5 % of a core; when everybody waits
// next to nothing.
void frameOfGame(benchmark::State& state) {
    standin::World world;
    world.furnish();
    PG_Open(true);
    SDL_SetWindowSize(PG_Window(), 1920, 1080);
    auto manager = diamondel::CorvaneOverlayManagerSwift::shared();
    manager->initializeOverlay();
    fillTheOverlay(world);
    const bool ballFlies = state.range(0);
    const auto game = resourceFolder() / "Game";
    Scenery scenery(game / "Images");
    Actors actors(game / "Costumes");
    constexpr std::int32_t ball = 1, batter = 2, fielder = 3, others = 12;
    for (std::int32_t who = batter; who <= others; ++who) {
        actors.dress(who, "home");
        actors.put(who, Spot(who * 12 - 80, who * 20, 0));
    }
    actors.dress(ball, "ball");
    for (auto _ : state) {
        mainQueue().drain();
        if (ballFlies && !actors.timeLeft(ball)) {
            const auto send = [&](std::int32_t who, const char* pose, const Spot& from, const Spot& to,
                                  double arc) {
                actors.put(who, from);
                actors.then(who, {.pose = pose, .to = to, .towards = to, .time = 60, .arc = arc});
            };
            send(ball, "", {0, 0, 10}, {-60, 220, 20}, 70);
            send(batter, "run", {0, 0, 0}, {72, 78, 0}, 0);
            send(fielder, "run", {0, 260, 0}, {-60, 220, 0}, 0);
        }
        actors.moveOn(1);
        Canvas canvas(PG_View());
        canvas.picture(scenery["ball_park"], scenery["ball_park"]->frame());
        actors.draw(canvas);
        PG_Show(canvas.finish());
    }
    PG_Close();
}

BENCHMARK(fromStartToFirstFrame)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(frameOfGame)->ArgName("ball")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
    if (!getenv("DISPLAY") && !getenv("WAYLAND_DISPLAY")) setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
    setMainBundle(Bundle(resourceFolder() / "Demonstration"));
    setLogListener([](const LogLine&) {});
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
