#include "CorvaneSDK/Core/Services/UserService.hpp"

#include <gmock/gmock.h>

#include <set>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::AllOf;
using testing::Each;
using testing::Ge;
using testing::SizeIs;

namespace corvane {

namespace {

struct Maps : MapService {
    Async<std::vector<Placemark>> reverseGeocode(Location) override {
        // Every place lies in the same state, NJ, which differs from the TX in ann's record and so
        // shows where a state came from.
        co_return std::vector{Placemark{PostalAddress{"", "", state, ""}}};
    }
    Async<std::vector<AddressSuggestion>> complete(std::string) override { throw Abandoned(); }
    Async<std::vector<Placemark>> search(AddressSuggestion) override { throw Abandoned(); }
    std::string state = "NJ";
};

struct UserServiceTest : PlayingTest {
    UserServiceTest() {
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
        container().add<MapService>(Scope::application, [this] { return maps; });
    }

    // Resolved anew on each call, so that a test gets the current service after a restart. The
    // reference outlives the pointer it came from because the container keeps the service.
    UserService& user() { return *container().resolve<UserService>(); }
    void signInAndLoad(const standin::Player& player) {
        user();
        signIn(player);
        mainQueue().advance(5);
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_EQ(user().currentUser.value().id, player.id);
    }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .privateProfile = {{"state", "TX"}}});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<Maps> maps = std::make_shared<Maps>();
    std::string log;
};

TEST_F(UserServiceTest, FollowsThePlayerAndForgetsThem) {
    signInAndLoad(ann);
    EXPECT_EQ(user().userBalance(), 20_decimal);
    // No location is known here, so the state comes from her private profile.
    EXPECT_EQ(user().lastKnownState.value(), LastKnownState(USState::texas));

    ann.balance = 35;
    ann.notifications = {{{"id", "n1"}, {"type", "FRIEND_REQUEST"}}};
    // Changing the record alone tells the service nothing; publishing sends it to those who follow
    // it live.
    world.backend.publish();
    mainQueue().advance(1);
    EXPECT_EQ(user().userBalance(), 35_decimal);
    ASSERT_EQ(user().notifications.value().size(), 1u);
    // The notification has no title of its own, so it is made from its type.
    EXPECT_EQ(user().notifications.value()[0].title, "Friend Request");

    // Only watched, not held: a shared pointer here would keep the API alive and make the check
    // after the sign-out fail.
    std::weak_ptr<GraphQLAPI> api = container().resolve<GraphQLAPI>();
    finished(auth()->signOut());
    mainQueue().settle();
    EXPECT_EQ(user().currentUser.value().id, "");
    EXPECT_EQ(user().userBalance(), std::nullopt);
    EXPECT_EQ(user().lastKnownState.value(), LastKnownState());
    EXPECT_TRUE(user().notifications.value().empty());
    EXPECT_TRUE(api.expired());

    signInAndLoad(bob);
    EXPECT_EQ(user().userBalance(), 0_decimal);
    ann.balance = 50;
    // News about ann must not reach the service once bob is the one who plays.
    world.backend.publish();
    mainQueue().advance(1);
    EXPECT_EQ(user().currentUser.value().id, bob.id);
}

TEST_F(UserServiceTest, NobodyIsTakenForWhomTheHostExpected) {
    user().prefill({.id = "", .username = "annie"});
    // Holds back bob's record, so that there is a time in which only the prefilled name is known.
    // It must not be shown for him.
    world.backend.disturb("PreloadGetUser", {.delay = 10, .times = 2});
    signIn(bob);
    mainQueue().advance(1);
    EXPECT_EQ(user().currentUser.value().username, "");
    mainQueue().advance(10);
    EXPECT_EQ(user().currentUser.value().username, "bob");
}

