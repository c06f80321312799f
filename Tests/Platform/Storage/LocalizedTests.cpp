#include "Platform/Storage/Localized.hpp"

#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

TEST_F(FreshProgram, TheHostsWordingWins) {
    EXPECT_EQ(localized("%@ ago", {"5m"}), "5m ago");
    process().part<LocalizedTexts>().byEnglish = JSON::object({{"%@ ago", "vor %@"}});
    EXPECT_EQ(localized("%@ ago", {"5m"}), "vor 5m");
    EXPECT_EQ(localized("%@ and %@", {"%@", "b"}), "%@ and b");
}
