#include <cstdio>
#include <exception>

#include "Platform/Storage/Bundle.hpp"
#include "Src/Engine.hpp"
#include "Src/Host.hpp"

// The bare game: nobody around it listens yet.
void InitializeOverlay() {}
void SendKludge2001Event(std::int32_t, std::int32_t, std::int32_t, std::int32_t) {}
void ProcessRoomChange(std::int32_t) {}

int main() {
    try {
        PlayGame({.folder = platform::resourceFolder() / "Game"});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
