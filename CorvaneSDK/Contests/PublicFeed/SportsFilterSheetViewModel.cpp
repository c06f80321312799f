/*
 * Keeps the sport, game, team and player that narrow a feed and hands them out together through
 * chosen(). init() has to run first: it ties the selections to one another, then starts loading
 * the sports. A choice acts downwards from there: a new sport can drop the game, and a new game
 * drops team and player and loads its own players. Setting the search text puts the sport back to
 * "All Sports", since a search looks through the games of every loaded sport.
 */
#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheetViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

static const Sport allSports{.id = "ALL", .name = "All Sports", .priority = 1, .acronym = "ALL"};

void CorvaneSportsFilterSheetViewModel::init() {
    activeSports.onFailure(LoggedFailure{.log = "Failed to load active sports: ",
                                         .player = "The games couldn't be loaded. Please try again."});
    searchText.onSet([this](const std::string&) { chooseAllSports(); });
    // Nobody sees any more that a game of another sport is chosen.
    selectedSport.onSet([this](const auto&) {
        // With "All Sports" the sport is empty and the game stays. A game without a home team
        // stays too, as there is no sport to compare.
        const auto sport = chosenSport();
        const auto& game = selectedSchedule();
        if (sport && game && game->homeTeam && game->homeTeam->sport != *sport)
            selectedSchedule = std::nullopt;
    });
    selectedSchedule.onSet([this](const auto& before) {
        const auto& game = selectedSchedule();
        // Ids are compared, so a fresh copy of the same game keeps the team, the player and the
        // loaded list.
        if (before && game && before->id == game->id) return;
        selectedTeam = std::nullopt;
        players.stop() = {};
        selectedPlayer = std::nullopt;
        if (game) players.load();
    });
    // Whoever asks for a player means that one, whatever the team does.
    selectedTeam.onSet([this](const auto&) {
        // The check ends the exchange with the handler below: a chosen team empties the player,
        // and the emptied player leaves the team alone.
        if (selectedTeam()) selectedPlayer = std::nullopt;
    });
    selectedPlayer.onSet([this](const auto&) {
        if (selectedPlayer()) selectedTeam = std::nullopt;
    });
    players.onFailure(LoggedFailure{.log = "Failed to load players: ",
                                    .player = "The players couldn't be loaded. Please try again."});
    activeSports.load();
}

Async<std::vector<Sport>> CorvaneSportsFilterSheetViewModel::fetchSports() {
    std::vector<Sport> sports = co_await fetchActiveSports(api, auth->tenantId.value().value_or(""));
    sports.insert(sports.begin(), allSports);
    selectedSport = sports.front();
    co_return sports;
}

Async<std::vector<Player>> CorvaneSportsFilterSheetViewModel::fetchPlayers() {
    constexpr int64_t mostPlayers = 50;
    // Needs a chosen game; the handler in init() calls load() only when there is one.
    const Schedule game = *selectedSchedule();
    co_return recommendedPlayers(co_await api->fetch(recommendedPlayersQuery(
                                     {.sports = {game.sport}, .limit = mostPlayers, .scheduleId = game.id})))
        .value_or(std::vector<Player>());
}

std::vector<Team> CorvaneSportsFilterSheetViewModel::teams() const {
    const auto& game = selectedSchedule();
    if (!game || !game->homeTeam || !game->awayTeam) return {};
    return {*game->homeTeam, *game->awayTeam};
}

FeedFilters CorvaneSportsFilterSheetViewModel::chosen() const {
    return {.sport = chosenSport(),
            .schedule = selectedSchedule(),
            .team = selectedTeam(),
            .player = selectedPlayer()};
}

void CorvaneSportsFilterSheetViewModel::chooseAllSports() {
    // The front entry is the one fetchSports() inserted. Before the sports have loaded there is
    // none, and chosenSport() is empty either way.
    selectedSport = activeSports().empty() ? std::nullopt : std::optional(activeSports().front());
}

void CorvaneSportsFilterSheetViewModel::reset() {
    searchText = "";
    selectedSchedule = std::nullopt;
}

std::optional<Sport> CorvaneSportsFilterSheetViewModel::chosenSport() const {
    return selectedSport() == allSports ? std::nullopt : selectedSport();
}

std::vector<Schedule> CorvaneSportsFilterSheetViewModel::filteredSchedules() const {
    const auto sport = searchText().empty() ? chosenSport() : std::nullopt;
    // Upper and lower case count: "bos" doesn't find "Boston".
    const auto isSearched = [this](const std::string& name) {
        return name.find(searchText()) != std::string::npos;
    };
    std::vector<Schedule> games;
    for (const Sport& one : activeSports()) {
        if (!one.schedules) continue;
        const std::vector<Schedule>& schedules = *one.schedules;
        // homeTeam is read only after isOfTeams() has let the game through, so the order of the
        // two conditions matters.
        for (const Schedule& game : schedules)
            if (isOfTeams(game, isSearched) && (!sport || game.homeTeam->sport == *sport))
                games.push_back(game);
    }
    return games;
}

}  // namespace corvane
