/*
 * Describes a game as one owner against at most one opponent, each with a wager, where
 * GamesMatchup has teams. GamesMatchup::irlContest fills it.
 */
#pragma once

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "CorvaneSDK/Core/Models/Share.hpp"

namespace corvane {

// A game between two people, as some cards and statistics still see it.
struct IRLContest {
    struct Wager {
        Decimal atStake = {};
        Decimal toWin = {};

        bool operator==(const Wager&) const = default;
    };
    // Has no pendingOutcomes or canceledThroughApi, unlike GamesMatchup::Status; irlContest turns
    // both into unknown.
    enum class Status : uint8_t {
        open,
        confirmed,
        closed,
        closedTie,
        canceledTimeout,
        canceledByOwner,
        canceledDispute,
        unknown,
    };

    std::string id = {};
    Date createdAt = {};
    Date updatedAt = {};
    GYPGame game = {};
    CorvaneUser owner = {};
    Wager ownerWager = {};
    // Empty while the second team has no players.
    std::optional<CorvaneUser> opponent = {};
    Wager opponentWager = {};
    Status status = Status::unknown;
    // The id of owner or opponent; irlContest leaves it empty unless the game is closed and one of
    // them reports a win.
    std::optional<std::string> winnerId = {};
    bool archive = false;
    std::vector<Share> shares = {};
    std::optional<WinState> ownerOutcome = {};
    std::optional<WinState> opponentOutcome = {};

    JSON analyticsProperties() const;

    bool operator==(const IRLContest&) const = default;
};

}  // namespace corvane
