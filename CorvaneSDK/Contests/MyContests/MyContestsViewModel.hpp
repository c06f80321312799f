#pragma once

#include <array>

#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

namespace corvane {

// A player's contests in four live lists, the first few of each.
class MyContestsViewModel : public ObservableObject {
 public:
    void init();

    Published<std::string> searchText{this};
    Published<std::string> searchedText{this};  // the same, once the player has stopped typing
    PlayersContests liveContests{this, ViewAllMatchupsOption::inProgress, newestUpdateFirst, limit};
    PlayersContests upcomingContests{this, ViewAllMatchupsOption::upcoming, earliestStartFirst, limit};
    PlayersContests pendingContests{this, ViewAllMatchupsOption::pending, freshInvitationsFirst, limit};
    PlayersContests completedContests{this, ViewAllMatchupsOption::completed, newestUpdateFirst, limit};

    std::array<PlayersContests*, 4> sections();
    std::vector<MatchupType> found(const PlayersContests& contests) const;  // by the search

    bool isLoading();  // as long as there is nothing at all
    bool areAllContestsEmpty();
    std::optional<std::string> problem();  // why none of them came
    void rest();                           // while nobody sees them
    void refresh();

 private:
    static constexpr int64_t limit = 20;

    std::array<PlayersContests*, 3> unfinished();
    void followEnds(PlayersContests& section);
    void followScores();
    Cancellables scores;
};

}  // namespace corvane
