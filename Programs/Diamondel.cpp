#include <cstdio>
#include <exception>

#include "Platform/Storage/Bundle.hpp"
#include "Src/Engine.hpp"

int main() {
    try {
        PlayGame({.folder = platform::resourceFolder() / "Game"});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
