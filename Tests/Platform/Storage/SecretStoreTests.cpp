#include "Platform/Storage/SecretStore.hpp"

#include <cstdlib>

#include "Platform/Services/Log.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct SecretStoreTest : FreshProgram {
    SecretStoreTest() {
        setLogListener([this](const LogLine& line) { errors += line.level == LogLevel::error; });
    }
    int errors = 0;
};

TEST_F(SecretStoreTest, WithoutAServiceKeepsSecretsUntilTheProgramEnds) {
    SecretStore store("com.example.game");
    store.set("token", "abc");
    store.set("clientId", "7", [](const SecretStoreError&) { ADD_FAILURE(); });
    store.remove("token");
    mainQueue().settle();
    EXPECT_EQ(store.get("clientId"), "7");
    EXPECT_FALSE(store.has("token"));
    EXPECT_EQ(errors, 1);
    EXPECT_FALSE(SecretStore("com.example.game").has("clientId"));
}

// Runs itself again in a desktop session of its own, where a keyring is open.
TEST(SecretService, KeepsSecretsForTheNextStart) {
    if (!std::getenv("INSIDE_SESSION")) {
        if (std::system("which dbus-run-session gnome-keyring-daemon >/dev/null") != 0)
            GTEST_SKIP() << "needs dbus-run-session and gnome-keyring-daemon";
        auto program = std::filesystem::read_symlink("/proc/self/exe").string();
        std::string session =
            "export INSIDE_SESSION=1 HOME=$(mktemp -d); export XDG_RUNTIME_DIR=$HOME\n"
            "export ASAN_OPTIONS=detect_leaks=0\n"  // the bus keeps its last objects until the end
            "unset GTEST_TOTAL_SHARDS GTEST_SHARD_INDEX XDG_DATA_HOME XDG_CACHE_HOME\n"
            "dbus-run-session -- sh -c 'printf open | gnome-keyring-daemon --unlock --components=secrets "
            ">/dev/null"
            " && exec \"" +
            program +
            "\" --gtest_filter=SecretService.*'\n"
            "result=$?; rm -rf \"$HOME\"; exit $result";
        EXPECT_EQ(std::system(session.c_str()), 0);
        return;
    }

    restartProcess();
    {
        SecretStore store("com.example.game");
        store.set("token", "old");
        store.set("token", "new; 'quoted' ü");
        store.set("clientId", "7");
        store.remove("clientId");
        SecretStore("com.example.other").set("token", "of another program");
    }
    restartProcess();
    SecretStore store("com.example.game");
    EXPECT_EQ(store.get("token"), "new; 'quoted' ü");
    EXPECT_FALSE(store.has("clientId"));

    // What the service refuses is told and taken back.
    bool refused = false;
    store.set("\xff", "value", [&](const SecretStoreError&) { refused = true; });
    EXPECT_TRUE(mainQueue().runUntil([&] { return refused; }));
    EXPECT_FALSE(store.has("\xff"));
}

}  // namespace
