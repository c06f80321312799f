/*
 * Starts the game, or ends at once with 0 when beginOnce gives false for the link. Links are
 * received only after that, before PlayGame takes over; exceptions end in a message and 1.
 */
#include <cstdio>
#include <exception>
#include <string>

#include "Platform/Storage/Bundle.hpp"
#include "Src/Engine.hpp"
#include "app/OpenedLinks.hpp"

constexpr auto usage =
    "Diamondel          starts the game\n"
    "Diamondel LINK     opens an invitation in it; the desktop gives such links along\n";

int main(int count, char** arguments) {
    const std::string link = count > 1 ? arguments[1] : "";
    // No link begins with "-", so this is "--help" or a mistake.
    if (link.starts_with("-")) {
        std::fputs(usage, link == "--help" ? stdout : stderr);
        return link == "--help" ? 0 : 2;
    }
    try {
        if (!diamondel::beginOnce(link)) return 0;
        diamondel::receiveLinks();
        PlayGame({.folder = platform::resourceFolder() / "Game"});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
