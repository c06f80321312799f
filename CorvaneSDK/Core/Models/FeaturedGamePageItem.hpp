#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/Values/Fields.hpp"

namespace corvane {

// A tile of the games page: a game, a tournament or something to promote.
struct FeaturedGamePageItem {
    // Calls the player back to something that waits for them.
    struct ReminderCard {
        std::string id;
        int64_t index = 0;  // from 1, among cardCount that are shown; 0 while it isn't known
        int64_t cardCount = 0;
        std::optional<std::string> action = {};
        std::optional<std::string> description = {};
        std::optional<std::string> matchupId = {};
        std::optional<std::string> title = {};
        TournamentsMatchup::TournamentPositionIconType iconType =
            TournamentsMatchup::TournamentPositionIconType::positionWithoutReward;

        const std::string& identity() const { return id; }
        friend bool operator==(const ReminderCard& a, const ReminderCard& b) {
            return equalBy(&ReminderCard::id, a, b);
        }
    };

    std::string id = UUID::random().toString();
    std::optional<std::string> title = {};
    std::optional<std::string> description = {};
    int64_t groupOrder = 0;
    int64_t itemOrder = 0;
    std::optional<std::string> tournamentId = {};
    std::optional<bool> isUserPresent = {};
    std::optional<std::string> type = {};  // "BIG" or "DEFAULT"
    std::optional<std::string> gameId = {};
    std::optional<std::string> tenantId = {};
    std::optional<GYPGame> game = {};
    std::vector<ReminderCard> reminderCards = {};
    std::optional<TournamentsMatchup> tournament = {};
    std::optional<bool> canJoinTournament = {};

    // The groups of tiles that stand in while the page loads.
    static std::vector<std::vector<FeaturedGamePageItem>> placeholders();

    bool operator==(const FeaturedGamePageItem&) const = default;
};

struct GamesSearchItemCategory {
    std::string id = UUID::random().toString();
    std::string name = {};

    static std::vector<GamesSearchItemCategory> placeholders();

    bool operator==(const GamesSearchItemCategory&) const = default;
};

}  // namespace corvane
