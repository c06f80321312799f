/*
 * Finds matchups by how their names begin, and games by the names of their two teams.
 * filterMatchups() collects the names of each matchup through namesOf(), compares them in lower
 * case and keeps the order of the list. isOfTeams() leaves the comparison to the function it is
 * given, so case and prefix are up to the caller there.
 */
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

#include <algorithm>

#include "Platform/Values/Text.hpp"

namespace corvane {

using Words = std::vector<std::string>;

static void addSport(Words& words, const Sport& sport) {
    // A missing acronym becomes an empty word. It can't match, because filterMatchups() returns
    // early when there is nothing to search for.
    words.insert(words.end(), {sport.name, sport.acronym.value_or("")});
}

// What the player would call the matchup: their own side decides, then the game, then the tournament.
static Words namesOf(const CorvaneMatchup& matchup) {
    // The first source that exists supplies all the names. The opponent's team or player isn't
    // among them.
    const auto side = matchup.currentUserGroup();
    if (side && side->professionalTeamDetails) {
        const Team& team = side->professionalTeamDetails->team;
        Words words{team.name, team.fullName, team.abbreviation, team.sport.id};
        addSport(words, team.sport);
        return words;
    }
    if (side && side->professionalPlayerDetails) {
        const Player& player = side->professionalPlayerDetails->player;
        Words words{player.firstName, player.lastName, player.sport.id};
        if (player.team) {
            words.insert(words.end(), {player.team->name, player.team->fullName});
            addSport(words, player.team->sport);
        }
        return words;
    }
    if (matchup.recreationGameExtension) return {matchup.recreationGameExtension->game.name};
    if (const auto& tournament = matchup.tournamentDetails)
        return {tournament->title, tournament->game ? tournament->game->name : ""};
    return {};
}

std::vector<MatchupType> filterMatchups(const std::string& searchText,
                                        const std::vector<MatchupType>& matchups) {
    if (searchText.empty()) return matchups;
    const std::string searched = lowercased(searchText);
    // The whole name has to begin with the text: "ott" finds "Otters" but not "River Otters".
    const auto isSearched = [&](const std::string& name) { return lowercased(name).starts_with(searched); };
    std::vector<MatchupType> found;
    for (const MatchupType& one : matchups)
        if (one.matchup() && std::ranges::any_of(namesOf(*one.matchup()), isSearched)) found.push_back(one);
    return found;
}

bool isOfTeams(const Schedule& game, const std::function<bool(const std::string& name)>& isSearched) {
    const auto isNamed = [&](const Team& team) {
        return isSearched(team.fullName) || isSearched(team.name) || isSearched(team.abbreviation);
    };
    // Both teams must be known, even if the one that is known has the name.
    return game.homeTeam && game.awayTeam && (isNamed(*game.homeTeam) || isNamed(*game.awayTeam));
}

}  // namespace corvane
