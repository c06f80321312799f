/*
 * Builds two fixed lists, one of schedules and one of players, out of small helpers that take a
 * value, fill in a part of it and hand it on. A schedule begins in event, and may get its teams
 * from game and its day from on; a player begins in player, and may pass through pictured or
 * measured. Both lists are made on the first call and live until the program ends, so later calls
 * return the same objects with the same ids. The player list picks its schedules out of the
 * schedule list by index, which ties the two together.
 */
#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Values/UUID.hpp"

// Players and games that give the selection screens their shape until the real ones are there. They are drawn
// as grey blocks: nobody reads them, but which texts there are and how long they are shows.
namespace corvane {

namespace {

// Random, so an id differs from one run to the next. Within a run it holds still only because the
// lists are kept in statics.
std::string newId() {
    return UUID::random().toString();
}

std::string image(const char* name) {
    return "file://" + (resourceFolder() / "CorvaneSDK/Images" / name).string();
}

// Makes a new id at each call, so two teams with the same names still differ by id. A team that
// should be the same in several games has to be made once and reused.
Team sampleTeam(const char* fullName, const char* name, const Sport& sport, const char* abbreviation) {
    return {
        .id = newId(),
        .logoUrl = image("logo.png"),
        .fullName = fullName,
        .name = name,
        .sport = sport,
        .abbreviation = abbreviation,
    };
}

// An event without teams.
Schedule event(const Sport& sport, Schedule::Status status, const char* statusDescription,
               std::optional<std::string> roundName, std::optional<std::string> homeScore,
               std::optional<std::string> awayScore = {}) {
    // The date here stays unless on() replaces it. A score that is left out is absent, which is
    // not the same as the empty text that some entries pass.
    return {
        .id = newId(),
        .date = Date(9876666666),  // never
        .channel = "Channel 4",
        .status = status,
        .venue = "The Stadium",
        .roundName = std::move(roundName),
        .statusDescription = statusDescription,
        .homeScore = std::move(homeScore),
        .awayScore = std::move(awayScore),
        .sport = sport,
        .projectionsPending = false,
    };
}

// Works on its own copy of the event. The home team comes first, and the order shows: gameSummary
// writes "vs" for one side and "@" for the other.
Schedule game(Schedule event, const Team& homeTeam, const Team& awayTeam) {
    event.homeTeam = homeTeam;
    event.awayTeam = awayTeam;
    return event;
}

// Changes nothing but the date; the status and its text stay as event set them, so the two have to
// be matched by whoever calls this.
Schedule on(int day, Schedule game) {
    game.date = startOfDay(day, 7, 2021);
    return game;
}

// The three lists of stats are present but empty, so a lookup in them runs and finds no figure.
// Team, headshot and metrics stay unset here; pictured and measured add them.
Player player(const char* firstName, const char* lastName, const Sport& sport, const char* position,
              const char* abbreviation, const Schedule& schedule) {
    return {
        .id = newId(),
        .firstName = firstName,
        .lastName = lastName,
        .corvanePosition = position,
        .position = position,
        .positionAbbreviation = abbreviation,
        .status = "Active",
        .isAvailable = true,
        .sport = sport,
        .projectedStats = std::vector<PlayerStat>(),
        .seasonAvgStats = std::vector<PlayerStat>(),
        .liveGameStats = std::vector<PlayerStat>(),
        .schedule = schedule,
        .availableCorvane = true,
    };
}

Player pictured(Player player) {
    player.headshotUrl = image("headshot.png");
    return player;
}

// Gives a player a headshot, a team and figures. The value serves for both points and rebounds
// while assists are fixed: with 23 the player has 23 points, 23 rebounds and 50 assists, as season
// average and as projection alike.
Player measured(Player player, Team team, Decimal value) {
    player = pictured(std::move(player));
    player.team = std::move(team);
    player.positionMetrics = {Metric::points, Metric::assists, Metric::rebounds};
    player.seasonAvgStats = {
        {Metric::assists.id, 50}, {Metric::rebounds.id, value}, {Metric::points.id, value}};
    // Copies the averages, so it has to come after they are set.
    player.projectedStats = player.seasonAvgStats;
    // Absent from here on, not merely empty as player() left it.
    player.liveGameStats.reset();
    return player;
}

}  // namespace

const std::vector<Schedule>& Schedule::placeholders() {
    // The lambda runs once, on the first call, and the reference that is returned stays valid
    // afterwards. Player::placeholders reads the entries 0, 1, 5 and 6 by index, so a new entry
    // belongs at the end; one put in earlier would give those players another game.
    static const std::vector<Schedule> schedules = [] {
        using enum Status;
        // Made once and shared by the games below, so that the Anchors have one id in all three of
        // their games.
        const Team anchors = sampleTeam("Harbour Anchors", "Anchors", Sport::football, "HA");
        const Team icebergs = sampleTeam("Northern Icebergs", "Icebergs", Sport::hockey, "HA");
        const Team lanterns = sampleTeam("City Lanterns", "Lanterns", Sport::basketball, "LAN");
        const Team pioneers = sampleTeam("Valley Pioneers", "Pioneers", Sport::basketball, "PIO");
        return std::vector<Schedule>{
            on(17,
               game(event(Sport::basketball, notStarted, "Not started", {}, "0", "0"), anchors, icebergs)),
            on(17, game(event(Sport::basketball, inProgress, "Q3 4:12", {}, "61", "58"), pioneers, lanterns)),
            on(16, game(event(Sport::football, inProgress, "Q2 9:30", {}, "14", "7"), lanterns, anchors)),
            game(event(Sport::football, notStarted, "Not started", "Week 1", "", ""), lanterns, anchors),
            event(Sport::hockey, inProgress, "P2 11:05", {}, "2", "1"),
            event(Sport::golf, inProgress, "Thru 12", "Round 2", "-4"),
            event(Sport::soccer, inProgress, "63'", "Group stage", "1"),
            event(Sport::nascar, inProgress, "Lap 120", "Race 8", {}),
            event(Sport::baseball, notStarted, "Not started", "Game 3", {}),
        };
    }();
    return schedules;
}

const std::vector<Player>& Player::placeholders() {
    static const std::vector<Player> players = [] {
        // Makes the schedule list first if nobody has asked for it yet. The schedule list doesn't
        // call back here, so the two statics can't wait for each other.
        const std::vector<Schedule>& schedules = Schedule::placeholders();
        const auto forward = [&](const char* firstName, const char* lastName, const Schedule& schedule) {
            return player(firstName, lastName, Sport::basketball, "Forward", "F", schedule);
        };
        // Called twice below, which gives two teams that read alike but have different ids.
        const auto lanterns = [] {
            return sampleTeam("City Lanterns", "Lanterns", Sport::basketball, "LAN");
        };
        // A player with averages but no projection. projectionOrSeasonAvg finds no projected
        // figure and falls back, so for points in the first interval it gives "SZN AVG: 23.5".
        Player unprojected = measured(forward("Sam", "Underhill", schedules[1]), lanterns(), 23.5_decimal);
        unprojected.projectedStats.reset();
        return std::vector<Player>{
            player("Alex", "Keeper", Sport::soccer, "Goalkeeper", "GK", schedules[6]),
            pictured(player("Robin", "Fairway", Sport::golf, "Golfer", "G", schedules[5])),
            measured(forward("Jordan", "Highpost", schedules[0]),
                     sampleTeam("Valley Pioneers", "Pioneers", Sport::basketball, "PIO"), 23),
            pictured(player("Charlie", "Bunker", Sport::golf, "Golfer", "G", schedules[5])),
            measured(forward("Sam", "Underhill", schedules[1]), lanterns(), 23),
            player("Dana", "Pitlane", Sport::nascar, "Driver", "D", schedules[6]),
            player("Kim", "Crossbar", Sport::soccer, "Goalkeeper", "GK", schedules[6]),
            player("Lee", "Fastball", Sport::baseball, "Pitcher", "P", schedules[6]),
            std::move(unprojected),
        };
    }();
    return players;
}

}  // namespace corvane
