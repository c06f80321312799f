/*
 * Keeps the lists from which a new matchup's first side is chosen: the sports, and for the
 * selected sport its players or its games. init() connects the published values, so a change of
 * sport, team or kind reloads the list being shown. Each fetch reads those values at the moment it
 * runs and needs no arguments. The sports come first, since the other two lists stay empty until
 * one is selected.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayerOrTeamViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/GetRecommendedTeamsQuery.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

static constexpr int64_t mostResults = 50;

std::string title(SYWSelectPlayerOrTeamViewModel::Kind kind) {
    return kind == SYWSelectPlayerOrTeamViewModel::Kind::players ? "Players" : "Teams";
}

void SYWSelectPlayerOrTeamViewModel::init() {
    const auto explain = [](const std::string& what, const std::string& log) {
        return LoggedFailure{.log = log, .player = "The " + what + " couldn't be loaded. Please try again."};
    };
    sports.onFailure(explain("sports", "Failed to load sports: "));
    players.onFailure(explain("players", "Failed to load players: "));
    games.onFailure(explain("games", "Failed to fetch team vs team schedules: "));

    selectedSport.onSet([this](const auto& before) {
        if (before == selectedSport()) return;
        if (selectedTeam())
            selectedTeam = std::nullopt;  // which loads them as well
        else
            loadChoices();
    });
    selectedTeam.onSet([this](const auto& before) {
        if (before != selectedTeam()) loadChoices();
    });
    kind.onSet([this](Kind before) {
        if (before != kind()) loadChoices();
    });
    // Typing reloads only the players, half a second after the last change. The games need no new
    // request, because gamesThatAre() filters the loaded ones by the same text.
    searchText.publisher()
        .removeDuplicates()
        .dropFirst()
        .debounce(0.5)
        .sink([this] {
            if (kind() == Kind::players) players.load();
        })
        .store(cancellables);
    sports.refresh();
    // A sport given from outside may never change, and then the handler above wouldn't run, so its
    // choices are loaded here.
    if (selectedSport()) loadChoices();  // else the first one follows as soon as it's known
}

// Only those that are looked at.
void SYWSelectPlayerOrTeamViewModel::loadChoices() {
    kind() == Kind::players ? players.load() : games.load();
}

Async<std::vector<Sport>> SYWSelectPlayerOrTeamViewModel::fetchSports() {
    std::vector<Sport> found = co_await fetchActiveSports(api, auth->tenantId.value().value_or(""));
    // A selected sport that is still among the active ones is kept. Otherwise the first one
    // replaces it, and setting it runs the handler that loads the choices. An empty list leaves
    // the selection as it is.
    const auto chosen = selectedSport();
    const bool isThere = chosen && std::ranges::find(found, chosen->id, &Sport::id) != found.end();
    if (!isThere && !found.empty()) selectedSport = found.front();
    co_return found;
}

// Each team appears once, in the order in which the games name them, home before away: games of A
// with B and B with C give A, B, C.
std::vector<Team> SYWSelectPlayerOrTeamViewModel::teams() const {
    std::vector<Team> found;
    for (const Sport& sport : sports()) {
        if (!selectedSport() || sport.id != selectedSport()->id || !sport.schedules) continue;
        const std::vector<Schedule>& games = *sport.schedules;
        for (const Schedule& game : games)
            for (const auto& team : {game.homeTeam, game.awayTeam})
                if (team && std::ranges::find(found, team->id, &Team::id) == found.end())
                    found.push_back(*team);
    }
    return found;
}

Async<std::vector<Player>> SYWSelectPlayerOrTeamViewModel::fetchPlayers() {
    if (!selectedSport()) co_return {};
    RecommendedPlayersFilter filter{
        .sports = {*selectedSport()}, .limit = mostResults, .searchText = searchText()};
    if (selectedTeam()) {
        filter.teamId = selectedTeam()->id;
        filter.sortPriorityOrder = GraphSchema::RecommendedPlayersSortPriorityOrder::bySchedule;
    }
    co_return recommendedPlayers(co_await api->fetch(recommendedPlayersQuery(filter)))
        .value_or(std::vector<Player>());
}

// Asks by sport alone. Running games are included because gamesThatAre(true) picks them out of
// this same list.
Async<std::vector<Schedule>> SYWSelectPlayerOrTeamViewModel::fetchGames() {
    if (!selectedSport()) co_return {};
    co_return recommendedTeams(
        co_await api->fetch(GraphSchema::GetRecommendedTeamsQuery{
            .params = {.allowedSportIds = std::vector{std::optional(selectedSport()->id)},
                       .includeLive = true,
                       .limit = mostResults,
                       .metricId = nullptr,
                       .roundName = nullptr}}))
        .value_or(std::vector<Schedule>());
}

// Whatever isn't in progress counts as not live, so a game that has ended falls in with those to
// come.
std::vector<Schedule> SYWSelectPlayerOrTeamViewModel::gamesThatAre(bool live) const {
    std::vector<Schedule> found;
    const auto isSearched = [this](const std::string& name) {
        return containsIgnoringCase(name, searchText());
    };
    for (const Schedule& game : games())
        if (isOfTeams(game, isSearched) && (game.status == Schedule::Status::inProgress) == live)
            found.push_back(game);
    return found;
}

}  // namespace corvane
