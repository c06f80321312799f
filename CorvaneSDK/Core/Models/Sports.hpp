/*
 * Defines the sports catalogue as value types that refer to one another in a circle. The circle is
 * broken by declaring types early and holding some lists through Indirect, which makes the order
 * of the definitions matter. Static from functions build the records out of schema fragments, and
 * member functions derive outcomes and texts from stored fields. Sport is compared through its id,
 * while the other records that define equality compare all their fields.
 */
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/Fields.hpp"
#include "Platform/Values/Indirect.hpp"

namespace GraphSchema {
class MetricFragment;
class MinPlayerFragment;
class PlayerFragment;
class ScheduleFragment;
class SportFragment;
class TeamFragment;
}  // namespace GraphSchema

// Professional sports as the backend's catalogue knows them. These records hold one another: a sport has
// schedules, a schedule has players, a player has a schedule.
namespace corvane {

using namespace platform;

// Sport refers to leagues and schedules, and Schedule to players, before those types are defined.
struct League;
struct Schedule;
struct Player;

struct SportsInterval {
    int64_t interval = 0;
    std::string displayName = {};

    bool operator==(const SportsInterval&) const = default;
};

// Sports.cpp fills these records with designated initializers, which C++ accepts only in
// declaration order. Moving a member here means moving it there as well.
struct Sport {
    std::string id;
    std::string name;
    std::string iconUrl = {};
    int64_t priority = 0;
    // League is still incomplete at this point, which is why the list goes through Indirect
    // instead of being a direct member.
    Indirect<std::vector<League>> leagues = {};
    std::optional<std::vector<SportsInterval>> intervals = {};
    std::optional<std::string> iconOutlineUrl = {};
    std::optional<std::string> acronym = {};
    Indirect<std::vector<Schedule>> schedules = {};

    static Sport from(const GraphSchema::SportFragment&);

    static const Sport basketball, football, hockey, golf, nascar, soccer, baseball;

    const std::string& identity() const { return id; }
    // Keyed on the id, this keeps a comparison from walking through leagues and schedules. Records
    // that contain a sport, such as Team, use it in their own defaulted equality.
    friend bool operator==(const Sport& a, const Sport& b) { return equalBy(&Sport::id, a, b); }
};

struct League {
    std::string id;
    std::string name;
    std::string logoUrl = {};
    int64_t priority = 0;
    Indirect<std::vector<Schedule>> schedules = {};

    bool operator==(const League&) const = default;
};

struct Team {
    std::string id;
    std::optional<std::string> logoUrl = {};
    std::string fullName = {};
    std::string name = {};
    Sport sport;
    std::string abbreviation = {};

    static Team from(const GraphSchema::TeamFragment&);

    // "ABC +3.5", "ABC -7", "ABC EVEN"
    std::optional<std::string> spreadText(const std::optional<Decimal>& spread) const;

    bool operator==(const Team&) const = default;
};

// What a sports matchup is decided on.
struct Metric {
    enum class ComparisonType : uint8_t {
        greaterThan,
        lessThan,
        lessThanAgainstItself,  // both sides by the same statistic in the same event
        greaterThanAgainstItself,
        unknown,
    };
    // Four texts for five enumerators: unknown has none because it is never received. It must stay
    // last, so that the indexes of the others match: lessThanAgainstItself is 2, as is
    // "LESS_THAN_SAME_STAT_AND_SCHEDULE".
    friend constexpr auto receivedValues(ComparisonType) {
        return std::array<std::string_view, 4>{
            "GREATER_THAN",
            "LESS_THAN",
            "LESS_THAN_SAME_STAT_AND_SCHEDULE",
            "GREATER_THAN_SAME_STAT_AND_SCHEDULE",
        };
    }

    std::string id = {};
    std::string displayName = {};
    std::string pluralDisplayName = {};
    std::string shortName = {};
    Decimal maxValue = {};
    bool active = false;
    ComparisonType comparisonType = ComparisonType::unknown;

    static Metric from(const GraphSchema::MetricFragment&);

    static const Metric points, rebounds, assists, strokes, finishPosition;

