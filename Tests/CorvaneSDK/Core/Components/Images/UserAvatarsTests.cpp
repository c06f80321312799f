#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class UserAvatarsTest : public ScreenTest {};

TEST_F(UserAvatarsTest, NamesAreAbbreviated) {
    const std::pair<const char*, const char*> names[] = {
        {"red fox", "RF"}, {"BlueSky", "BS"}, {"owl", "O"},   {"a b c", "AB"},
        {"ab cD", "AC"},   {"élan", "É"},     {"x  y", "XY"}, {"", ""},
    };
    for (const auto& [name, letters] : names) EXPECT_EQ(initials(name), letters) << name;
}

TEST_F(UserAvatarsTest, TheLastInARowStandsForAllOthers) {
    CorvaneUser ann{.id = "1", .username = "Ann"}, bob{.id = "2", .username = "Bob"};
    show(CorvaneAvatarHorizontalStack{.avatarSize = 40, .participants = {{ann}, {bob}, {bob, 5}}});
    EXPECT_TRUE(shows("A"));
    EXPECT_TRUE(shows("+5"));
    EXPECT_NEAR(frame("B").center().x - frame("A").center().x, 30, 1);
}

TEST_F(UserAvatarsTest, ATapAsksForAnotherPicture) {
    struct Profile : ObservableObject {
        Published<bool> choosing{this, false};
    };
    auto profile = make<Profile>();
    show(CorvaneAvatarEditable{.showImagePicker = profile->choosing, .size = 100});
    tap("EDIT");
    EXPECT_TRUE(profile->choosing());
}

}  // namespace corvane
