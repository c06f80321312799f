#include "Platform/Storage/Localized.hpp"

#include "Tests/Support/ScreenTest.hpp"

using namespace platform;

TEST_F(ScreenTest, TheHostsWordingWins) {
    EXPECT_EQ(localized("%@ ago", {"5m"}), "5m ago");
    process().part<LocalizedTexts>().byEnglish =
        JSON::object({{"%@ ago", "vor %@"}, {"Close", "Zu"}, {"ann", "an"}});
    EXPECT_EQ(localized("%@ ago", {"5m"}), "vor 5m");
    EXPECT_EQ(localized("%@ and %@", {"%@", "b"}), "%@ and b");
    EXPECT_EQ(localized("%lld of %@", {"2", "three"}), "2 of three");

    const std::string player = "ann";
    show(vstack({text("Close"), button("Close", [] {}), text(player)}));
    EXPECT_TRUE(shows("Zu")) << outline();
    EXPECT_FALSE(shows("Close")) << outline();
    EXPECT_TRUE(shows(player)) << "names stay as they are" << outline();
}
