#include "CorvaneSDK/Core/Services/DesktopNews.hpp"

#include <gmock/gmock.h>

#include "Platform/Services/NotificationCentre.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;
using testing::IsEmpty;

namespace corvane {

namespace {

struct Desktop : PushNotifications {
    struct Shown {
        std::string title;
        std::function<void()> tapped;
    };

    Async<NotificationAuthorization> authorizationStatus() override {
        co_return NotificationAuthorization::authorized;
    }
    void show(const std::string& title, const std::string&, std::function<void()> tapped) override {
        shown.push_back({title, tapped});
    }
    void removeAll() override { shown.clear(); }
    std::vector<std::string> titles() const {
        std::vector<std::string> titles;
        for (const auto& each : shown) titles.push_back(each.title);
        return titles;
    }

    std::vector<Shown> shown;
};

struct DesktopNewsTest : PlayingTest {
    DesktopNewsTest() {
        // Registered before DesktopNews is resolved, so that it finds this desktop.
        container().add<PushNotifications>(Scope::application, [this] { return desktop; });
        settings().webHost = "play.example.org";
        news = container().resolve<DesktopNews>();
        listening = news->arrived.publisher().sink([this](const auto& message) { read.push_back(message); });
        // Already there at sign-in, so it counts as known and must not be announced. The five
        // seconds below give the service time to read it.
        notify(ann, "old");
        signIn(ann);
        advance(5);
    }
    static void advance(double seconds) { mainQueue().advance(seconds); }
    void notify(standin::Player& player, const std::string& title, const std::string& link = "") {
        player.notifications.push_back({{"id", standin::newId()},
                                        {"title", title},
                                        {"deeplink", link.empty() ? JSON() : JSON(link)},
                                        {"created_at", Date::now().toISO8601()}});
        world.backend.publish();
    }
    // Only takes the window out of use; news still comes in live until the scene enters the
    // background.
    static void leave() { notificationCentre().post(Notification::sceneDidDeactivate); }
    static void comeBack() { notificationCentre().post(Notification::sceneDidActivate); }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<Desktop> desktop = std::make_shared<Desktop>();
    std::shared_ptr<DesktopNews> news;
    AnyCancellable listening;
    std::vector<std::string> read;  // by a player who is here
};

TEST_F(DesktopNewsTest, WhatHappensMeanwhileStandsOnTheDesktopUntilThePlayerIsBack) {
    notify(ann, "while playing");
    advance(2);
    EXPECT_THAT(read, ElementsAre("while playing")) << "and nothing that they knew";
    leave();
    advance(2);
    EXPECT_THAT(desktop->titles(), IsEmpty()) << "it is known";

    notify(ann, "won", "https://play.example.org/ContestDetailsGames?gamesMatchupId=m1");
    advance(2);
    EXPECT_THAT(desktop->titles(), ElementsAre("won")) << "live";
    notificationCentre().post(
        Notification::sceneDidEnterBackground);  // nothing is live in a minimised window
    notify(ann, "lost", "https://elsewhere.example.org/AddFunds");
    // Long enough to look at the backend again, which must not show "won" a second time.
    advance(120);
    ASSERT_THAT(desktop->titles(), ElementsAre("won", "lost")) << "each once";

    std::vector<std::optional<CorvaneFlow>> opened;
    const auto following = news->tapped.publisher().sink([&](const auto& flow) { opened.push_back(flow); });
    for (const auto& shown : desktop->shown) shown.tapped();
    // The second link has a foreign host: the tap is still reported, but without a flow.
    EXPECT_THAT(opened, ElementsAre(CorvaneFlow{CorvaneFlow::gamesMatchupDetails, "m1"}, std::nullopt));

    notificationCentre().post(Notification::sceneWillEnterForeground);
    comeBack();
    advance(1);
    EXPECT_THAT(desktop->titles(), IsEmpty());
    notify(ann, "seen in the program");
    advance(60);
    EXPECT_THAT(desktop->titles(), IsEmpty());
    // What stood on the desktop is not delivered again in the program.
    EXPECT_THAT(read, ElementsAre("while playing", "seen in the program"));
}

TEST_F(DesktopNewsTest, WhatHappensWhileTheBackendFailsIsToldOnceItIsBack) {
    world.backend.disturb("PreloadGetNotifications", {.status = 503, .times = 1000});
    leave();
    notificationCentre().post(Notification::sceneDidEnterBackground);
    advance(10);
    notify(ann, "meanwhile");
    advance(60);
    EXPECT_THAT(desktop->titles(), IsEmpty());
    world.backend.disturb("PreloadGetNotifications", {});
    advance(60);
    // Failed looks must not count as having seen the news, otherwise this one would be lost.
    EXPECT_THAT(desktop->titles(), ElementsAre("meanwhile"));
}

TEST_F(DesktopNewsTest, NothingOfOnePlayerIsLeftForTheNext) {
    leave();
    advance(2);
    notify(ann, "for ann");
    advance(2);
    EXPECT_THAT(desktop->titles(), ElementsAre("for ann"));

    // The reply takes three seconds, so ann's request is still unanswered when she signs out, and
    // it must not bring "late" to bob.
    world.backend.disturb("PreloadGetNotifications", {.delay = 3});
    advance(28);  // the next look is on its way
    notify(ann, "late");
    finished(auth()->signOut());
    notify(bob, "old");
    signIn(bob);
    advance(60);
    // This also covers "for ann", which stood there before the sign-out, and "old", which bob had
    // before he signed in.
    EXPECT_THAT(desktop->titles(), IsEmpty());
    // leave() was not undone, so bob still counts as away and his news goes to the desktop.
    notify(bob, "for bob");
    advance(60);
    EXPECT_THAT(desktop->titles(), ElementsAre("for bob"));
}

}  // namespace

}  // namespace corvane
