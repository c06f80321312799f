#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Async/SharedTaskActor.hpp"
#include "app/ScoreBook.hpp"

namespace diamondel {

// The tournaments that one player has joined, from their sign-in to their sign-out.
class JoinedTournaments : public platform::ObservableObject {
 public:
    using List = std::vector<corvane::TournamentsMatchup>;

    JoinedTournaments(std::optional<std::string> userID, std::shared_ptr<ScoreBook> book);
    void init();

    const std::optional<std::string> userID;  // none while nobody is signed in
    platform::Published<List> list{this};     // as the backend has told last
    platform::Published<int> shown{this, 0};  // whose leaderboard stands beside the game

    // To the next leaderboard, or to the one before. They don't go round.
    void turnLeaderboards(int pages);

    // Not older than half a minute, unless the backend can't be reached; then the last ones known. Never throws.
    platform::Async<List> fetch(bool force);
    bool isFetching() const { return fetching.isRunning(); }
    // A score has changed it.
    void changed(const corvane::TournamentsMatchup& tournament);

 private:
    platform::Async<List> request();
    platform::Async<> askWhenJoined(std::string tournamentID);
    bool hasLeft() const;

    const std::shared_ptr<ScoreBook> book;
    platform::SharedTaskActor<List> fetching;
    std::optional<double> lastFetch;  // when the last one that succeeded began, on the main queue's clock
    int changes = 0;
};

}  // namespace diamondel
