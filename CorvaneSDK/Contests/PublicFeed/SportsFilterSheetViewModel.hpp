#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Which sport or game a player wants to see matchups on.
class CorvaneSportsFilterSheetViewModel : public ObservableObject {
 public:
    void init();

    // "All Sports" leads; with it no sport is chosen.
    Loaded<std::vector<Sport>> activeSports{this, [this] { return fetchSports(); }};
    Published<std::optional<Sport>> selectedSport{this};
    Published<std::optional<Schedule>> selectedSchedule{this};
    Published<std::string> searchText{this};  // of a team's name, as it is written; looks among all sports

    std::vector<Schedule> filteredSchedules() const;
    std::optional<Sport> chosenSport() const;
    void reset();

 private:
    Async<std::vector<Sport>> fetchSports();
    void chooseAllSports();

    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
};

}  // namespace corvane
