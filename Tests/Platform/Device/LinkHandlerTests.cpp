/*
 * Registers the game for its links while a menu entry of the same name exists, and checks that the
 * entry keeps its content and the link scheme is still registered.
 */
#include "Platform/Device/LinkHandler.hpp"

#include "Platform/Storage/Files.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct LinkHandlerTest : FreshProgram {};

// In a process of its own: the desktop's library looks for the home folder once.
TEST_F(LinkHandlerTest, ThePlayersOwnMenuEntryStays) {
    // This style starts the test program anew for the child instead of just forking, so no folder
    // looked up earlier is remembered there.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto startGame = [&] {
        setenv("XDG_CONFIG_HOME", (folder / "config").c_str(), true);
        const auto entries = folder / "data/applications";
        std::filesystem::create_directories(entries);
        replaceFile(entries / "game.desktop", "mine");
        registerLinkHandler("game", "A game");
        const bool isRegistered =
            readFile(folder / "config/mimeapps.list").find("x-scheme-handler/game=") != std::string::npos;
        // The child can report only through its exit code, and 0 needs both conditions.
        std::_Exit(isRegistered && readFile(entries / "game.desktop") == "mine" ? 0 : 1);
    };
    EXPECT_EXIT(startGame(), testing::ExitedWithCode(0), "");
}

}  // namespace
