#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"

namespace corvane {

// How the player who is signed in stands in a tournament after their rounds, and whether they may play another.
struct TournamentAttempt {
    struct Details {
        struct Attempt {
            std::string id = UUID::random().toString();
            std::optional<int64_t> attempt = {};  // 1 is the first
            std::optional<std::string> closedAt = {};
            std::optional<bool> isBest = {};
            std::optional<std::string> score = {};

            bool operator==(const Attempt&) const = default;
        };

        std::string id = UUID::random().toString();
        std::optional<int64_t> attemptsRemaining = {};
        std::optional<bool> isTiedResult = {};
        std::optional<std::string> playAgainRecommendedText = {};
        std::optional<std::string> playAgainRecommendedTitle = {};
        std::optional<int64_t> position = {};
        std::optional<int64_t> rankVariation = {};  // places won since the last round
        std::vector<Attempt> attempt = {};          // all of them
        TournamentsMatchup::TournamentPositionIconType iconType =
            TournamentsMatchup::TournamentPositionIconType::positionWithoutReward;
        std::string modalTitle = {};

        bool operator==(const Details&) const = default;
    };

    std::string id = UUID::random().toString();
    std::optional<std::string> matchupId = {};
    std::optional<bool> canJoinTournament = {};
    std::optional<bool> presentToUser = {};  // a result that they haven't seen yet
    std::optional<bool> isUserPresent = {};
    std::optional<Details> details = {};

    // They have played, and may buy another round.
    bool canPlayAgain() const { return canJoinTournament == true && isUserPresent == true; }

    bool operator==(const TournamentAttempt&) const = default;
};

}  // namespace corvane
