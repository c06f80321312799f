#pragma once

#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

namespace corvane {

class ViewAllContestsViewModel : public ObservableObject {
 public:
    explicit ViewAllContestsViewModel(ViewAllMatchupsOption option) : contests(this, option) {}
    void init();

    Published<std::string> searchText{this};
    Published<std::string> searchedText{this};  // the same, once the player has stopped typing
    PlayersContests contests;                   // the newest update comes first

    std::vector<MatchupType> filteredContests() const;
    std::string title() const;  // with their number
};

}  // namespace corvane
