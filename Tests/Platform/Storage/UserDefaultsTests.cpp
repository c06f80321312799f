#include "Platform/Storage/UserDefaults.hpp"

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct UserDefaultsTest : FreshProgram {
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
    EXPECT_EQ(seen, (std::vector<std::string>{"null", "\"ann@example.com\""}));

    startAgain();
    EXPECT_EQ(userDefaults().string("previousEmail"), "ann@example.com");
    EXPECT_TRUE(userDefaults().boolean("viewedWelcomeScreen"));
    EXPECT_TRUE(userDefaults().boolean("firstLaunch", true));
    EXPECT_FALSE(userDefaults().string("viewedWelcomeScreen")) << "another type reads as absent";
    EXPECT_EQ(readFile(file()).find("soon gone"), std::string::npos);
}

TEST_F(UserDefaultsTest, WithoutAPlaceInTheHomeFolderTheProgramStartsAllTheSame) {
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
    auto substitute = file();
    startAgain();
    EXPECT_FALSE(std::filesystem::exists(substitute));
}

TEST_F(UserDefaultsTest, AFileThatCannotBeReadIsKeptAside) {
    for (const auto& broken : {std::string("{\"firstLaunch\": fal"), std::string("[1]"), std::string(),
                               std::string(100000, '[')}) {
        startAgain();
        replaceFile(file(), broken);
        int reports = 0;
        setLogListener([&](const LogLine&) { reports++; });
        EXPECT_TRUE(userDefaults().value("firstLaunch").isNull());
        EXPECT_EQ(reports, 1);
        userDefaults().set("firstLaunch", false);
        startAgain();
        EXPECT_EQ(userDefaults().value("firstLaunch"), JSON(false));
        EXPECT_EQ(readFile(file().string() + ".unreadable"), broken);
    }
}

}  // namespace
