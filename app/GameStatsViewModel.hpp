#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "CorvaneSDK/Core/Models/SDKUser.hpp"
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Async/SharedTaskActor.hpp"
#include "app/BaseballGame.hpp"
#include "app/ScoreBook.hpp"
#include "app/Shared.hpp"

namespace diamondel {

// Owns the game that is being played: stores it after every change, and sees to it that each tournament which its
// player has joined learns the best that they have reached.
//
// A game counts for one player: whoever is signed in, or signs in first while it goes on. When they sign out, what
// follows is another game.
class GameStatsViewModel : public platform::ObservableObject, public Shared<GameStatsViewModel> {
 public:
    using Tournaments = std::vector<corvane::TournamentsMatchup>;

    void init();

    platform::Published<std::optional<BaseballGame>> activeGame{this};  // none between games
    platform::Published<Tournaments> activeTournaments{this};           // those that the player has joined
    platform::Published<std::optional<corvane::SDKUser>> corvaneUser{this};
    platform::Published<bool> isPaused{this, false};    // the game's own menu is open
    platform::Published<int> shownTournament{this, 0};  // whose leaderboard stands beside the game

    // --- What the engine reports ---

    void startGame(const BaseballGame& game);
    // Without scores the game was left before its end.
    void endGame(std::optional<std::int64_t> myScore, std::optional<std::int64_t> theirScore);
    void statReceived(Stat stat);
    void roomChanged(std::int64_t room);
    void showSavedGameNotice();
    void showTBallNotice();  // once

    // Opens the competitions, unless they are open.
    void presentFlowContainer(const corvane::CorvaneFlow& flow = {corvane::CorvaneFlow::createGamesMatchup});

    // --- Tournaments ---

    // To the next leaderboard, or to the one before. They don't go round.
    void turnLeaderboards(int pages);
    // Whether what happens in the game counts right now.
    bool canSubmitScores() const;
    // Not older than half a minute, unless the backend can't be reached; then the last ones known. Never throws.
    platform::Async<Tournaments> fetchTournaments(bool force);
    // Tells the tournaments what they don't know yet. What fails now goes out with the next call, and one is made every
    // minute while there is something to tell.
    void syncScores();

 private:
    // What belongs to one sign-in, and goes with it.
    struct Session {
        std::optional<std::string> userID = {};
        platform::SharedTaskActor<Tournaments> fetch = {};
        // When the last one that succeeded began, on the main queue's clock.
        std::optional<double> lastFetch = {};
        int acceptedScores = 0;
        platform::Task<> syncing = {};
        bool syncWanted = false;
        std::string failureNotice = {};  // on the screen until the scores have arrived
        std::string lastShownAPIError = {};
    };

    void storeGame();
    void closeGame();

    void playerChanged(const std::optional<std::string>& userID);
    platform::Async<> showUser();
    platform::Async<Tournaments> requestTournaments();

    void showLeaderboard(const std::string& tournamentID);
    platform::Async<> submitScores();
    platform::Async<bool> submitScoreToTournament(corvane::TournamentsMatchup tournament, Scorecard card);
    void submissionFailed(const std::string& message, std::exception_ptr failure);

    ScoreBook book;
    std::shared_ptr<Session> session = std::make_shared<Session>();
    platform::AnyCancellable scoreSubmissionTimer, periodicSyncTimer;
    bool hasShownTballError = false;
};

}  // namespace diamondel