TEST_F(UserServiceTest, WhatWasAskedBeforeAPaymentCountsNoMore) {
    signInAndLoad(ann);
    // Two ways in which a question can be on its way when a payment changes the balance.
    const std::map<std::string, std::function<void()>> questions{
        {"by a screen", [this] { user().refresh(); }},
        {"by a live update", [this] { ann.balance += 1, world.backend.publish(); }},
    };
    for (const auto& [who, ask] : questions) {
        // Delays the answer to the first question only, so that the refresh after the payment
        // overtakes it.
        world.backend.disturb("PreloadGetUser", {.delay = 10});
        ask();
        mainQueue().advance(1);
        ann.balance += 50;
        user().refresh();
        // Looks once after the newer answer and once after the late one, which must be ignored.
        // The map sorts by name, so the live update goes first: 20 + 1 + 50 = 71, then 71 + 50 =
        // 121 for the screen.
        for (double seconds : {1, 10}) {
            mainQueue().advance(seconds);
            EXPECT_EQ(user().userBalance(), ann.balance) << who << ", after " << seconds;
        }
    }
}

TEST_F(UserServiceTest, AProfileThatIsStoredLateShowsNoOldBalance) {
    signInAndLoad(ann);
    // The answer to the profile's change comes after ten seconds, while the balance rises to 50
    // and is refreshed after one.
    world.backend.disturb("UpdateUserProfile", {.delay = 10});
    const Task<> storing([this]() -> Async<> { co_await user().updateUser({.username = "annie"}); });
    mainQueue().advance(1);
    ann.balance = 50;
    user().refresh();
    mainQueue().advance(1);
    // Collects every balance that is published from here on. A single old one, even for a moment,
    // would make the set larger than {50}.
    std::set<Decimal> shown;
    const auto looking = user().currentUser.publisher().sink(
        [&](const CorvaneUser& known) { shown.insert(known.private_->balance); });
    mainQueue().advance(20);
    EXPECT_EQ(shown, std::set<Decimal>{50});
    EXPECT_EQ(user().currentUser.value().username, "annie");
}

TEST_F(UserServiceTest, ArrivesByItselfWhenTheBackendIsBack) {
    user();
    // Three answers in a row fail, as from a server that is down for a while.
    world.backend.disturb("PreloadGetUser", {.status = 503, .body = "<html>", .times = 3});
    signIn(ann);
    mainQueue().advance(1);
    EXPECT_TRUE(user().currentUserError.value());
    finished(user().loadUser(ann.id));
    // A backend that is out of order doesn't end the session; only a refusal does, as the next
    // test shows.
    EXPECT_TRUE(auth()->isSignedIn.value());

    restart();
    user();
    world.network->goOffline();
    // Without a network the restarted service has no record to show, but the player stays signed
    // in. Once the network is back the record arrives without being asked for here.
    mainQueue().advance(30);
    EXPECT_EQ(user().currentUser.value().id, "");
    EXPECT_TRUE(auth()->isSignedIn.value());
    world.network->goOnline();
    mainQueue().advance(30);
    EXPECT_EQ(user().currentUser.value().id, ann.id);
}

TEST_F(UserServiceTest, LoadingEndsASessionThatTheBackendRefuses) {
    const struct {
        const char* description;
        std::function<void()> happens;
        std::string error;
    } cases[] = {
        {"no such user",
         [&] {
             world.backend.on({"PreloadGetUser"},
                              [](auto&) { return JSON::object({{"users_by_pk", nullptr}}); });
         },
         "Failed to retrieve user data, please try again later."},
        {"the record of somebody else",
         [&] {
             // The question was about ann, and an answer with another id counts as no answer.
             world.backend.on({"PreloadGetUser"}, [&](auto&) {
                 return JSON::object({{"users_by_pk", JSON::object({{"id", bob.id}, {"username", "bob"}})}});
             });
         },
         "Failed to retrieve user data, please try again later."},
        {"tokens refused, and new ones too",
         [&] {
             // The return type has to be written out: the body only throws, so it would otherwise
             // be deduced as void.
             world.backend.on({"PreloadGetUser"}, [](auto&) -> JSON {
                 throw standin::Refusal("Could not verify JWT: JWSInvalidSignature", "invalid-jwt");
             });
         },
         "Could not verify JWT: JWSInvalidSignature"},
    };
    std::string shown;
    auto errors = user().currentUserError.publisher().sink([&](const auto& error) {
        // A cleared error is skipped, so the last message can still be compared after the session
        // has ended.
        if (error) shown = error->errorDescription();
    });
    for (const auto& [description, happens, error] : cases) {
        SCOPED_TRACE(description);
        signIn(ann);
        // Comes after the sign-in, so that there is a session for loadUser() to end.
        happens();
        finished(user().loadUser(ann.id));
        EXPECT_FALSE(auth()->isSignedIn.value());
        EXPECT_EQ(shown, error);
    }
}

