/*
 * Defines what is remembered of one game and how its countable events are added up. Each event
 * goes into the ledger together with the settings in force at that moment, and totals are worked
 * out from the ledger on request, not stored beside it. The code functions pair every field with
 * the key it is coded under. The text tables are matched to their enums by position alone, so
 * enumerators and strings have to be changed together.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/UUID.hpp"
#include "app/GameConfig.hpp"

namespace diamondel {

// What the engine counts for the tournaments.
enum class Stat { homeRuns, strikeouts, runs };
// In the order of the enumerators: strikeouts is 1 and so reads "STRIKEOUTS". The bridge also
// writes these texts to its log.
constexpr auto rawValues(Stat) {
    return std::array<std::string_view, 3>{"HOMERUNS", "STRIKEOUTS", "RUNS"};
}
constexpr std::string_view title(Stat stat) {
    return std::array<std::string_view, 3>{"Home Runs", "Strikeouts", "Runs"}[static_cast<std::size_t>(stat)];
}
constexpr std::string_view abbreviation(Stat stat) {
    return std::array<std::string_view, 3>{"HR", "K", "R"}[static_cast<std::size_t>(stat)];
}

// The record of one game, from its start to its place in the player's history.
struct BaseballGame {
    enum class GameMode { pickup, spectator, season };
    friend constexpr auto rawValues(GameMode) {
        return std::array<std::string_view, 3>{"Pickup Game", "Spectator Game", "Season Game"};
    }

    enum class Field {
        millAlley,
        brickGardens,
        clayYards,
        elderAcres,
        schoolCommons,
        duneFlats,
        copperStadium,
        nationalPark,
        worldSeriesField,
        officialFields,
    };
    // This order is the app's own and not the engine's numbering: clayYards is third here, while
    // the bridge maps the engine's 0 to it.
    friend constexpr auto rawValues(Field) {
        return std::array<std::string_view, 10>{
            "Mill Alley", "Brick Gardens",  "Clay Yards",    "Elder Acres",        "School Commons",
            "Dune Flats", "Copper Stadium", "National Park", "World Series Field", "Official Fields",
        };
    }

    struct StatLedgerEntry {
        Stat stat = Stat::homeRuns;
        platform::Date date;
        // Kept for each entry, so that a later change of settings doesn't alter whether an earlier
        // event counts.
        GameConfig gameConfig;

        static void code(auto& entry, auto& field) {
            field("stat", entry.stat);
            field("date", entry.date);
            field("gameConfig", entry.gameConfig);
        }
    };

    // Every newly made record draws its own id and start time, while a copy keeps those of the
    // record it came from.
    std::string id = platform::UUID::random().toString();
    platform::Date createdAt = platform::Date::now();
    std::optional<platform::Date> endedAt{};
    // The bridge fills gameMode and field by designated initializers, which must follow the order
    // of declaration, so gameMode has to stay ahead of field.
    std::optional<GameMode> gameMode{};
    std::optional<Field> field{};
    std::vector<StatLedgerEntry> statLedger{};
    std::optional<GameConfig> config{};
    std::optional<std::int64_t> myScore{};
    std::optional<std::int64_t> theirScore{};
    bool completedFullGame = false;
    std::vector<std::string> corvaneTournamentIDs{};

    // Tee-ball doesn't count.
    std::int64_t statCount(Stat stat) const;

    // The keys are written out as text, so a member can be renamed without changing its key.
    static void code(auto& game, auto& field) {
        field("id", game.id);
        field("createdAt", game.createdAt);
        field("endedAt", game.endedAt);
        field("gameMode", game.gameMode);
        field("field", game.field);
        field("statLedger", game.statLedger);
        field("config", game.config);
        field("myScore", game.myScore);
        field("theirScore", game.theirScore);
        field("completedFullGame", game.completedFullGame);
        field("corvaneTournamentIDs", game.corvaneTournamentIDs);
    }
};

// With a home run in tee-ball, a home run in another mode and a strikeout in the ledger, homeRuns
// gives 1. An empty ledger gives 0.
inline std::int64_t BaseballGame::statCount(Stat stat) const {
    return std::count_if(statLedger.begin(), statLedger.end(), [&](const StatLedgerEntry& entry) {
        return entry.stat == stat && entry.gameConfig.gameMode != diamondel::GameMode::teeBall;
    });
}

}  // namespace diamondel
