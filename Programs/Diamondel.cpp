#include <cstdio>
#include <exception>

#include "Platform/Storage/Bundle.hpp"
#include "Src/Engine.hpp"
#include "app/OpenedLinks.hpp"

// The desktop gives a link along that is to be opened.
int main(int count, char** arguments) {
    try {
        if (!diamondel::beginOnce(count > 1 ? arguments[1] : "")) return 0;
        PlayGame({.folder = platform::resourceFolder() / "Game"});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