TEST_F(UserServiceTest, TellsWhetherAnAmountCanBeCommitted) {
    // Without a player the funds count as nothing. Zero passes that check and fails on the
    // identity, while one already fails on the funds, which are therefore looked at first.
    EXPECT_EQ(user().checkEligibility(0), UserEligibility::verificationRequired);
    EXPECT_EQ(user().checkEligibility(1), UserEligibility::insufficientFunds);
    signInAndLoad(ann);
    EXPECT_EQ(user().checkEligibility(20), UserEligibility::eligible);
    // The whole balance may be committed, but not a cent more.
    EXPECT_EQ(user().checkEligibility(20.01_decimal), UserEligibility::insufficientFunds);
    ann.accountStatus = "UNVERIFIED";
    world.backend.publish();
    mainQueue().advance(1);
    EXPECT_EQ(user().checkEligibility(20), UserEligibility::verificationRequired);
}

TEST_F(UserServiceTest, SaysOnceThatTheIdentityWasVerified) {
    std::vector<std::string> messages;
    // Held for the whole test, because it is what turns a change of status into a message.
    auto news = container().resolve<VerificationNews>();
    const auto manager = container().resolve<CorvaneSnackBarManager>();
    auto bars =
        manager->configuration.publisher().sink([&](const auto& bar) { messages.push_back(bar.message); });
    auto outdated = manager->outdated.publisher().sink(
        [&](const auto& bar) { messages.push_back("no longer: " + bar.message); });
    // Set before the first load, so that VERIFIED is then seen as a change.
    ann.accountStatus = "UNVERIFIED";
    signInAndLoad(ann);
    // Only changes that matter are told: the first VERIFIED, then the failure. The repeated
    // VERIFIED and SUSPENDED say nothing, and the pending scan withdraws the message about the
    // failure.
    for (const char* status :
         {"VERIFIED", "VERIFIED", "SUSPENDED", "VERIFICATION_FAILED", "VERIFICATION_SCAN_PENDING"}) {
        ann.accountStatus = status;
        // Makes each record differ from the one before, even where the status is repeated.
        ann.balance += 1;
        world.backend.publish();
        mainQueue().advance(1);
    }
    EXPECT_EQ(messages, (std::vector<std::string>{"Identity verification successful",
                                                  "Identity verification unsuccessful",
                                                  "no longer: Identity verification unsuccessful"}));
}

TEST_F(UserServiceTest, UpdatesTheProfile) {
    signInAndLoad(ann);
    // The spaces and the line break around the name are removed before it is sent, as the
    // backend's own record shows below.
    finished(user().updateUser({.firstName = "Ann", .username = " annie \n", .email = "ann@example.org"}));
    EXPECT_EQ(user().currentUser.value().username, "annie");
    EXPECT_EQ(ann.username, "annie");
    EXPECT_EQ(user().currentUser.value().private_->firstName, "Ann");
    EXPECT_EQ(user().currentUser.value().private_->email, "ann@example.org");

    // An answer without the player's data is no success, and takes nothing away.
    world.backend.on({"UpdateUserProfile"}, [](const standin::Call&) {
        JSON nobody = JSON::object({{"private", nullptr}});
        return JSON::object({{"update_users_action", JSON::object({{"returning", nobody}})}});
    });
    EXPECT_THROW(finished(user().updateUser({.username = "ann"})), APIError);
    EXPECT_EQ(user().userBalance(), 20_decimal);
}

