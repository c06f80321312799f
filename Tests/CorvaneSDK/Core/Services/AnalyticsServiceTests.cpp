/*
 * Checks that analytics calls are held until a write key is configured, then reach the client in
 * the order they were made, and that a registered listener hears of them. A recording client turns
 * each call into one line of text, so a single comparison covers content and order. The second
 * test replaces the listener from within its own call.
 */
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;

namespace corvane {

namespace {

struct Analytics : AnalyticsClient {
    void start(const std::string& writeKey) override { sent.push_back("start " + writeKey); }
    void identify(const std::optional<std::string>& userId, const JSON& traits) override {
        // A missing user ID is written as "-", which sets a call that carries traits alone apart
        // from one that names the user.
        sent.push_back("identify " + userId.value_or("-") + " " + traits.toString());
    }
    void track(const std::string& name, const JSON& properties) override {
        sent.push_back("track " + name + " " + properties.toString());
    }
    void screen(const std::string& title, const JSON& properties) override {
        sent.push_back("screen " + title + " " + properties.toString());
    }
    std::vector<std::string> sent;
};

struct AnalyticsServiceTest : PlayingTest {
    void setKey(const std::string& key) {
        // The key comes from the backend's configuration, so the queue has to run before the
        // service can learn of it.
        world.backend.configure("SEGMENT_KEY_SDK_IOS", key);
        mainQueue().advance(1);
    }
};

TEST_F(AnalyticsServiceTest, EverythingWaitsForTheKeyAndGoesOutInOrder) {
    settings().sdkVersion = "5.1";
    const auto log = std::make_shared<std::string>();
    setLogListener([=](const LogLine& line) { *log += line.message + "\n"; });
    auto client = std::make_shared<Analytics>();
    container().add<AnalyticsClient>(Scope::application, [=] { return client; });
    int heard = 0;
    CorvaneAnalytics::registerAnalyticsListener([&](const Analytic&) { heard++; });

    auto analytics = container().resolve<AnalyticsService>();
    analytics->setUserID("ann");
    // The event brings its own sdk_version, which must win over the "5.1" from the settings; the
    // screen below brings none and gets "5.1".
    analytics->trackEvent("Tapped", JSON::object({{"sdk_version", "mine"}, {"count", 2}}));
    analytics->trackScreen("Welcome");
    setKey("");
    EXPECT_THAT(client->sent, ElementsAre());
    setKey("key");
    // The client is already started, so a further key must not start it again: the list below has
    // one "start" line.
    setKey("another");
    analytics->setTraits(JSON::object({{"tall", true}}));
    EXPECT_THAT(
        client->sent,
        ElementsAre("start key", "identify ann null", R"(track Tapped {"count":2,"sdk_version":"mine"})",
                    R"(screen Welcome {"sdk_version":"5.1"})", R"(identify - {"tall":true})"));
    // Two identifies, one track and one screen make four; starting the client isn't told to the
    // listener.
    EXPECT_EQ(heard, 4);
    EXPECT_NE(log->find("Tapped"), std::string::npos) << *log;
    EXPECT_EQ(log->find("ann"), std::string::npos) << *log;
}

TEST_F(AnalyticsServiceTest, AListenerMayHandOverToTheNext) {
    std::string story;
    // The deleter frees nothing. It writes "leaves, " when the last copy of the listener is
    // destroyed, which makes that moment visible in the story.
    std::shared_ptr<std::string> first(&story, [](std::string* story) { *story += "leaves, "; });
    CorvaneAnalytics::registerAnalyticsListener([first = std::move(first)](const Analytic&) {
        // This refers to the test's own string, so it stays valid even if the registration below
        // drops the captured pointer.
        std::string& story = *first;
        CorvaneAnalytics::registerAnalyticsListener([&story](const Analytic&) { story += "next one"; });
        story += "hands over, ";
    });
    auto analytics = container().resolve<AnalyticsService>();
    analytics->trackScreen("Welcome");
    analytics->trackScreen("Profile");
    // "leaves" comes after "hands over": the first listener has to outlive its own running call
    // although it has been replaced by then. "Welcome" goes to the first, "Profile" to the second.
    EXPECT_EQ(story, "hands over, leaves, next one");
}

}  // namespace

}  // namespace corvane
