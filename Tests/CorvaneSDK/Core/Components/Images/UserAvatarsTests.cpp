/*
 * Checks how players are named and pictured: their initials, a row of overlapping avatars, the
 * signed-in player's own name, and the button for a new picture. The fixture registers a mock user
 * service and the players' perspective before a view is shown. One test then sends new users
 * through that service and expects views already on the screen to follow.
 */
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Services/MockUserService.hpp"
#include "CorvaneSDK/Core/Services/PlayersPerspective.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class UserAvatarsTest : public ScreenTest {
 protected:
    UserAvatarsTest() {
        // With application scope, the service a test resolves is the same one that the views
        // listen to.
        container().add<UserService, MockUserService>(Scope::application);
        container().add<Perspective, PlayersPerspective>(Scope::application);
    }
};

TEST_F(UserAvatarsTest, NamesAreAbbreviated) {
    // Two words give their first letters, and further words are ignored. A single word gives a
    // second letter only if it has another capital, as in "BlueSky"; in "ab cD" the words count
    // and the inner capital does not. Double spaces add no empty word, and letters beyond ASCII
    // are capitalised too.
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
    // Avatars 40 points wide stand 30 apart, so neighbours overlap by 10.
    EXPECT_NEAR(frame("B").center().x - frame("A").center().x, 30, 1);
}

TEST_F(UserAvatarsTest, PlayersSeeThemselvesAsTheyAreNow) {
    auto service = container().resolve<UserService>();
    CorvaneUser ann{.id = "1", .username = "Ann"};
    show(vstack({CorvaneInteractiveUsername{.user = ann, .font = CorvaneFont::h4},
                 CorvaneUserAvatar{.user = ann}.frame(40, 40)}));
    EXPECT_TRUE(shows("Ann"));
    // The id matches the user being shown, so the name turns into "You" and the avatar follows the
    // new name, although both views were given "Ann".
    service->currentUser.send({.id = "1", .username = "Zoe"});
    mainQueue().settle();
    EXPECT_TRUE(shows("You"));
    EXPECT_TRUE(shows("Z"));
    // Someone else is signed in now, so the views return to the name they were given and not to
    // "Zoe".
    service->currentUser.send({.id = "2", .username = "Bob"});
    mainQueue().settle();
    EXPECT_TRUE(shows("Ann")) << outline();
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
