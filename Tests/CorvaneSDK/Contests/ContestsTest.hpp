/*
 * Signs ann in and takes her into the playing ground before each test, with one game and a
 * professional for each of its teams already at the backend. Tests then add matchups through
 * challenge and show a screen through open. What challenge returns is the backend's own record, so
 * changing it changes what the server will answer.
 */
#pragma once

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

// An evening with a game of two invented teams, and rivals who make something of it.
struct ContestsTest : PlayingScreenTest {
    ContestsTest() {
        auto& backend = world.backend;
        backend.professionalGames = {{.homeTeam = "Otters", .awayTeam = "Lanterns"}};
        // The game must be set first, because professional reads its id from professionalGames[0].
        backend.professionals = {professional("Mateo", "Reyes", "Otters"),
                                 professional("Tunde", "Okafor", "Lanterns")};
        signIn(ann);
        enterPlayingGround();
    }
    standin::Professional professional(const std::string& first, const std::string& last,
                                       const std::string& team) {
        return {.firstName = first,
                .lastName = last,
                .team = team,
                .gameId = world.backend.professionalGames[0].id};
    }

    // The rival's hitter against the other one.
    standin::Matchup& challenge(const standin::Player& creator, const Decimal& stake = 0, int backed = 0) {
        // backed may be 0 or 1. With 1 the creator gets Okafor and the open side gets Reyes, as 1
        // - 1 = 0.
        auto& all = world.backend.professionals;
        // The size is read before the new entry is added, so successive calls date their matchups
        // 0, 1, 2 seconds back.
        return world.backend.matchups.emplace_back(standin::Matchup{
            .creatorId = creator.id,
            .stake = stake,
            .groups = {{.playerIds = {creator.id}, .professionalId = all[std::size_t(backed)].id},
                       {.professionalId = all[std::size_t(1 - backed)].id}},
            .createdAt = Date::now() - double(world.backend.matchups.size()),
            .isPublic = true});
    }

    void open(const Screen& screen) {
        close();
        stack = make<NavigationStack>();
        show(NavigationStackView{.stack = stack, .root = screen.view});
        advance(2);
    }

    const Date longAgo = Date::now() - 60 * 60;  // of a game that began then the figures are final
    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 20});
    standin::Player& bob = world.backend.add({.username = "bob", .balance = 100});
    std::shared_ptr<NavigationStack> stack;
};

}  // namespace corvane
