#include "CorvaneSDK/Core/Components/Messages/TermsAndConditions.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

struct Terms : ObservableObject {
    Published<bool> updated{this, true};
};

struct TermsTest : PlayingScreenTest {
    TermsTest() {
        signIn(ann);
        advance(5);
        show(TermsAndConditionsPopup{.isTermsAndConditionsUpdated = terms->updated});
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    std::shared_ptr<Terms> terms = make<Terms>();
};

TEST_F(TermsTest, AreAcceptedWhenTheBackendHasRecordedIt) {
    tap("CONTINUE");
    advance(5);
    EXPECT_FALSE(ann.privateProfile.contains("tos_accept_timestamp"));

    world.backend.muteWebSockets();
    tap("Checkbox Button");
    tap("CONTINUE");
    EXPECT_FALSE(shows("CONTINUE"));
    EXPECT_TRUE(terms->updated());
    advance(1);
    EXPECT_FALSE(terms->updated());
    EXPECT_TRUE(ann.privateProfile.contains("tos_accept_timestamp"));
    EXPECT_TRUE(CorvaneUser::current().private_->tosAcceptTimestamp) << "the next flow asks again";
}

TEST_F(TermsTest, AreNotAcceptedForTheNextPlayer) {
    world.backend.disturb("UpdateTOSAcceptTimestamp", {.delay = 20});
    tap("Checkbox Button");
    tap("CONTINUE");
    advance(1);
    finished(auth()->signOut());
    signIn(world.backend.add({.username = "bob", .phoneNumber = "+15557654321"}));
    advance(30);
    EXPECT_TRUE(ann.privateProfile.contains("tos_accept_timestamp"));
    EXPECT_TRUE(terms->updated());
}

TEST_F(TermsTest, CanBeAcceptedAgainAfterAFailure) {
    tap("Checkbox Button");
    world.network->goOffline();
    tap("CONTINUE");
    advance(60);
    EXPECT_TRUE(terms->updated());
    EXPECT_TRUE(shows("Your answer couldn't be saved. Please try again.")) << outline();
    world.network->goOnline();
    advance(60);
    tap("CONTINUE");
    EXPECT_FALSE(shows("Your answer couldn't be saved."));
    advance(5);
    EXPECT_FALSE(terms->updated());
}

}  // namespace corvane
