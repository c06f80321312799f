#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"

namespace GraphSchema {
class MatchupFragment;
class TournamentMatchupFragment;
}  // namespace GraphSchema

namespace corvane {

using namespace platform;

struct CorvaneUser;

// A tournament that many players enter; the best places share its pot.
struct TournamentsMatchup {
    enum class RewardType : uint8_t {
        poolTournamentCashFixedReward,
        poolTournamentCashPercentageReward,
        noReward,
        unknown,
    };
    friend constexpr auto rawValues(RewardType) {
        return std::array<std::string_view, 4>{
            "POOL_TOURNAMENT_CASH_FIXED_REWARD",
            "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
            "POOL_TOURNAMENT_NO_REWARD",
            "UNKNOWN",
        };
    }

    enum class TournamentPositionIconType : uint8_t {
        firstPlace,
        secondPlace,
        thirdPlace,
        positionWithReward,
        positionWithoutReward,
    };

    // How the tournament stands for one player.
    enum class TournamentState : uint8_t {
        notJoinedStarted,
        notJoinedNotStarted,
        notJoinedMaxParticipants,
        joinedNotStarted,
        joinedInProgress,
        joinedCurrentUserFinished,
        tournamentComplete,
        cancelled,
    };

    struct Participant {
        std::string id;  // of the user
        std::string username;
        std::optional<int64_t> place = {};
        std::optional<Decimal> rewardValue = {};
        std::optional<std::string> avatarUrl = {};
        std::optional<std::string> score = {};
        bool isUserTied = false;
        std::optional<int64_t> attempt = {};
        std::optional<Date> userFinishedAt = {};
        std::optional<std::string> groupId = {};
        std::optional<std::string> matchupId = {};

        // For the empty rows of a leaderboard.
        static std::vector<Participant> placeholders(int64_t firstPlace, int64_t count);
        // "Bo,  Anto..., Cy"
        static std::string namesText(const std::vector<Participant>& participants);

        bool operator==(const Participant&) const = default;
    };

    // What one place wins.
    struct RewardStructure {
        std::string id = UUID::random().toString();
        std::optional<Decimal> position = {};
        std::optional<Decimal> value = {};  // a share of the pot in percent where the reward type says so
        std::optional<std::string> userId = {};
        std::optional<Decimal> tierNetAmount = {};
        std::optional<Decimal> tierFeeAmount = {};
        std::optional<Decimal> tierTotalAmount = {};
        bool isFirstPlaceOverOneHundred = false;

        // "20%" or "$12.50"; empty when the amount isn't known.
        std::string valueText(RewardType rewardType) const;

        bool operator==(const RewardStructure&) const = default;
    };

    struct Terms {
        std::optional<std::string> title = {};
        std::optional<std::string> description = {};

        bool operator==(const Terms&) const = default;
    };

    // What whoever joins agrees to. The amounts of the prizes aren't part of it: they grow with the pot.
    struct Offer {
        Decimal buyIn;
        std::optional<Date> startsAt, expiresAt;
        std::optional<std::vector<Terms>> terms;
        RewardType rewardType;
        std::set<std::pair<Decimal, Decimal>> prizes;  // by place

        bool operator==(const Offer&) const = default;
    };

    std::string id;
    std::string title;
    std::string type = {};
    Decimal fee = {};
    Decimal buyInAmount = {};
    Decimal potTotal = {};
    Decimal potNetAmount = {};
    std::optional<std::string> description = {};
    std::vector<Participant> participants = {};
    std::vector<RewardStructure> rewardStructure = {};
    std::string status = {};
    std::optional<std::string> metadata = {};
    std::optional<std::string> iconUrl = {};
    std::optional<Date> expiresAt = {};
    std::optional<Date> startsAt = {};
    std::optional<Date> createdAt = {};
    std::optional<Date> updatedAt = {};
    std::optional<GYPGame> game = {};
    std::optional<int64_t> maxParticipants = {};
    std::optional<CorvaneMatchupStatus> matchupStatus = {};
    RewardType rewardType = RewardType::unknown;
    std::optional<bool> isPublic = {};
    std::optional<std::vector<Terms>> terms = {};
    std::optional<int64_t> maxAttempts = {};
    std::optional<int64_t> groupCount = {};  // of all who take part: the list names no more than a hundred

    static TournamentsMatchup from(const GraphSchema::MatchupFragment&);
    static TournamentsMatchup from(const GraphSchema::TournamentMatchupFragment&);
    // As the games page advertises it: with the game of its tile, and blank when there is no tournament.
    static TournamentsMatchup featured(const std::optional<GraphSchema::TournamentMatchupFragment>&,
                                       std::optional<GYPGame> game);
    static TournamentsMatchup placeholder(const std::string& id);

    Offer offer() const;
    bool contains(const std::string& userId) const;
    int64_t playerCount() const;
    TournamentState state(const std::optional<CorvaneUser>& user) const;
    bool isOver(const std::optional<CorvaneUser>& user) const;  // or called off
    std::optional<Date> nextTurn() const;                       // when it begins, then when it ends
    // "Pot: $250.00  •  Free entry"
    std::string summaryText(const std::optional<CorvaneUser>& user) const;
    std::optional<int64_t> place(const std::optional<CorvaneUser>& user) const;
    std::string medalImageName(int64_t place) const;  // empty for a place without reward

    bool operator==(const TournamentsMatchup&) const = default;
};

}  // namespace corvane
