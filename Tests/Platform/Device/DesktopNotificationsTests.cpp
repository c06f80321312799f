#include "Platform/Device/DesktopNotifications.hpp"

#include <gmock/gmock.h>

#include "Tests/Support/DesktopStandIn.hpp"
#include "Tests/Support/Keyring.hpp"

using testing::ElementsAre;

namespace platform {

namespace {

constexpr auto description =
    "<node><interface name='org.freedesktop.Notifications'>"
    "<method name='GetCapabilities'><arg type='as' direction='out'/></method>"
    "<method name='CloseNotification'><arg type='u' direction='in'/></method>"
    "<method name='Notify'><arg type='s' direction='in'/><arg type='u' direction='in'/>"
    "<arg type='s' direction='in'/><arg type='s' direction='in'/><arg type='s' direction='in'/>"
    "<arg type='as' direction='in'/><arg type='a{sv}' direction='in'/><arg type='i' direction='in'/>"
    "<arg type='u' direction='out'/></method></interface></node>";

// The optional tells "not answered yet" from every possible answer, so the wait can't mistake a
// default value for a result.
NotificationAuthorization status(DesktopNotifications& notifications) {
    std::optional<NotificationAuthorization> status;
    Task<> task([&]() -> Async<> { status = co_await notifications.authorizationStatus(); });
    EXPECT_TRUE(DesktopStandIn::until([&] { return status.has_value(); }));
    return *status;
}

void showsWhatCanBeTappedUntilItIsRemoved() {
    const auto notifications = make<DesktopNotifications>();
    std::vector<std::string> tapped;
    const auto show = [&](const std::string& title) {
        // The title is copied into the callback because a tap comes long after show() has
        // returned. The text contains the characters that mean something in markup.
        notifications->show(title, "2 < 3 & <b>more</b>", [&, title] { tapped.push_back(title); });
    };
    EXPECT_EQ(status(*notifications), NotificationAuthorization::denied) << "nobody shows them";
    show("lost");
    // The condition never comes true, so this turns the loop until its limit of 0.3 has passed. It
    // serves where nothing observable marks the end, as with "lost", which has to fail before the
    // service appears and must not be shown later.
    const auto wait = [] { DesktopStandIn::until([] { return false; }, 0.3); };
    wait();

    std::vector<std::string> shown, texts;
    std::vector<std::uint32_t> closed;
    DesktopStandIn desktop("org.freedesktop.Notifications", "/org/freedesktop/Notifications", description,
                           [&](const std::string& method, GVariant* arguments, const std::string&) {
                               if (method == "GetCapabilities") {
                                   // Announcing body-markup means that the text will be read as
                                   // markup, which is why it has to arrive escaped.
                                   const char* abilities[] = {"body", "body-markup"};
                                   return g_variant_new("(@as)", g_variant_new_strv(abilities, 2));
                               }
                               if (method == "CloseNotification") {
                                   // The new element's address is where the number is written, so
                                   // the list must hold 32-bit values to fit the type u.
                                   g_variant_get(arguments, "(u)", &closed.emplace_back());
                                   return g_variant_new("()");
                               }
                               const char *title = nullptr, *text = nullptr;
                               g_variant_get_child(arguments, 3, "&s", &title);
                               g_variant_get_child(arguments, 4, "&s", &text);
                               shown.push_back(title);
                               texts.push_back(text);
                               // The title was added just before, so "first" gets 1 and "second"
                               // gets 2.
                               return g_variant_new("(u)", std::uint32_t(shown.size()));
                           });
    EXPECT_EQ(status(*notifications), NotificationAuthorization::authorized);
    for (const char* title : {"first", "second"}) {
        show(title);
        EXPECT_TRUE(DesktopStandIn::until([&] { return !shown.empty() && shown.back() == title; }));
    }
    EXPECT_THAT(shown, ElementsAre("first", "second"));
    EXPECT_EQ(texts[0], "2 &lt; 3 &amp; &lt;b&gt;more&lt;/b&gt;") << "players' words are no markup";

    // The loop above ends as soon as the service has the title, which can be before the program
    // has received the number in reply. Without this pause a tap could come for a number it
    // doesn't know yet.
    wait();
    // No notification has the number 99, so this must do nothing. Signals of one sender arrive in
    // order, so it has been dealt with by the time the tap on 1 is recorded.
    desktop.tell("ActionInvoked", g_variant_new("(us)", 99, "default"));
    desktop.tell("ActionInvoked", g_variant_new("(us)", 1, "default"));
    EXPECT_TRUE(DesktopStandIn::until([&] { return !tapped.empty(); }));
    EXPECT_THAT(tapped, ElementsAre("first"));

    // The first one was tapped and is done with, so number 2 is the only one left to close.
    notifications->removeAll();
    EXPECT_TRUE(DesktopStandIn::until([&] { return !closed.empty(); }));
    EXPECT_THAT(closed, ElementsAre(2u));
    // A tap that crosses with the removal must no longer run the callback. Since nothing should
    // happen, the test can just wait and count.
    desktop.tell("ActionInvoked", g_variant_new("(us)", 2, "default"));
    wait();
    EXPECT_EQ(tapped.size(), 1u);
}

}  // namespace

TEST(DesktopNotificationsInASession, ShowWhatCanBeTappedUntilTheyAreRemoved) {
    withKeyring(showsWhatCanBeTappedUntilItIsRemoved);
}

}  // namespace platform
