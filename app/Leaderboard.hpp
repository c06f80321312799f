#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"

namespace diamondel {

struct LeaderboardEntry {
    std::string username;
    std::int64_t score;                 // 0 without one
    std::optional<std::int64_t> place;  // none until there is a score
    bool isCurrentUser;

    explicit LeaderboardEntry(const corvane::TournamentsMatchup::Participant& participant);
};

// By place; who has none comes last.
std::vector<LeaderboardEntry> leaderboardEntries(const corvane::TournamentsMatchup& tournament);
std::optional<LeaderboardEntry> currentUserEntry(const corvane::TournamentsMatchup& tournament);
std::int64_t currentUserScore(const corvane::TournamentsMatchup& tournament);  // 0 without one

// The statistic that the tournament counts, by its raw value; empty when it has no game.
std::string statKey(const corvane::TournamentsMatchup& tournament);

}  // namespace diamondel
