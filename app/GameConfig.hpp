/*
 * Describes how a game is played and translates the engine's numbers into it. GameConfig::from
 * does the translating, rawValues gives the enumerators their texts, and code names the fields for
 * storing and reading a config. Numbers that from doesn't recognise become "unknown" values
 * instead of errors.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace diamondel {

enum class GameMode { regular, teeBall, unknown };
// The texts stand in the order of the enumerators; a new mode needs its text at the same place.
constexpr auto rawValues(GameMode) {
    return std::array<std::string_view, 3>{"Regular", "Tee Ball", "Unknown"};
}

enum class Difficulty { easy, hard, medium, unknown };
// Hard comes before medium here as in the enum, and the two must stay alike.
constexpr auto rawValues(Difficulty) {
    return std::array<std::string_view, 4>{"Easy", "Hard", "Medium", "Unknown"};
}

// What the engine's script variables say about a game.
struct EngineSettings {
    std::int64_t gameMode;
    std::int64_t swingSpot;
    std::int64_t pitchLocator;
    std::int64_t difficulty;
    std::int64_t halfInnings;
    std::int64_t errors;
    std::int64_t currentHalfInning;
};

// How a game is played, and how far it has come.
struct GameConfig {
    GameMode gameMode = GameMode::unknown;
    bool swingSpot = false;
    bool pitchLocator = false;
    Difficulty difficulty = Difficulty::unknown;
    // Keeps the engine's own number, so one that maps to unknown isn't lost.
    std::int64_t difficultyRaw = 0;
    std::string innings;  // "9", "6" or "Unknown"
    bool errorsEnabled = false;
    std::int64_t currentHalfInning = 0;

    // Zero switches swingSpot and errorsEnabled on, while pitchLocator needs a 1. Mode 0, swing
    // spot 0, locator 0, difficulty 3, 18 half innings and errors 1 give a regular, medium game of
    // "9" innings with the swing spot, without locator and errors.
    static GameConfig from(const EngineSettings& engine) {
        return {
            .gameMode = engine.gameMode == 0   ? GameMode::regular
                        : engine.gameMode == 1 ? GameMode::teeBall
                                               : GameMode::unknown,
            .swingSpot = engine.swingSpot == 0,
            .pitchLocator = engine.pitchLocator == 1,
            .difficulty = engine.difficulty == 1   ? Difficulty::easy
                          : engine.difficulty == 2 ? Difficulty::hard
                          : engine.difficulty == 3 ? Difficulty::medium
                                                   : Difficulty::unknown,
            .difficultyRaw = engine.difficulty,
            .innings = engine.halfInnings == 18   ? "9"
                       : engine.halfInnings == 12 ? "6"
                                                  : "Unknown",
            .errorsEnabled = engine.errors == 0,
            .currentHalfInning = engine.currentHalfInning,
        };
    }

    // One list serves both directions, since config may be const or not. The names are the keys of
    // the record, so a renamed one no longer matches what was stored before.
    static void code(auto& config, auto& field) {
        field("gameMode", config.gameMode);
        field("swingSpot", config.swingSpot);
        field("pitchLocator", config.pitchLocator);
        field("difficulty", config.difficulty);
        field("difficultyRaw", config.difficultyRaw);
        field("innings", config.innings);
        field("errorsEnabled", config.errorsEnabled);
        field("currentHalfInning", config.currentHalfInning);
    }
};

}  // namespace diamondel
