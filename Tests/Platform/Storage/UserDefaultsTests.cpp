/*
 * Follows settings from a change in memory to the JSON file on disk and back into a restarted
 * program. A change is readable at once, while writing happens later on the main queue, so tests
 * settle or advance that queue before they look at the file. The failure cases cover folders that
 * cannot be written, a full disk, leftover drafts and broken files; in these the program must keep
 * running and report a failure once.
 */
#include "Platform/Storage/UserDefaults.hpp"

#include <unistd.h>

#include <thread>

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "StandIn/FullDisk.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct UserDefaultsTest : FreshProgram {
    // Asked anew on each call, because the support folder can differ after a restart.
    std::filesystem::path file() { return appFolders().support.path() / "settings.json"; }
};

TEST_F(UserDefaultsTest, AChangeIsSeenAtOnceAndOutlivesTheProgram) {
    std::vector<std::string> seen;
    auto following = userDefaults().publisher("previousEmail").sink([&](const JSON& email) {
        seen.push_back(email.toString());
    });
    userDefaults().set("previousEmail", "ann@example.com");
    userDefaults().set("viewedWelcomeScreen", true);
    userDefaults().set("soon gone", 1);
    userDefaults().remove("soon gone");
    EXPECT_EQ(userDefaults().string("previousEmail"), "ann@example.com");
    // A follower first gets the present value, null here, then changes of its own key; the other
    // keys set above do not appear.
    EXPECT_EQ(seen, (std::vector<std::string>{"null", "\"ann@example.com\""}));

    startAgain();
    EXPECT_EQ(userDefaults().string("previousEmail"), "ann@example.com");
    EXPECT_TRUE(userDefaults().boolean("viewedWelcomeScreen"));
    EXPECT_TRUE(userDefaults().boolean("firstLaunch", true));
    EXPECT_FALSE(userDefaults().string("viewedWelcomeScreen")) << "another type reads as absent";
    EXPECT_EQ(readFile(file()).find("soon gone"), std::string::npos);
}

TEST_F(UserDefaultsTest, WhoeverWaitsForItFindsTheChangeOnDisk) {
    bool isSaved = false;
    Task([&]() -> Async<> {
        userDefaults().set("openAttempts", 1);
        // Resumes after the write, so the file can be read without settling the queue first.
        co_await userDefaults().saved();
        isSaved = readFile(file()).find("openAttempts") != std::string::npos;
    });
    mainQueue().settle();
    EXPECT_TRUE(isSaved);
}

TEST_F(UserDefaultsTest, WithoutAPlaceInTheHomeFolderTheProgramStartsAllTheSame) {
    // A plain file stands where a folder is needed, so the data folder below it cannot be created.
    replaceFile(folder / "no folder", "");
    setenv("XDG_DATA_HOME", (folder / "no folder/data").c_str(), true);
    startAgain();
    int reports = 0;
    setLogListener([&](const LogLine&) { reports++; });
    userDefaults().set("firstLaunch", false);
    mainQueue().settle();
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(userDefaults().value("firstLaunch"), JSON(false));
    EXPECT_EQ(readFile(file()), "{\n  \"firstLaunch\" : false\n}");
    // Kept before the restart, since file() then names another place and the substitute is to be
    // gone.
    auto substitute = file();
    startAgain();
    EXPECT_FALSE(std::filesystem::exists(substitute));
}

