/*
 * Checks that a fetched value can be read only after its activation, and that a later change at
 * the source alone alters nothing.
 */
#include "app/RemoteConfiguration.hpp"

#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace diamondel {

using namespace platform;

namespace {

struct RemoteConfigurationTest : FreshProgram {};

TEST_F(RemoteConfigurationTest, ANewValueHoldsOnceItIsActivated) {
    RemoteConfiguration configuration;
    // Nothing is stored under remoteConfiguration yet, and a fetch reports that by throwing.
    EXPECT_ANY_THROW(finished(configuration.fetch()));

    userDefaults().set("remoteConfiguration", JSON::object({{"minimum_version", "1.2"}}));
    int updates = 0;
    const auto following = configuration.updates().sink([&] { updates++; });
    finished(configuration.fetch());
    EXPECT_EQ(configuration.string("minimum_version"), "") << "not yet activated";
    finished(configuration.activate());
    EXPECT_EQ(configuration.string("minimum_version"), "1.2");
    userDefaults().set("remoteConfiguration", JSON::object({{"minimum_version", "2"}}));
    // One update for the fetch and the activation together, and none for the change that nobody
    // has fetched.
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(configuration.string("minimum_version"), "1.2");
}

}  // namespace

}  // namespace diamondel
