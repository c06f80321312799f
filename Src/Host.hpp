#pragma once

#include <cstdint>

// The app around the game defines these three; the engine calls them on its own thread and awaits no answer.
extern "C" {

// Once, when the game's window is up.
void InitializeOverlay();

// What a script tells the app: a game event (code 9008) or a statistic (code 9004).
void SendKludge2001Event(std::int32_t code, std::int32_t index, std::int32_t arg1, std::int32_t arg2);

// After a script has sent the player to another room.
void ProcessRoomChange(std::int32_t room);
}
