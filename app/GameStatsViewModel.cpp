#include "app/GameStatsViewModel.hpp"

#include "Platform/Async/Async.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/FirestoreManager.hpp"
#include "app/GameAnalytics.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace platform;

namespace {
constexpr std::int64_t titleRoom = 1, menuRoom = 2, fieldRoom = 4;
}

void GameStatsViewModel::startGame(const BaseballGame& game) {
    activeGame = game;
}

void GameStatsViewModel::endGame(std::optional<std::int64_t> myScore,
                                 std::optional<std::int64_t> theirScore) {
    if (!activeGame()) return;
    BaseballGame game = *activeGame();
    game.endedAt = Date::now();
    game.myScore = myScore;
    game.theirScore = theirScore;
    game.completedFullGame = myScore || theirScore;
    logGameEnded(game);
    store(game);
    activeGame = std::nullopt;
}

void GameStatsViewModel::statReceived(Stat stat) {
    if (!activeGame()) return;
    GameConfig config = CorvaneGameBridge::shared()->readGameConfig();
    QelmLogger::shared()->log("Current Half Inning: " + std::to_string(config.currentHalfInning));
    activeGame.modify([&](auto& game) { game->statLedger.push_back({stat, Date::now(), config}); });
    logStatRecorded(stat);
    store(*activeGame());
}

void GameStatsViewModel::roomChanged(std::int64_t room) {
    if (room == titleRoom || room == menuRoom) endGame({}, {});
    if (room != fieldRoom || !activeGame() || activeGame()->config) return;
    activeGame.modify([](auto& game) { game->config = CorvaneGameBridge::shared()->readGameConfig(); });
    store(*activeGame());
    logGameStarted(*activeGame());
}

void GameStatsViewModel::store(const BaseballGame& game) {
    Task([game]() -> Async<> {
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
