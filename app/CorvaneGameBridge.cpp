/*
 * Translates between the engine, which speaks in plain numbers, and the app's own types. The free
 * functions are the engine's way in and pass each call to the one shared bridge. Events are looked
 * up in the tables below and go on to the game statistics and the log; a number that a table lacks
 * yields no value. In the other direction, the bridge reads the engine's script variables,
 * collects them into a GameConfig and can queue a key press.
 */
#include "app/CorvaneGameBridge.hpp"

#include <map>

#include "Platform/Values/Coding.hpp"
#include "Src/Engine.hpp"
#include "Src/Host.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/QelmLogger.hpp"

using diamondel::CorvaneGameBridge;

void InitializeOverlay() {
    CorvaneGameBridge::shared()->initializeOverlay();
}

void SendKludge2001Event(std::int32_t code, std::int32_t index, std::int32_t arg1, std::int32_t arg2) {
    CorvaneGameBridge::shared()->sendKludge2001Event(code, index, arg1, arg2);
}

void ProcessRoomChange(std::int32_t room) {
    CorvaneGameBridge::shared()->processRoomChange(room);
}

namespace diamondel {

using namespace platform;

namespace {

// The first argument of sendKludge2001Event. Codes other than these two are ignored.
enum Code { statReceived = 9004, gameEvent = 9008 };
// Sent as the index of a gameEvent, counted from 0, so the order is part of the agreement with the
// engine: 9008 with index 1 means that a game has ended.
enum GameEvent { started, ended, savedGameLoaded, coachGameLoaded };

// The engine's numbers for what the app knows by name. Other numbers mean nothing to the app.
template <class Value>
std::optional<Value> lookUp(const std::map<std::int64_t, Value>& meanings, std::int64_t number) {
    // Uses find and not operator[], which can't be called on a const map and would need a value
    // for unknown numbers.
    auto found = meanings.find(number);
    return found == meanings.end() ? std::nullopt : std::optional(found->second);
}

// The numbers have gaps: 2, for example, isn't listed and leaves the game without a mode.
const std::map<std::int64_t, BaseballGame::GameMode> gameModes{
    {1, BaseballGame::GameMode::pickup},
    {3, BaseballGame::GameMode::spectator},
    {4, BaseballGame::GameMode::season},
};
// The engine numbers the fields differently from the enum, so a cast would pick the wrong one: 0
// is clayYards here, but millAlley in the enum.
const std::map<std::int64_t, BaseballGame::Field> fields{
    {0, BaseballGame::Field::clayYards},      {1, BaseballGame::Field::schoolCommons},
    {2, BaseballGame::Field::brickGardens},   {3, BaseballGame::Field::elderAcres},
    {4, BaseballGame::Field::nationalPark},   {5, BaseballGame::Field::worldSeriesField},
    {6, BaseballGame::Field::copperStadium},  {7, BaseballGame::Field::millAlley},
    {8, BaseballGame::Field::officialFields}, {9, BaseballGame::Field::duneFlats},
};
const std::map<std::int64_t, Stat> stats{{1, Stat::homeRuns}, {4, Stat::strikeouts}, {8, Stat::runs}};

template <class Enum>
std::string textOf(std::optional<Enum> value) {
    return value ? std::string(rawValue(*value)) : "";
}

}  // namespace

bool CorvaneGameBridge::isMobileMenuOpen() const {
    return IsMobileMenuOpen();
}

void CorvaneGameBridge::pressSpaceIfRoom3Or4() const {
    // In any other room the key isn't queued, nor before the first report, when currentRoom is
    // still -1.
    if (currentRoom == 3 || currentRoom == 4) PK_QueueKey(' ');
}

std::int32_t CorvaneGameBridge::getEngineVariable(std::int32_t index) const {
    const ScriptVariables& variables = QuobbVariables();
    // An index outside the array, such as -1, gives 0, which a caller can't tell from a variable
    // that holds 0. std::ssize is signed, so the comparison also works for negative numbers.
    return index >= 0 && index < std::ssize(variables) ? variables[std::size_t(index)] : 0;
}

// Reads the variables afresh on each call, so the result holds for this moment only. The indices
// must match the places where the engine's scripts keep these values.
GameConfig CorvaneGameBridge::readGameConfig() const {
    return GameConfig::from({
        .gameMode = getEngineVariable(365),
        .swingSpot = getEngineVariable(381),
        .pitchLocator = getEngineVariable(387),
        .difficulty = getEngineVariable(420),
        .halfInnings = getEngineVariable(399),
        .errors = getEngineVariable(377),
        .currentHalfInning = getEngineVariable(257),
    });
}

void CorvaneGameBridge::initializeOverlay() {
    CorvaneOverlayManagerSwift::shared()->initializeOverlay();
}

void CorvaneGameBridge::sendKludge2001Event(std::int64_t code, std::int64_t index, std::int64_t arg1,
                                            std::int64_t arg2) {
    if (code == gameEvent) handleGameEvent(index, arg1, arg2);
    if (code != statReceived) return;
    // Code 9004 with index 4 is a strikeout. Index 2 isn't in the table, so it is neither logged
    // nor counted.
    if (auto stat = lookUp(stats, index)) {
        QelmLogger::shared()->log("Stat Received " + std::string(rawValue(*stat)), "Stats");
        GameStatsViewModel::shared()->statReceived(*stat);
    }
}

void CorvaneGameBridge::handleGameEvent(std::int64_t index, std::int64_t arg1, std::int64_t arg2) {
    auto& statistics = *GameStatsViewModel::shared();
    auto& logger = *QelmLogger::shared();
    // An index without a case does nothing.
    switch (index) {
        case started: {
            // A mode or field the table doesn't know stays empty. The game is started all the
            // same, and the log has an empty text in that place.
            BaseballGame game{.gameMode = lookUp(gameModes, arg1), .field = lookUp(fields, arg2)};
            statistics.startGame(game);
            logger.log("Game Started " + game.id + ", " + textOf(game.gameMode) + ", " + textOf(game.field),
                       "Game");
            break;
        }
        case ended:
            statistics.endGame(arg1, arg2);
            logger.log("Game Ended", "Game");
            break;
        case savedGameLoaded:
        case coachGameLoaded:
            // Loading replaces whatever was being played, so that game is ended with empty values
            // instead of scores before the notice is shown.
            statistics.endGame({}, {});
            statistics.showSavedGameNotice();
            logger.log(index == savedGameLoaded ? "Save Load" : "Load Coach Game", "Game");
            break;
    }
}

void CorvaneGameBridge::processRoomChange(std::int64_t room) {
    QelmLogger::shared()->log("RoomChange " + std::to_string(room), "Room");
    // Set before the statistics are told, so that anything they ask of the bridge in response
    // already sees the new room.
    currentRoom = room;
    GameStatsViewModel::shared()->roomChanged(room);
}

}  // namespace diamondel
