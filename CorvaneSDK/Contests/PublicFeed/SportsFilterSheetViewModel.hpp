#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedFilters.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Which sport, game, team or player the matchups should be on.
class CorvaneSportsFilterSheetViewModel : public ObservableObject {
 public:
    void init();

    // "All Sports" leads; with it no sport is chosen.
    Loaded<std::vector<Sport>> activeSports{this, [this] { return fetchSports(); }};
    Published<std::optional<Sport>> selectedSport{this};
    Published<std::optional<Schedule>> selectedSchedule{this};
    Published<std::string> searchText{this};  // of a team's name, as it is written; looks among all sports

    // --- Of the game that is chosen ---

    std::vector<Team> teams() const;
    Published<std::optional<Team>> selectedTeam{this};
    Loaded<std::vector<Player>> players{this, [this] { return fetchPlayers(); }};
    Published<std::optional<Player>> selectedPlayer{this};

    FeedFilters chosen() const;

    std::vector<Schedule> filteredSchedules() const;
    std::optional<Sport> chosenSport() const;
    void reset();

 private:
    Async<std::vector<Sport>> fetchSports();
    Async<std::vector<Player>> fetchPlayers();
    void chooseAllSports();

    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
};

}  // namespace corvane
