#pragma once

#include <string>
#include <vector>

#include "Platform/Storage/Files.hpp"
#include "Src/Engine.hpp"
#include "Tests/Platform/FreshProgram.hpp"

// What the engine told the app, in order: "overlay", "room 4", "tell 9008 0 1 0".
std::vector<std::string>& told();

struct EngineTest : platform::FreshProgram {
    EngineTest() { told().clear(); }

    // Plays the script until it quits.
    void play(const std::string& script) {
        platform::replaceFile(folder / "Diamondel.game", script);
        PlayGame({.folder = folder, .visible = false});
    }

    // The player's key, so many seconds from now.
    void press(std::int32_t key, double when) {
        platform::mainQueue().after(when, [key] { PK_QueueKey(key); });
    }
};
