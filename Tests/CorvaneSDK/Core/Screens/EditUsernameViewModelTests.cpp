/*
 * Types names into the username form as a signed-in player, and checks the message shown and the
 * name the backend then holds. The fixture adds both players and makes the model before it signs
 * ann in, since members are initialised ahead of the constructor body.
 */
#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameViewModel.hpp"

#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

struct EditUsernameTest : PlayingTest {
    EditUsernameTest() {
        container().resolve<UserService>();
        signIn(ann);
        mainQueue().advance(5);
    }
    // Runs one round and returns its error, or "" if there is none. Loading must begin within the
    // call to submit() and be over after 5.
    std::string submit(const std::string& name) {
        model->username = name;
        model->submit();
        EXPECT_TRUE(model->isLoading());
        mainQueue().advance(5);
        EXPECT_FALSE(model->isLoading());
        return model->errorMessage().value_or("");
    }
    standin::Player& ann = world.backend.add({.username = "annie", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bobby", .phoneNumber = "+15557654321"});
    std::shared_ptr<EditUsernameViewModel> model = make<EditUsernameViewModel>();
};

TEST_F(EditUsernameTest, OnlyAFreeNameOfTheRightLengthIsTaken) {
    const std::string length = "Username must be less than 15 characters, and longer than 3 characters.";
    // Three characters are too few and fifteen too many; "bobby" has a good length but belongs to
    // bob.
    const std::pair<const char*, std::string> refusals[] = {
        {"", "Username cannot be empty."},
        {"bob", length},
        {"fifteen letters", length},
        {"bobby", "This username is already taken, please enter a different one."},
    };
    for (const auto& [name, reason] : refusals) EXPECT_EQ(submit(name), reason) << name;
    EXPECT_FALSE(model->success());
    EXPECT_EQ(ann.username, "annie");

    // Length isn't counted in bytes: the emoji take 36 of them in UTF-8, yet a reader sees four
    // signs. The other name has exactly 14 letters.
    for (const char* name : {"👨‍👩‍👧‍👦⚾🏆🎯", "fourteenletter"}) {
        EXPECT_EQ(submit(name), "");
        EXPECT_EQ(ann.username, name);
    }
    EXPECT_TRUE(model->success());
}

TEST_F(EditUsernameTest, TheNameIsTheirsAlsoBeforeTheBackendHasToldOfThem) {
    // A delay of 60 outlasts the 1 and 5 that pass here, so the name is changed while the player's
    // details are still on their way.
    world.backend.disturb("PreloadGetUser", {.delay = 60, .times = 2});
    signIn(bob);
    mainQueue().advance(1);
    EXPECT_EQ(submit("robert"), "");
    EXPECT_EQ(bob.username, "robert");
}

}  // namespace corvane
