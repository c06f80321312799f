#pragma once

#include "Platform/Storage/UserDefaults.hpp"
#include "Src/Host.hpp"
#include "Tests/Support/PlayingTest.hpp"
#include "app/GameStatsViewModel.hpp"

namespace diamondel {

using namespace platform;

// The app on a person's device as the engine starts it, with the stand-in world outside. The test takes the engine's
// place:
//
//     signIn(ann);
//     startGame();
//     homeRun();
//     endGame();
//
// Tests of what is seen start from Game<ScreenTest>.
template <class Program>
struct Game : corvane::Playing<Program> {
    Game() { startApp(); }

    void restart() {
        const double time = mainQueue().wallTime();
        corvane::Playing<Program>::restart();
        mainQueue().useTestClock(time);  // the world outside has gone on
        startApp();
    }
    void startApp() {
        userDefaults().set("CORVANE_API_URL", standin::World::host);
        userDefaults().set("CORVANE_ENVIRONMENT", "ENV_DEV");
        this->enterPlayingGround();
        container().resolve<corvane::KeychainService>();  // the test's own, which survives restarts
        InitializeOverlay();
        mainQueue().settle();
    }

    // --- What the engine reports ---

    void startGame() {
        SendKludge2001Event(9008, 0, 1, 0);
        ProcessRoomChange(4);
    }
    void homeRun(int times = 1) {
        while (times--) SendKludge2001Event(9004, 1, 0, 0);
    }
    void strikeOut() { SendKludge2001Event(9004, 4, 0, 0); }
    void endGame() {
        SendKludge2001Event(9008, 1, 3, 2);
        ProcessRoomChange(1);
    }

    GameStatsViewModel& statistics() { return *GameStatsViewModel::shared(); }
};

using GameTest = Game<FreshProgram>;

}  // namespace diamondel
