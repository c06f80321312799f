/*
 * Follows one game from its start to its end and passes on what happens in it. Statistics land in
 * the active game's ledger, from there in the book that the score submission works with, and the
 * whole game is saved as a record. When the player changes, tournaments and submission are built
 * anew, and the running game is split or joined again. Fetches run as tasks beside the game, so
 * code after an await looks again at what is being played.
 */
#include "app/GameStatsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "app/AlertPresenter.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/CorvaneFlowContainerView.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/FirestoreManager.hpp"
#include "app/GameAnalytics.hpp"
#include "app/PortraitWindowPresenter.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr std::int64_t titleRoom = 1, menuRoom = 2, fieldRoom = 4;
constexpr double afterLastStatistic = 2, afterComingBack = 5, betweenSyncs = 60;

}  // namespace

void GameStatsViewModel::init() {
    if (const auto& client = corvane().client) {
        client->userID.publisher()
            .removeDuplicates()
            .sink([this](const auto& userID) { playerChanged(userID); })
            .store(cancellables);
        client->user.publisher()
            .removeDuplicates()
            .sink([this] { Task(this, [this] { return showUser(); }); })
            .store(cancellables);
    }
    notificationCentre()
        .publisher(Notification::sceneDidActivate)
        .sink([this] {
            // Scores are sent five seconds after the return, in addition to the sync that repeats
            // every sixty.
            retryTimer = mainQueue().timer(afterComingBack, [this] {
                QelmLogger::shared()->log("App entered foreground, retrying score submissions");
                submission->syncScores();
            });
        })
        .store(cancellables);
    periodicSyncTimer = mainQueue().repeating(betweenSyncs, [this] { submission->syncScores(); });
}

void GameStatsViewModel::startGame(const BaseballGame& game) {
    // A game still running is closed without an end time, a stored record or an analytics event;
    // those belong to endGame.
    if (activeGame()) closeGame();
    activeGame = game;
    writeScores();
    Task(this, [this]() -> Async<> {
        co_await fetchTournaments(true);
        const auto location = container().resolveIfRegistered<LocationManager>();
        // Whether scores can be submitted depends on the tournaments, so this waits for the fetch.
        // The player is asked for their location only when it matters and hasn't been decided.
        if (!location || !canSubmitScores()) co_return;
        if (location->authorizationStatus() == LocationAuthorization::notDetermined)
            location->requestWhenInUseAuthorization();
    });
}

void GameStatsViewModel::endGame(std::optional<std::int64_t> myScore,
                                 std::optional<std::int64_t> theirScore) {
    // Makes a call without a game harmless, which roomChanged relies on each time rooms 1 and 2
    // are entered.
    if (!activeGame()) return;
    activeGame.modify([&](auto& game) {
        game->endedAt = Date::now();
        game->myScore = myScore;
        game->theirScore = theirScore;
        // One known score is enough, and 0 counts as known, because this asks whether the optional
        // holds a value.
        game->completedFullGame = myScore || theirScore;
    });
    // Logging and storing read activeGame, so both must come before closeGame empties it.
    logGameEnded(*activeGame());
    storeGame();
    closeGame();
}

void GameStatsViewModel::closeGame() {
    book->close(activeGame()->id);
    activeGame = leftGame = std::nullopt;
    submission->syncScores();
}

void GameStatsViewModel::writeScores() {
    // Without a signed-in player the scores are written under an empty id.
    book->write(*activeGame(), tournaments()->userID.value_or(""));
}

void GameStatsViewModel::statReceived(Stat stat) {
    if (!activeGame()) return;
    // Read afresh for every statistic, so each ledger entry carries the settings and half inning
    // at its moment.
    GameConfig config = CorvaneGameBridge::shared()->readGameConfig();
    QelmLogger::shared()->log("Current Half Inning: " + std::to_string(config.currentHalfInning));
    activeGame.modify([&](auto& game) { game->statLedger.push_back({stat, Date::now(), config}); });
    writeScores();
    logStatRecorded(stat);
    storeGame();
    // Tee ball statistics are recorded like the others, but return here before a submission is
    // scheduled.
    if (config.gameMode == GameMode::teeBall) {
        QelmLogger::shared()->log("Tee ball mode stats not supported");
        return showTBallNotice();
    }
    // Normally the scores go out two seconds after the statistic, and without delay when the
    // submission is urgent.
    scoreSubmissionTimer = mainQueue().timer(submission->isUrgent() ? 0 : afterLastStatistic,
                                             [this] { submission->syncScores(); });
}

void GameStatsViewModel::roomChanged(std::int64_t room) {
    if (room == titleRoom || room == menuRoom) endGame({}, {});
    // A config that is already there means the game has been in this room before, so the start is
    // recorded and logged once per game.
    if (room != fieldRoom || !activeGame() || activeGame()->config) return;
    activeGame.modify([](auto& game) { game->config = CorvaneGameBridge::shared()->readGameConfig(); });
    // Works on a copy, because another game may be running when the fetch returns. The ids are
    // compared before the notice is shown.
    Task(this, [this, game = *activeGame()]() -> Async<> {
        const auto joined = co_await fetchTournaments(false);
        const bool isStillPlayed = activeGame() && activeGame()->id == game.id;
        if (isStillPlayed && game.config->gameMode == GameMode::teeBall && !joined.empty()) showTBallNotice();
    });
    storeGame();
    logGameStarted(*activeGame());
}