TEST_F(UserServiceTest, UploadsAnAvatarOnlyWhenTheStorageTakesIt) {
    signInAndLoad(ann);
    // Twice as wide and high as what is shown later: 600 by 300 becomes 300 by 150.
    auto face = Picture::pixels(600, 300, std::vector<uint32_t>(600 * 300, 0xFFCC8844));
    std::vector<Size> shown;
    // The picture that is there at the start is left out. A missing one is noted with an empty
    // size, so a gap during the upload would be seen.
    const auto shows = user().avatarImage.publisher().dropFirst().sink(
        [&](const Picture::Ref& picture) { shown.push_back(picture ? picture->size() : Size()); });
    // Spreads the upload's requests over time, which lets the live update below arrive in the
    // middle of it.
    world.network->latency = 1;
    const Task<std::optional<CorvaneUser>> uploading([&] { return user().uploadAvatar(face); });
    mainQueue().settle();
    ann.balance += 1;
    world.backend.publish();
    auto stored = finished(uploading.value());
    ASSERT_TRUE(stored && stored->avatarURL);
    mainQueue().advance(5);
    // At least two pictures must have been published, all of the same size, so none of the steps
    // took the picture away.
    EXPECT_THAT(shown, AllOf(SizeIs(Ge(2)), Each(Size(300, 150))))
        << "it stays while it is stored and fetched";
    EXPECT_EQ(user().currentUser.value().avatarURL, stored->avatarURL);
    // The address of the upload carries the permission to store, and must not appear in the log.
    EXPECT_EQ(log.find("/uploads/"), std::string::npos);

    world.backend.on({"CreatePresignedUploadPost"}, [this](const standin::Call&) {
        // Nothing takes files at this path, so the upload fails. The picture and the address in
        // the profile must stay those of the first upload.
        JSON post = JSON::object({{"url", world.backend.address + "/no-storage/face.jpeg"}});
        return JSON::object({{"create_presigned_upload_post", post}});
    });
    auto other = Picture::pixels(10, 10, std::vector<uint32_t>(100, 0xFF000000));
    EXPECT_THROW(finished(user().uploadAvatar(other)), APIError);
    EXPECT_EQ(user().avatarImage.value()->size(), Size(300, 150));
    EXPECT_EQ(ann.profile["avatar_url"], JSON(*stored->avatarURL));

    world.backend.on({"CreatePresignedUploadPost"}, [this](const standin::Call&) {
        // The part after the question mark is only meant for storing. What ends up in the profile
        // is the address without it.
        JSON post =
            JSON::object({{"url", world.backend.address + "/uploads/face?permission=p&as=face.jpeg"}});
        return JSON::object({{"create_presigned_upload_post", post}});
    });
    finished(user().uploadAvatar(other));
    EXPECT_EQ(ann.profile["avatar_url"], JSON(world.backend.address + "/uploads/face"));

    finished(auth()->signOut());
    EXPECT_FALSE(user().avatarImage.value());
}

TEST_F(UserServiceTest, KnowsTheStateFromTheLocationThenFromMemory) {
    // Stored before the sign-in. The state found for this location wins over the TX in ann's
    // record.
    userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.7}, {"longitude", -74.0}}));
    signInAndLoad(ann);
    EXPECT_EQ(user().lastKnownState.value(), LastKnownState(USState::newJersey));
    // Without the location only the remembered state is left after the restart, and it still comes
    // before the one in her record.
    userDefaults().remove("deviceLocation");
    restart();
    user();
    mainQueue().advance(5);
    EXPECT_EQ(user().lastKnownState.value(), LastKnownState(USState::newJersey));
}

}  // namespace

}  // namespace corvane
