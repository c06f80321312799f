/*
 * Plays the game in the resource folder from a prepared row of keys and compares what reached the
 * app, the script variables, the saved file and the screenshots with fixed values. The keys go
 * into the main queue before the game starts, because PlayGame returns only once the game has
 * quit, and the checks follow then.
 */
#include <gmock/gmock.h>

#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Tests/Src/EngineTest.hpp"

using namespace platform;
using testing::ElementsAre;

namespace {

constexpr std::int32_t enter = 13, escape = 27;

struct DemonstrationTest : EngineTest {
    // One key a second. The engine's own menu ends the evening.
    void playWith(std::vector<std::int32_t> keys) {
        // Ends the run, since PlayGame would otherwise wait for more keys. With three keys of its
        // own a test sends escape after 4 seconds and 'q' after 5.
        keys.insert(keys.end(), {escape, 'q'});
        for (std::size_t i = 0; i < keys.size(); ++i) press(keys[i], double(i + 1));
        PlayGame({.folder = resourceFolder() / "Game", .visible = false});
    }
};

TEST_F(DemonstrationTest, AGameReachesTheAppPitchByPitch) {
    playWith({enter, 't', 't', 'i', enter, 'h', 'k', 'r', 'h', 'e'});
    EXPECT_THAT(told(), ElementsAre("overlay", "room 1", "room 3", "tell 9008 0 1 0", "room 4",
                                    "tell 9004 1 0 0", "tell 9004 4 0 0", "tell 9004 8 0 0",
                                    "tell 9004 1 0 0", "tell 9008 1 3 0", "room 1"));
    EXPECT_EQ(QuobbVariables()[399], 12);
    EXPECT_EQ(QuobbVariables()[365], 0);
}

TEST_F(DemonstrationTest, TheSavedGameComesWithTheGameAndTheRecordStays) {
    playWith({enter, enter, 'h', 'h', 'e'});
    startAgain();
    // The list outlives the first run, so it is emptied to leave only the events of the second.
    told().clear();
    playWith({enter, enter, 'h', 'l', 'e'});
    EXPECT_THAT(told(), testing::IsSupersetOf({"tell 9008 2 0 0", "tell 9008 1 4 3"}));
    EXPECT_EQ(readFile(appFolders().documents.resolve("SaveData/qvgames.ini")),
              "[Saved game]\nRuns=4\nVisitors=3\nHalfInning=9\n[Records]\nHomeRuns=2\n");
}

TEST_F(DemonstrationTest, AScreenshotShowsTheWholeWindowAndIsShared) {
    playWith({enter, enter, 'p'});
    for (const char* name : {"Screenshot.png", "Outbox/Screenshot.png"}) {
        auto picture = Picture::load(appFolders().documents.resolve(name));
        ASSERT_TRUE(picture) << name;
        EXPECT_EQ(picture->size(), (Size{1040, 480}));
    }
}

}  // namespace
