#pragma once

#include <cstdlib>

#include "Platform/Async/MainQueue.hpp"
#include "Src/Engine.hpp"

// Plays the ball game well where nobody is there to play it: in tests, in the demonstration and in simulated evenings. It
// presses the same key as a person, at the moment that the script names.
class QuickHands {
 public:
    // In sixtieths of a second.
    explicit QuickHands(std::int32_t lateness = 0)
        : lateness(lateness), looking(platform::mainQueue().repeating(1 / 60.0, [this] { look(); })) {}

    // The script's variables.
    static constexpr std::size_t pace = 2, home = 100, visitors = 101, homeRuns = 102, strikeouts = 103,
                                 batting = 109, phase = 120, moment = 122, stopped = 147, teeBall = 365;
    // Why the game has stopped, if it has: something else is looked at, or the player was asked whether to leave.
    static constexpr std::int32_t paused = 1, asked = 2;

 private:
    void look() const {
        constexpr std::int32_t field = 4, ready = 0, thrown = 1, enter = 13;
        const ScriptVariables& now = QuobbVariables();
        if (engine().currentRoom != field || !engine().keys.empty() || now[stopped]) return;
        const bool sweeps = !now[batting] || now[teeBall];  // the light
        if (now[phase] != (sweeps ? ready : thrown)) return;
        // The script takes the key in the next frame.
        if (2 * std::abs(now[moment] - now[pace] + lateness) <= now[pace]) PK_QueueKey(enter);
    }

    const std::int32_t lateness;
    const platform::AnyCancellable looking;
};
