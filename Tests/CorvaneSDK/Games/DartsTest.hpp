/*
 * Sets up two funded players and lets tests pass one simulated device between them. Opening a
 * screen for a player closes the current one, signs that player in and waits before and after
 * showing the new screen.
 */
#pragma once

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

// Friends who play darts for money. Each has $20 and all that a stake needs.
struct DartsTest : PlayingScreenTest {
    DartsTest() {
        enterPlayingGround();
        world.backend.games = {{.id = "DARTS", .name = "Darts"}};
    }

    // One device changes hands.
    void open(const standin::Player& player, const Screen& screen) {
        close();
        signIn(player);
        advance(2);
        show(NavigationStackView{.root = screen.view});
        advance(2);
    }
    standin::Player& player(const std::string& name) {
        standin::Player& added =
            world.backend.add({.username = name,
                               .phoneNumber = "+1555000000" + std::to_string(world.backend.players.size()),
                               .balance = 20});
        added.privateProfile["zip"] = "60613";
        added.email = name + "@example.org";
        return added;
    }
    standin::Player& ann = player("ann");
    standin::Player& bob = player("bob");
};

}  // namespace corvane
