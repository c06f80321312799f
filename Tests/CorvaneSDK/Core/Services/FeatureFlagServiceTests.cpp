#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"

#include <gmock/gmock.h>

#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

using testing::ElementsAre;

namespace corvane {

namespace {

// Players named in `chosen` have every feature.
struct Flags : FeatureFlagClient {
    Async<> initialize(std::string, std::string environmentTier) override {
        tier = environmentTier;
        if (broken) throw std::runtime_error("no flags today");
        co_await sleepFor(1);
    }
    // Until the second has passed, checkGate still answers for the previous user; that is the gap
    // isEnabled has to bridge.
    Async<> updateUser(FeatureFlagUser next) override {
        co_await sleepFor(1);
        if (broken) throw std::runtime_error("no flags today");
        user = next.userId + " of " + next.custom["tenantId"];
    }
    bool checkGate(const std::string& name) const override {
        return name == "gyp_ftp_enabled" && user == chosen;
    }
    std::string tier, user, chosen;
    bool broken = false;
};

struct FeatureFlagServiceTest : PlayingTest {
    FeatureFlagServiceTest() {
        container().add<FeatureFlagClient>(Scope::application, [this] { return client; });
        client->chosen = ann.id + " of stand-in";
    }
    // What a feature answers, and when.
    void ask() {
        // The question runs in its own task, so a test can go on while it waits. The seconds are
        // cut to whole numbers.
        Task([this]() -> Async<> {
            const double asked = mainQueue().now();
            const bool isOn = co_await flags()->isEnabled(FeatureFlag::gypFtpEnabled);
            answers.push_back((isOn ? "on after " : "off after ") +
                              std::to_string(static_cast<int>(mainQueue().now() - asked)));
        });
    }
    std::shared_ptr<FeatureFlagService> flags() { return container().resolve<FeatureFlagService>(); }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<Flags> client = std::make_shared<Flags>();
    std::vector<std::string> answers;
};

TEST_F(FeatureFlagServiceTest, WaitsForThePlayersOwnSwitches) {
    ask();
    EXPECT_FALSE(flags()->isEnabledNow(FeatureFlag::gypFtpEnabled)) << "answers at once";
    mainQueue().advance(3);
    EXPECT_THAT(answers, ElementsAre());
    signIn(ann);
    mainQueue().advance(2);
    // Three seconds without a player and one for updateUser make four.
    EXPECT_THAT(answers, ElementsAre("on after 4"));
    EXPECT_EQ(client->tier, "dev1");

    // Asked while ann's switches are in place, so it is answered for her at once; the question
    // after bob's sign-in waits for his own and gets off.
    ask();
    finished(auth()->signOut());
    signIn(bob);
    ask();
    mainQueue().advance(5);
    EXPECT_THAT(answers, ElementsAre("on after 4", "on after 0", "off after 1"));
}

TEST_F(FeatureFlagServiceTest, NobodyWaitsForEver) {
    ask();
    mainQueue().advance(60);
    // No player has signed in, so the wait gives up after ten seconds with off.
    EXPECT_THAT(answers, ElementsAre("off after 10"));

    client->broken = true;
    signIn(ann);
    ask();
    mainQueue().advance(2);
    // Only the number of answers is checked: a failing client must not keep the question waiting.
    EXPECT_EQ(answers.size(), 2u);
}

struct Feature : Component<Feature> {
    View body(Context&) const {
        const auto flags = container().resolve<FeatureFlagService>();
        return text(flags->isEnabledNow(FeatureFlag::gypFtpEnabled) ? "With it" : "Without it");
    }
};

TEST_F(PlayingScreenTest, AFeatureAppearsOnAScreenThatWasOpenBefore) {
    const standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    const auto client = std::make_shared<Flags>();
    client->chosen = ann.id + " of stand-in";
    container().add<FeatureFlagClient>(Scope::application, [=] { return client; });
    // Shown before the sign-in, so the second text can appear only if the open screen is drawn
    // again.
    show(Feature{});
    EXPECT_TRUE(shows("Without it")) << outline();
    signIn(ann);
    advance(5);
    EXPECT_TRUE(shows("With it")) << outline();
}

}  // namespace

}  // namespace corvane