// As after one start as root.
TEST_F(UserDefaultsTest, AFolderOfSomebodyElseDoesNotKeepTheProgramFromStarting) {
    const auto support = appFolders().support.path();
    // Ends the program's use of the folder before its permissions change.
    restartProcess();
    constexpr uid_t nobody = 65534;
    const uid_t me = geteuid();
    std::filesystem::permissions(folder, std::filesystem::perms(0755));
    std::filesystem::permissions(support, std::filesystem::perms(0500));
    // Root may write despite mode 0500, so the test gives up that right for a while; for an
    // ordinary user the mode alone is enough.
    if (me == 0) ASSERT_EQ(seteuid(nobody), 0);
    startAgain();
    setLogListener([](const LogLine&) {});
    userDefaults().set("firstLaunch", false);
    mainQueue().settle();
    EXPECT_EQ(readFile(file()), "{\n  \"firstLaunch\" : false\n}");
    EXPECT_NE(file().parent_path(), support);
    restartProcess();
    // The rights return after the restart, so what ran as the other user also ended as that user.
    if (me == 0) ASSERT_EQ(seteuid(me), 0);
    std::filesystem::permissions(support, std::filesystem::perms(0700));
}

TEST_F(UserDefaultsTest, WhatAFullDiskRefusedIsSavedWhenThereIsRoom) {
    userDefaults().set("score", 1);
    mainQueue().settle();
    int reports = 0;
    setLogListener([&](const LogLine&) { reports++; });
    {
        standin::FullDisk disk;
        userDefaults().set("score", 2);
        // Time enough for repeated attempts, which may neither add a report nor damage the older
        // file.
        mainQueue().advance(60);
        EXPECT_EQ(readFile(file()), "{\n  \"score\" : 1\n}");
    }
    EXPECT_EQ(reports, 1);
    // No new change is made: the value held in memory has to be written by a later attempt.
    mainQueue().advance(10);
    EXPECT_EQ(readFile(file()), "{\n  \"score\" : 2\n}");
}

TEST_F(UserDefaultsTest, AFirstCallFromAnotherThreadFailsAndLosesNothing) {
    userDefaults().set("score", 1);
    startAgain();
    // The failed call must leave nothing half made, or the main thread's first call afterwards
    // would not find the saved score.
    std::jthread([] { EXPECT_THROW(userDefaults(), std::logic_error); }).join();
    EXPECT_EQ(userDefaults().value("score"), JSON(1));
}

TEST_F(UserDefaultsTest, DraftsOfProgramsThatWereKilledAreCleared) {
    const std::string settings = file();
    const std::string draft = settings + ".draft-Xy12Zw";
    // Near misses that must survive: another ending, a draft suffix of the wrong length, and a
    // draft of a differently named file.
    const std::string others[] = {settings + ".backup", settings + ".draft-2", settings + "2.draft-Xy12Zw"};
    replaceFile(draft, "{}");
    for (const auto& other : others) replaceFile(other, "{}");
    userDefaults();
    EXPECT_FALSE(std::filesystem::exists(draft));
    for (const auto& other : others) EXPECT_TRUE(std::filesystem::exists(other)) << other;
}

TEST_F(UserDefaultsTest, EachFileThatCannotBeReadIsKeptAside) {
    // Cut off in the middle, valid JSON but no object, empty, and nested so deeply that a
    // recursive reader could exhaust its stack.
    const std::string contents[] = {"{\"firstLaunch\": fal", "[1]", "", std::string(100000, '[')};
    for (const auto& broken : contents) {
        startAgain();
        replaceFile(file(), broken);
        int reports = 0;
        setLogListener([&](const LogLine&) { reports++; });
        EXPECT_TRUE(userDefaults().value("firstLaunch").isNull());
        EXPECT_EQ(reports, 1);
        userDefaults().set("firstLaunch", false);
        // Shows that a new file was written in place of the broken one and can be read.
        startAgain();
        EXPECT_EQ(userDefaults().value("firstLaunch"), JSON(false));
    }
    const std::string name = file();
    // The first copy has no number and later ones count from 2, so contents[1] lies in
    // "settings.json 2.unreadable". No copy replaces an earlier one.
    EXPECT_EQ(readFile(name + ".unreadable"), contents[0]);
    for (int i = 1; i < 4; ++i)
        EXPECT_EQ(readFile(name + " " + std::to_string(i + 1) + ".unreadable"), contents[i]);
}

}  // namespace
