/*
 * Derives what is reported and displayed about a recommended matchup from its two players and
 * their schedules. The texts about the start come from shared functions, which get the dates that
 * this matchup supplies.
 */
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/StartTexts.hpp"
#include "Platform/Values/JSON.hpp"

namespace corvane {

JSON RecommendedMatchup::analyticsProperties() const {
    const auto name = [](const Player& player) { return player.firstName + " " + player.lastName; };
    // A player without a team is reported with an empty team name, so the key is there in either
    // case.
    const auto team = [](const Player& player) { return player.team ? player.team->fullName : ""; };
    // The sport is read from the owner's schedule alone; the opponent's is not consulted.
    return JSON::object({
        {"ownerPlayer", name(ownerPlayer)},
        {"ownerPlayerTeam", team(ownerPlayer)},
        {"opponentPlayer", name(opponentPlayer)},
        {"opponentPlayerTeam", team(opponentPlayer)},
        {"sport", ownerSchedule.sport.id},
    });
}

std::string RecommendedMatchup::startsText() const {
    // The qualification is needed: inside the class the plain name would find this member, which
    // takes no arguments.
    return corvane::startsText(ownerSchedule, opponentSchedule, createdAt);
}

std::string RecommendedMatchup::timeUntilStartText() const {
    // The two players may play in different events, so the countdown runs to the earlier one. With
    // starts at 19:00 and 21:30 it aims at 19:00.
    return corvane::timeUntilStartText(std::min(ownerSchedule.date, opponentSchedule.date));
}

}  // namespace corvane
