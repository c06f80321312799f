#pragma once

#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

namespace corvane {

// All contests of a player that have ended, live, as far as they are looked for.
class UserStatsYourContestsViewModel : public ObservableObject {
 public:
    void init() { completedContests.followPlayer(); }

    PlayersContests completedContests{this, ViewAllMatchupsOption::completed};
    std::vector<MatchupType> filteredCompletedContests() const;

    Published<std::string> searchText{this};
    Published<std::vector<CheckBoxGridOption>> sportsFilter{this};  // by their ids; none are all
    Published<std::optional<DecimalRange>> rangeFilter{this};       // of the player's own stake
    Published<bool> showSheet{this, false};

    bool hasActiveFilters() const;
    void clearFilters();

 private:
    bool passesFilters(const CorvaneMatchup& matchup) const;
};

struct UserStatsYourContestsView : Component<UserStatsYourContestsView> {
    std::shared_ptr<UserStatsYourContestsViewModel> viewModel = {};  // its own if there is none

    View body(Context& context) const;
};

}  // namespace corvane
