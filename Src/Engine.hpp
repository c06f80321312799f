#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Src/Actors.hpp"
#include "Src/Drawings.hpp"
#include "Src/FrameClock.hpp"
#include "Src/Interpreter.hpp"

struct GameOptions {
    // Holds the script "Diamondel.game" and the settings that the game starts with.
    std::filesystem::path folder;
    // Without a window the game runs the same way, and pictures of it can still be taken.
    bool visible = true;
};

// Plays until the player quits. Time is the main queue's: where a test turns the clock, an evening passes at
// once. Throws ScriptError when the script does what it must not.
void PlayGame(const GameOptions& options);

// 32-bit integers that scripts, the engine and whoever watches the game share. Some have a fixed meaning:
// 2 is the time between two frames in sixtieths of a second, 96 what has really passed since the last one, 40 the script
// that runs when the player quits, 41 the one that runs when they close the window. Without that one they quit at once.
using ScriptVariables = std::array<std::int32_t, 512>;
ScriptVariables& QuobbVariables();

// The keys that wait for the script. It reads the last one first; what comes when 64 are waiting is dropped.
void PK_QueueKey(std::int32_t key);
// 0 when none is waiting.
std::int32_t PK_NextKey();

void NewCurrentRoom(std::int32_t room);

// Resume or quit, and what they should know first. Returns when the player has chosen; the app around the game goes on
// meanwhile.
void ShowMobileMenu(const std::string& notice);
bool IsMobileMenuOpen();

void PS_Quit();
// The game may ask first.
void PS_WindowClosed();

// Whether all that scripts have remembered until now is on the disk, and stays there. It gets there at once, or not at
// all: a game that is half the old one and half the new one was never played.
std::int32_t FUNCTION_kept();

// All that one run of the game knows; the next run starts with a new one.
struct Engine {
    std::filesystem::path folder;
    ScriptVariables variables{};
    std::vector<std::int32_t> keys;
    std::optional<platform::Point> tap;  // where the player clicked on the game since the last frame
    platform::Point pointer{-1, -1};     // where the mouse is
    std::int32_t currentRoom = 0;
    bool mobileMenuOpen = false;
    bool quitting = false;
    FrameClock clock;
    Interpreter interpreter;
    Actors actors;
    Scenery scenery;
    platform::Canvas canvas;        // where the script draws the next frame
    platform::DisplayList picture;  // the last frame that is complete

    explicit Engine(const std::filesystem::path& folder = {});
};
Engine& engine();
