#pragma once

#include <functional>

#include "Tests/Support/PlayingTest.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// A person in front of the SDK's screens:
//
//     TEST_F(WalletTest, ShowsTheBalance) {
//         show(FundsView());
//         EXPECT_TRUE(shows("$20.00"));
//     }
struct PlayingScreenTest : Playing<ScreenTest> {
    // Until what it sets off has come to rest.
    void tapAndWait(const std::string& name) {
        tap(name);
        advance(3);
    }
    // A matchup whose answer is lost, while nobody can find out what has become of it.
    void createInDoubt(const std::string& request, const std::string& button) {
        world.backend.disturb(request, {.delay = 5, .cut = true});
        tap(button);
        advance(3);
        world.backend.disturb("SentCorvaneMatchupInvites", {.status = 503, .times = 99});
        advance(5);
        tapAndWait("DONE");
    }
    // The second click meets whatever is there by then.
    void doubleClick(const std::string& name, double pause = 0.2) {
        const Point at = frame(name).center();
        for (const bool again : {false, true}) {
            scene->pointer({PointerEvent::Phase::down, at, again});
            scene->pointer({PointerEvent::Phase::up, at, again});
            advance(pause);
        }
    }
    // The finger rests there while something happens, and leaves whatever there is by then.
    void tapDuring(const std::string& name, const std::function<void()>& news) {
        const Point at = frame(name).center();
        scene->pointer({PointerEvent::Phase::down, at});
        news();
        scene->pointer({PointerEvent::Phase::up, at});
        advance(5);
    }
    void restart() {
        close();
        Playing::restart();
    }
};

}  // namespace corvane
