/*
 * Keeps a record in user defaults under a key and checks that it outlives a restart of the
 * program. Stored text that can't be decoded into the record counts as absent, so reading gives
 * the default.
 */
#include "CorvaneSDK/Core/Models/Values/CodableAppStorage.hpp"

#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

struct Town {
    std::string name;
    double latitude;

    bool operator==(const Town&) const = default;
};

class CodableAppStorageTest : public FreshProgram {};

TEST_F(CodableAppStorageTest, KeepsARecordUntilTheNextStart) {
    CodableAppStorage<Town> last{"lastLocation"};
    EXPECT_EQ(last(), std::nullopt);
    last = Town{"Reno", 39.5};
    startAgain();
    EXPECT_EQ(last(), (Town{"Reno", 39.5}));
    last = std::nullopt;
    EXPECT_EQ(last(), std::nullopt);
}

TEST_F(CodableAppStorageTest, FallsBackWhenTheTextMeansSomethingElse) {
    CodableAppStorage<Town> last{"lastLocation", Town{"Ely", 39}};
    // In turn: empty, cut off, an array, no latitude, and a latitude that is text.
    for (const char* text : {"", "{", "[1]", R"({"name":"Reno"})", R"({"name":"Reno","latitude":"north"})"}) {
        userDefaults().set("lastLocation", text);
        EXPECT_EQ(last(), last.defaultValue) << text;
    }
}

}  // namespace corvane
