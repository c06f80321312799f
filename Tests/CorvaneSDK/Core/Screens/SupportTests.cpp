/*
 * Drives the support and notification screens against a support desk that lives in memory and can
 * be exchanged for a slow or failing one. A question goes from the contact form to the desk, its
 * answers come back to the ticket screen as time advances, and the tests check that requests
 * follow the signed-in player. Notifications take another path: they are written into the player's
 * backend record and published from there.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/CustomerSupportRequest.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Storage/Localized.hpp"
#include "StandIn/SupportDesk.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

// Member order matters here: lost copies ann's id, so ann has to be declared before it. All of
// them are ready before the constructor body signs her in.
struct SupportTest : PlayingScreenTest {
    SupportTest() {
        // The lambda reads desk when the provider is asked for, not now. A test that wants another
        // desk therefore assigns it before it opens a screen.
        container().add<SupportProvider>(Scope::application, [this] { return desk; });
        container().resolve<UserService>();  // hears of the sign-in
        signIn(ann);
        advance(5);
    }
    // Closes whatever is shown first, so one test can open several screens in turn.
    void open(const Screen& screen) {
        close();
        show(NavigationStackView{.root = screen.view});
        advance(2);
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<standin::SupportDesk> desk = std::make_shared<standin::SupportDesk>();
    const CustomerSupportRequest lost{.id = "1",
                                      .requesterId = ann.id,
                                      .status = "open",
                                      .createdAt = Date::now(),
                                      .subject = "Lost",
                                      .requestDescription = ""};
};

// Follows one question from the form to its answer, then hands the device to another player. The
// form can't be submitted while it is empty.
TEST_F(SupportTest, AQuestionIsAnsweredAndBelongsToItsPlayer) {
    open(Screen::contactUs());
    EXPECT_TRUE(is("disabled", "SUBMIT"));
    tap("Choose a Category*");
    advance(1);
    tap("Accounts");
    advance(1);
    // If the category picker is still open after a choice, a tap near the top left corner gets it
    // out of the way; otherwise the fields below could not be reached.
    if (shows("Select Category")) tap(Point{20, 60});
    advance(1);
    enter("Title*", "Lost");
    enter("description", "Where is my money?");
    tap("SUBMIT");
    advance(2);
    tap("DONE");
    advance(1);
    tap("Lost");
    advance(30);
    EXPECT_TRUE(shows("Thank you, we are looking into it.")) << outline();
    enter("reply", "Please hurry");
    tap("Send");
    advance(2);
    // Smaller y is higher on the screen, so the later reply must stand above the earlier answer.
    EXPECT_LT(frame("Please hurry").y, frame("Thank you, we are looking into it.").y) << "the newest on top";

    close();
    finished(auth()->signOut());
    // Asks the desk directly, before bob signs in, so that a leftover identity can't hide behind
    // his.
    EXPECT_TRUE(finished(desk->getAllRequests()).empty()) << "the desk still takes the device for Ann's";
    signIn(bob);
    advance(5);
    open(Screen::contactUs());
    tap("MY INQUIRIES");
    advance(2);
    EXPECT_TRUE(shows("You haven't asked anything yet.")) << outline();
}

// As after their identity check.
TEST_F(SupportTest, AQuestionStaysWithItsPlayerWhateverTheyAreCalled) {
    open(Screen::contactUs());
    finished(desk->createRequest("Lost", "Where is my money?", {}));
    // Both the name and the address change under an open session. The question must still be
    // found, so it can't be tied to either of them.
    ann.rename("anna");
    ann.email = "anna@example.org";
    world.backend.publish();
    advance(5);
    open(Screen::contactUs());
    tap("MY INQUIRIES");
    advance(2);
    EXPECT_TRUE(shows("Lost")) << outline();
}

TEST_F(SupportTest, WhatIsTypedWhileAReplyIsOnItsWayStays) {
    struct SlowDesk : standin::SupportDesk {
        // The parameters are taken by value because they are used after the pause; references
        // might no longer be valid when the coroutine resumes.
        Async<SupportComment> addComment(std::string text, std::string requestId,
                                         std::vector<std::string> attachments) override {
            co_await sleepFor(3);
            co_return co_await SupportDesk::addComment(text, requestId, attachments);
        }
    };
    desk = std::make_shared<SlowDesk>();
    open(Screen::customerSupportTicket(lost));
    enter("reply", "Please hurry");
    tap("Send");
    // Typed while the first reply still has its 3 seconds to go. When that reply lands it must
    // join the list without clearing the new draft.
    enter("reply", "I have found it");
    advance(5);
    EXPECT_TRUE(shows("Please hurry")) << outline();
    EXPECT_TRUE(shows("I have found it")) << outline();
}

TEST_F(SupportTest, AnAnswerIsReadHoweverSlowTheDeskIs) {
    struct SlowDesk : standin::SupportDesk {
        Async<std::vector<SupportComment>> getComments(std::string requestId) override {
            // Each reading takes 12 seconds. If a newer reading replaced the one under way before
            // then, no answer would ever be shown; 60 seconds leave room for several.
            co_await sleepFor(12);
            co_return co_await SupportDesk::getComments(requestId);
        }
    };
    desk = std::make_shared<SlowDesk>();
    finished(desk->createRequest("Lost", "Where is my money?", {}));
    open(Screen::customerSupportTicket(lost));
    advance(60);
    EXPECT_TRUE(shows("Thank you, we are looking into it.")) << outline();
}

TEST_F(SupportTest, AnswersThatCantBeHadAreToldOfOnce) {
    struct ClosedDesk : standin::SupportDesk {
        Async<std::vector<SupportComment>> getComments(std::string) override {
            throw std::runtime_error("The desk is closed.");
            // Never reached, but it makes the function a coroutine, so the error arrives where the
            // result is awaited instead of being thrown by the call itself.
            co_return {};
        }
    };
    desk = std::make_shared<ClosedDesk>();
    open(Screen::customerSupportTicket(lost));
    EXPECT_TRUE(shows("failed to load comments")) << outline();
    tap("OK");
    enter("reply", "Are you there?");
    // Long enough for further readings to fail. Another alert would take the focus from the reply
    // field, so keeping it shows that the failure was told once.
    advance(25);
    EXPECT_TRUE(is("focused", "Are you there?")) << outline();
}

TEST_F(SupportTest, AHostWordsWhatStandsBesideThePlayersOwnWords) {
    // "Lost" has a translation too, as a trap: only the label may be translated, and the player's
    // own subject must come through as written.
    process().part<LocalizedTexts>().byEnglish = JSON::object({{"subject: %@", "Thema: %@"}, {"Lost", "?"}});
    open(Screen::customerSupportTicket(lost));
    EXPECT_TRUE(shows("Thema: Lost")) << outline();
}

TEST_F(SupportTest, NotificationsArriveLiveAndGoWhenTheBackendSaysSo) {
    open(Screen::notifications());
    EXPECT_TRUE(shows("No notifications")) << outline();
    ann.notifications.push_back({{"id", standin::newId()},
                                 {"title", "Matchup ended"},
                                 {"description", "You have won"},
                                 {"created_at", Date::now().toISO8601()}});
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Matchup ended")) << outline();
    tap("CLEAR ALL NOTIFICATIONS");
    advance(2);
    EXPECT_TRUE(shows("No notifications")) << outline();
    // The screen being empty is not enough; the backend's list must have been cleared as well.
    EXPECT_TRUE(ann.notifications.empty());
}

// The last part of the link picks the screen. Assigning the list instead of appending leaves a
// single "Look" to tap in each round.
TEST_F(SupportTest, ANotificationLeadsToThePlaceItNames) {
    const std::pair<std::string, std::string> cases[] = {{"MyContests", "Your Matchups"},
                                                         {"Transactions", "Transaction History"},
                                                         {"WithdrawFunds", "WITHDRAW FUNDS"}};
    for (const auto& [place, title] : cases) {
        ann.notifications = {{{"id", standin::newId()},
                              {"title", "Look"},
                              {"description", "here"},
                              {"deeplink", "https://any.example.org/" + place},
                              {"created_at", Date::now().toISO8601()}}};
        world.backend.publish();
        open(Screen::notifications());
        tap("Look");
        advance(2);
        EXPECT_TRUE(shows(title)) << outline();
    }
}

}  // namespace

}  // namespace corvane
