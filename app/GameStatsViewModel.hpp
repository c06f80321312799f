#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "CorvaneSDK/Core/Models/SDKUser.hpp"
#include "Platform/Async/Published.hpp"
#include "app/BaseballGame.hpp"
#include "app/JoinedTournaments.hpp"
#include "app/ScoreBook.hpp"
#include "app/ScoreSubmission.hpp"
#include "app/Shared.hpp"

namespace diamondel {

// Owns the game that is being played: stores it after every change, and writes its scores down for the tournaments.
//
// A game counts for one player: whoever is signed in, or signs in first while it goes on. When they sign out, what
// follows is another game, unless they are the next to come.
class GameStatsViewModel : public platform::ObservableObject, public Shared<GameStatsViewModel> {
 public:
    void init();

    platform::Published<std::optional<BaseballGame>> activeGame{this};  // none between games
    platform::Published<std::optional<corvane::SDKUser>> corvaneUser{this};
    platform::Published<bool> isPaused{this, false};  // the game's own menu is open

    // --- What the engine reports ---

    void startGame(const BaseballGame& game);
    // Without scores the game was left before its end.
    void endGame(std::optional<std::int64_t> myScore, std::optional<std::int64_t> theirScore);
    void statReceived(Stat stat);
    void roomChanged(std::int64_t room);
    void showSavedGameNotice();
    void showTBallNotice();  // once

    // Opens the competitions, unless they are open.
    void presentFlowContainer(const corvane::CorvaneFlow& flow);
    void presentFlowContainer() { presentFlowContainer(prizes); }
    corvane::CorvaneFlow prizes{corvane::CorvaneFlow::createGamesMatchup};  // where the trophy leads

    // --- The tournaments of whoever plays ---

    const std::shared_ptr<JoinedTournaments>& tournaments() const { return joinedTournaments(); }
    const JoinedTournaments::List& activeTournaments() const { return tournaments()->list(); }
    platform::Async<JoinedTournaments::List> fetchTournaments(bool force) {
        return tournaments()->fetch(force);
    }
    // One that was joined meanwhile stands beside the game at once. In a saved game they hear that it doesn't count.
    platform::Async<> showNewTournaments();
    // Whether what happens in the game counts right now.
    bool canSubmitScores() const;

 private:
    void storeGame();
    void closeGame();
    void writeScores();

    void playerChanged(const std::optional<std::string>& userID);
    void leaveGame();
    void comeBack(const std::string& userID);
    platform::Async<> showUser();

    const std::shared_ptr<ScoreBook> book = std::make_shared<ScoreBook>();
    platform::Published<std::shared_ptr<JoinedTournaments>> joinedTournaments{
        this, platform::make<JoinedTournaments>(std::nullopt, book)};
    std::shared_ptr<ScoreSubmission> submission = platform::make<ScoreSubmission>(joinedTournaments(), book);
    std::optional<BaseballGame> leftGame;  // of which the active one is the rest, while nobody is signed in
    platform::AnyCancellable scoreSubmissionTimer, retryTimer, periodicSyncTimer;
    bool hasShownTballError = false;
};

}  // namespace diamondel