void GameStatsViewModel::showSavedGameNotice() {
    if (!activeTournaments().empty())
        return BannerPresenter::shared()->show(
            {BannerState::error,
             "Saved/Loaded Games are not applied to tournaments. Start a new game to make it count!"});
    // With a fetch still under way the answer isn't known yet, so showNewTournaments waits for it
    // and comes back here if there are any.
    if (tournaments()->isFetching()) Task(this, [this] { return showNewTournaments(); });
}

Async<> GameStatsViewModel::showNewTournaments() {
    const auto joined = co_await fetchTournaments(true);
    // Being in room 4 without an active game is what marks a loaded game.
    const bool isSavedGame = !activeGame() && CorvaneGameBridge::shared()->currentRoom == fieldRoom;
    if (isSavedGame && !joined.empty()) showSavedGameNotice();
}

void GameStatsViewModel::showTBallNotice() {
    // The exchange sets the flag and returns its old value, so the alert comes up on the first
    // call and not on those after it.
    if (std::exchange(hasShownTballError, true)) return;
    AlertPresenter::shared()->alert =
        Alert{"T-Ball Mode",
              "T-Ball mode stats are not applied to tournaments. Switch to Regular mode to make it count!"};
}

void GameStatsViewModel::presentFlowContainer(const ::corvane::CorvaneFlow& flow) {
    if (!corvane().client) {
        return BannerPresenter::shared()->show(
            {BannerState::info, "There are no competitions on this device."});
    }
    PortraitWindowPresenter::shared()->present(
        CorvaneFlowContainerView{.client = corvane().client, .flow = flow},
        PortraitWindowPresenter::flowWindowTag, true);
}

// --- Who plays ---

void GameStatsViewModel::playerChanged(const std::optional<std::string>& userID) {
    const auto before = tournaments()->userID;
    // The old submission is ended before its replacement exists. The tournaments are renewed
    // first, since the new submission is built on them and writeScores takes the player's id from
    // them.
    submission->end();
    if (before) BannerPresenter::shared()->dismissAll();  // they were for them
    joinedTournaments = make<JoinedTournaments>(userID, book);
    submission = make<ScoreSubmission>(tournaments(), book);
    // Splits the game only when somebody was signed in. One begun without a player carries on for
    // whoever signs in.
    if (before && activeGame()) leaveGame();
    if (userID) comeBack(*userID);
    if (activeGame()) writeScores();
    if (!userID) return;
    // Going straight from one player to another isn't logged as a sign-in.
    if (!before) logUserSignedIn();
    Task(this, [this]() -> Async<> {
        co_await fetchTournaments(false);
        submission->syncScores();
    });
}

// Play goes on in a new game with the same mode, field and config but an empty ledger, so what
// follows isn't added to the player who left.
void GameStatsViewModel::leaveGame() {
    leftGame = activeGame();
    activeGame =
        BaseballGame{.gameMode = leftGame->gameMode, .field = leftGame->field, .config = leftGame->config};
    book->leave(leftGame->id, activeGame()->id);
}

void GameStatsViewModel::comeBack(const std::string& userID) {
    // The game left behind is given up here even if the book then refuses, so it can't be joined
    // to a later player's.
    const auto left = std::exchange(leftGame, std::nullopt);
    if (!book->comeBack(userID) || !left) return;
    // leaveGame sets both games and closeGame clears both, so there is an active one here. The
    // earlier entries go in front: a home run before leaving and a strikeout after it stay in that
    // order.
    activeGame.modify([&](auto& game) {
        game->id = left->id;
        game->createdAt = left->createdAt;
        game->statLedger.insert(game->statLedger.begin(), left->statLedger.begin(), left->statLedger.end());
    });
}

// A player appears with their tournaments.
Async<> GameStatsViewModel::showUser() {
    if (tournaments()->isFetching()) co_await fetchTournaments(true);
    corvaneUser = corvane().client->user();
}

bool GameStatsViewModel::canSubmitScores() const {
    return activeGame() && corvane().userID() && !activeTournaments().empty() && !isPaused();
}

// --- The record of the game ---

void GameStatsViewModel::storeGame() {
    // Needs an active game. The tournament ids are filled in anew at every save, so the record
    // names those active at that time.
    activeGame.modify([&](auto& game) {
        game->corvaneTournamentIDs.clear();
        for (const auto& tournament : activeTournaments())
            game->corvaneTournamentIDs.push_back(tournament.id);
    });
    // The task owns a copy, since endGame clears activeGame right after this while the save may
    // still be running. A failure is logged and recorded and doesn't disturb play.
    Task([game = *activeGame()]() -> Async<> {
        try {
            co_await FirestoreManager::shared()->saveGame(game);
        } catch (const std::exception& error) {
            std::string message = std::string("Failed to save/update game in Firestore: ") + error.what();
            QelmLogger::shared()->log(message, "Firestore");
            QelmLogger::shared()->recordError(message, "Firestore");
        }
    });
}

}  // namespace diamondel
