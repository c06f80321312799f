#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Whom a new matchup can be about: players, or teams in their next games.
class SYWSelectPlayerOrTeamViewModel : public ObservableObject {
 public:
    enum class Kind : uint8_t { players, teams };

    // A sport that was chosen already leads the way.
    explicit SYWSelectPlayerOrTeamViewModel(std::optional<Sport> sport) : selectedSport(this, sport) {}
    void init();

    Published<Kind> kind{this, Kind::players};
    Loaded<std::vector<Sport>> sports{this, [this] { return fetchSports(); }};
    Published<std::optional<Sport>> selectedSport;
    Published<std::string> searchText{this};  // a player's or a team's name

    std::vector<Team> teams() const;                    // that play this sport next
    Published<std::optional<Team>> selectedTeam{this};  // whose players are offered; without one, everybody
    Loaded<std::vector<Player>> players{this, [this] { return fetchPlayers(); }};
    Loaded<std::vector<Schedule>> games{this, [this] { return fetchGames(); }};
    std::vector<Schedule> gamesThatAre(bool live) const;

 private:
    void loadChoices();
    Async<std::vector<Sport>> fetchSports();
    Async<std::vector<Player>> fetchPlayers();
    Async<std::vector<Schedule>> fetchGames();

    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
};

std::string title(SYWSelectPlayerOrTeamViewModel::Kind kind);

}  // namespace corvane
