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

// A ball flies over the field, everything else stands still. To be below 0.5 ms; without a ball next to nothing.
void frameOfGame(benchmark::State& state) {
    standin::World world;
    world.furnish();
    PG_Open(true);
    auto manager = diamondel::CorvaneOverlayManagerSwift::shared();
    manager->initializeOverlay();
    fillTheOverlay(world);
    const bool ballFlies = state.range(0);
    int frame = 0;
    for (auto _ : state) {
        mainQueue().drain();
        Canvas canvas({{}, PG_GameFrame.size()});
        canvas.picture(Picture::named("night_field"), {{}, PG_GameFrame.size()});
        if (ballFlies) frame = (frame + 1) % 60;
        canvas.fill(Path::circle({320.0 + frame, 400.0 - 3 * frame, 12, 12}), Color::white);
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
