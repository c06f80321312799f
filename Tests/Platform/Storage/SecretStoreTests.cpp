/*
 * Runs the secret store against three kinds of service: none, one that accepts connections but
 * stays silent, and a real keyring. Values set are readable from memory at once, while isRead
 * turns true later through the main queue, so the tests drive that queue before judging what was
 * stored. A restart of the process separates what was merely remembered from what was kept.
 */
#include "Platform/Storage/SecretStore.hpp"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include "Platform/Services/Log.hpp"
#include "Tests/Platform/FreshProgram.hpp"
#include "Tests/Support/Keyring.hpp"

using namespace platform;

namespace {

bool isRead(const SecretStore& store) {
    return mainQueue().runUntil([&] { return store.isRead.value(); });
}

struct SecretStoreTest : FreshProgram {
    SecretStoreTest() {
        restartProcess();  // the service answers in its own time
        setLogListener([this](const LogLine& line) { errors += line.level == LogLevel::error; });
    }
    int errors = 0;
};

TEST_F(SecretStoreTest, WithoutAServiceKeepsSecretsUntilTheProgramEnds) {
    SecretStore store("com.example.game");
    store.set("token", "abc");
    // A missing service is no refusal of this value, so the handler must not run; the single error
    // is logged instead.
    store.set("clientId", "7", [](const SecretStoreError&) { ADD_FAILURE(); });
    EXPECT_TRUE(isRead(store));
    store.remove("token");
    EXPECT_EQ(store.get("clientId"), "7");
    EXPECT_FALSE(store.has("token"));
    EXPECT_EQ(errors, 1);
    SecretStore next("com.example.game");
    EXPECT_TRUE(isRead(next));
    EXPECT_FALSE(next.has("clientId"));
}

TEST_F(SecretStoreTest, AServiceThatNeverAnswersHoldsUpNeitherStartNorEnd) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::string path = folder / "silent";
    // One byte is left over, so the zeroed address keeps its terminator.
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    int silent = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    // Listening without accepting lets a client connect and then wait for an answer that never
    // comes.
    ASSERT_EQ(listen(silent, 5), 0);
    setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path).c_str(), true);

    {
        SecretStore store("com.example.game");
        store.set("token", "abc");
        // The condition is never met, so the queue simply runs until the time is up.
        mainQueue().runUntil([] { return false; }, 0.1);
        EXPECT_EQ(store.get("token"), "abc");
        EXPECT_FALSE(store.isRead.value());
    }
    // The store is already gone here, so a restart that waited for its pending work would hang.
    restartProcess();
    close(silent);
}

void keepsSecretsForTheNextStart() {
    restartProcess();
    {
        SecretStore store("com.example.game");
        store.set("token", "old");
        store.set("token", "new; 'quoted' ü");
        EXPECT_TRUE(isRead(store));
        store.set("clientId", "7");
        store.remove("clientId");
        SecretStore other("com.example.other");
        EXPECT_TRUE(isRead(other));
        other.set("token", "of another program");
    }
    restartProcess();
    SecretStore store("com.example.game");
    EXPECT_TRUE(isRead(store));
    EXPECT_EQ(store.get("token"), "new; 'quoted' ü");
    EXPECT_FALSE(store.has("clientId"));

    // What the service refuses is told and taken back, however often it is tried.
    int refused = 0;
    // The byte 0xFF never occurs in UTF-8. Both attempts must reach their own handler, which is
    // why the count has to become 2.
    for (auto value : {"one", "two"}) store.set("\xff", value, [&](const SecretStoreError&) { refused++; });
    EXPECT_TRUE(mainQueue().runUntil([&] { return refused == 2; }));
    EXPECT_FALSE(store.has("\xff"));
}

TEST(SecretService, KeepsSecretsForTheNextStart) {
    withKeyring(keepsSecretsForTheNextStart);
}

void whatIsSetBeforeTheKeyringAnswersIsNewer() {
    // The first round leaves a value in the keyring. In the second, "new" is set before that old
    // value arrives, and the late answer must not overwrite it.
    for (const char* token : {"of the program before", "new"}) {
        restartProcess();
        SecretStore store("com.example.game");
        store.set("token", token);
        EXPECT_TRUE(isRead(store));
        EXPECT_EQ(store.get("token"), token);
    }
}

TEST(SecretService, WhatIsSetBeforeItAnswersIsNewer) {
    withKeyring(whatIsSetBeforeTheKeyringAnswersIsNewer);
}

}  // namespace
