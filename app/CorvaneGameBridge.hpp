#pragma once

#include <cstdint>

#include "app/GameConfig.hpp"
#include "app/Shared.hpp"

namespace diamondel {

// Where engine and app meet: what the game's scripts report goes to the game statistics, and the app asks
// here what the engine knows.
class CorvaneGameBridge : public platform::Object, public Shared<CorvaneGameBridge> {
 public:
    std::int64_t currentRoom = -1;  // until the engine reports one

    bool isMobileMenuOpen() const;
    // Wakes a game that waits for a key.
    void pressSpaceIfRoom3Or4() const;
    std::int32_t getEngineVariable(std::int32_t index) const;
    GameConfig readGameConfig() const;

    void initializeOverlay();
    void sendKludge2001Event(std::int64_t code, std::int64_t index, std::int64_t arg1, std::int64_t arg2);
    void processRoomChange(std::int64_t room);

 private:
    void handleGameEvent(std::int64_t index, std::int64_t arg1, std::int64_t arg2);
};

}  // namespace diamondel