    bool operator==(const Metric&) const = default;
};

struct PlayerStat {
    std::string metricId;
    // Optional so that a statistic without a value can be told from one that is zero.
    std::optional<Decimal> value = {};

    bool operator==(const PlayerStat&) const = default;
};

// Declaring these is enough for the return type of Schedule::type. Their definitions hold teams
// and players by value, so they have to follow Player.
struct ScheduleGame;
struct ScheduleMatch;
struct ScheduleRound;

// A game of two teams, a match of two players or a round that many play.
struct Schedule {
    enum class Status : uint8_t { notStarted, inProgress, completed, canceled, unknown };
    // Matched by position, with differing words: notStarted is "PENDING" and completed is
    // "COMPLETE". As with the metric's table, unknown has no text and stays last.
    friend constexpr auto receivedValues(Status) {
        return std::array<std::string_view, 4>{"PENDING", "IN_PROGRESS", "COMPLETE", "CANCELED"};
    }

    std::string id;
    Date date;
    std::optional<std::string> channel = {};
    Status status = Status::unknown;
    std::optional<Team> homeTeam = {};
    std::optional<Team> awayTeam = {};
    // May be unset, which type() checks before it looks at the size.
    Indirect<std::vector<Player>> players = {};
    std::string venue = {};
    std::optional<std::string> roundName = {};
    std::optional<std::string> statusDescription = {};
    // Kept as the texts that the backend sends; homeScoreValue and awayScoreValue parse both for a
    // comparison.
    std::optional<std::string> homeScore = {};
    std::optional<std::string> awayScore = {};
    Sport sport;
    std::optional<bool> projectionsPending = {};
    std::optional<Decimal> projectedSpread = {};

    static Schedule from(const GraphSchema::ScheduleFragment&);
    static const std::vector<Schedule>& placeholders();

    // Holds monostate when neither teams, a pair of players nor a round name is there, so callers
    // need a branch for it.
    std::variant<std::monostate, ScheduleGame, ScheduleMatch, ScheduleRound> type() const;

    bool isInProgress() const;  // or over
    // Tells how the home side stands against the away side, not its points. Empty unless both
    // scores are numbers.
    std::optional<WinState> homeScoreValue() const;
    std::optional<WinState> awayScoreValue() const;
    std::string statusOrStartText() const;  // "7:05 PM @ LAL", later "3rd Quarter"
    std::string startTimeText() const;      // "7:05 PM" today, "6/14" on another day

    bool operator==(const Schedule&) const = default;
};

struct Player {
    std::string id;
    std::string firstName;
    std::string lastName;
    std::optional<std::string> headshotUrl = {};
    std::string corvanePosition = {};
    std::string position = {};
    std::string positionAbbreviation = {};
    std::string status = {};
    bool isAvailable = false;
    Sport sport;
    std::vector<Metric> positionMetrics = {};
    // In these three lists, unset means that the statistics were not part of the conversion, and
    // empty means that there were none.
    std::optional<std::vector<PlayerStat>> projectedStats = {};
    std::optional<std::vector<PlayerStat>> seasonAvgStats = {};
    std::optional<std::vector<PlayerStat>> liveGameStats = {};
    std::optional<Team> team = {};
    std::optional<League> league = {};
    std::optional<int64_t> ranking = {};
    // Held by value, so Schedule must be complete before Player is defined. The way back, from a
    // schedule to its players, goes through Indirect.
    std::optional<Schedule> schedule = {};
    bool availableCorvane = false;

    static Player from(const GraphSchema::PlayerFragment&);
    static Player from(const GraphSchema::MinPlayerFragment&);
    // What selection screens show while the real players load.
    static const std::vector<Player>& placeholders();

    // "L. James (+2.5)"
    std::string nameWithSpread(const Decimal& spread) const;

    bool operator==(const Player&) const = default;
};

// The away team comes first, and type() fills the two by position. As both have the same type,
// swapping them would compile without complaint.
struct ScheduleGame {
    Team awayTeam;
    Team homeTeam;
};
struct ScheduleMatch {
    Player firstPlayer;
    Player secondPlayer;
};
struct ScheduleRound {
    std::string name;
};

}  // namespace corvane
