#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Asking : ObservableObject {
    Published<bool> open{this, true};
    Published<std::optional<AlertOverlay>> alert{this, std::nullopt};
    std::vector<std::string> log;
};

class PopupTest : public ScreenTest {
 protected:
    Action logs(const std::string& entry) {
        return [asking = asking, entry] {
            asking->log.push_back(entry + (asking->open() ? " while open" : ""));
        };
    }
    std::shared_ptr<Asking> asking = make<Asking>();
};

TEST_F(PopupTest, AnAnswerActsAndThenCloses) {
    show(text("Screen").apply(OverlayPopup{{.title = "Leave?",
                                            .primaryActionTitle = "Yes",
                                            .primaryAction = logs("yes"),
                                            .secondaryActionTitle = "Without an action",
                                            .isPresented = asking->open,
                                            .onDismissed = logs("dismissed")}}));
    EXPECT_FALSE(shows("Without an action"));
    tap("Yes");
    advance(1);
    EXPECT_EQ(asking->log, (std::vector<std::string>{"yes while open", "dismissed"}));
    EXPECT_FALSE(shows("Leave?"));
}

TEST_F(PopupTest, AnImpatientPlayerAnswersOnce) {
    show(text("Screen").apply(OverlayPopup{{.title = "Pay?",
                                            .primaryActionTitle = "Yes",
                                            .primaryAction = logs("yes"),
                                            .isPresented = asking->open}}));
    Point at = frame("Yes").center();
    for (int i = 0; i < 5; ++i) {
        tap(at);
        advance(0.02);
    }
    EXPECT_EQ(asking->log.size(), 1);
}

TEST_F(PopupTest, LeavesItsAnswersInSightHoweverMuchItTells) {
    std::string news;
    for (int i = 0; i < 200; ++i) news += "Even longer. ";
    View rows = vstack({forEach(40, [](int i) { return text("Row " + std::to_string(i)); })});
    for (const auto& [message, content] : {std::pair(news, View()), std::pair(std::string("Short"), rows)}) {
        asking->open = true;
        asking->log.clear();
        show(text("Screen").apply(OverlayPopup{{.title = "News",
                                                .message = message,
                                                .content = content,
                                                .primaryActionTitle = "OK",
                                                .primaryAction = logs("ok"),
                                                .isPresented = asking->open}}),
             {320, 568});
        EXPECT_GE(frame("News").y, 0);
        EXPECT_LE(frame("OK").bottom(), 568);
        tap(frame("OK").center());
        EXPECT_EQ(asking->log.size(), 1);
    }
}

TEST_F(PopupTest, ATapBesideItClosesItOnlyWhereThatIsAllowed) {
    for (bool allowed : {false, true}) {
        asking->open = true;
        show(text("Screen").apply(OverlayPopup{.popup = {.title = "Leave?", .isPresented = asking->open},
                                               .allowTapToDismiss = allowed}));
        tap(Point{10, 60});
        EXPECT_EQ(asking->open(), !allowed);
    }
}

TEST_F(PopupTest, ConfettiLetsTouchesThroughAndEnds) {
    show(text("Screen").apply(OverlayPopup{{.title = "You won",
                                            .primaryActionTitle = "OK",
                                            .primaryAction = logs("ok"),
                                            .confettiStyle = CorvaneConfettiCannonStyle::emojis({"⚾"}),
                                            .isPresented = asking->open}}));
    EXPECT_TRUE(shows("⚾"));
    advance(10);
    EXPECT_FALSE(shows("⚾"));
    tap("OK");
    EXPECT_EQ(asking->log.size(), 1);
}

TEST_F(PopupTest, AlertsComeOneAfterTheOther) {
    auto next = [asking = asking] {
        asking->alert = AlertOverlay{.message = "Still no connection", .actionTitle = "OK"};
    };
    asking->alert = AlertOverlay{.message = "No connection", .actionTitle = "Try again", .action = next};
    show(text("Screen").apply(AlertOverlayPopup{asking->alert}));
    tap("Try again");
    EXPECT_TRUE(shows("Still no connection")) << outline();
    tap("OK");
    EXPECT_FALSE(asking->alert());
    EXPECT_FALSE(shows("OK"));
}

TEST_F(PopupTest, AFingerOnAnAlertNeverAnswersTheNext) {
    asking->alert = AlertOverlay{.message = "No connection", .actionTitle = "Yes", .action = logs("again")};
    show(text("Screen").apply(AlertOverlayPopup{asking->alert}));
    Point at = frame("Yes").center();
    scene->pointer({PointerEvent::Phase::down, at});
    asking->alert = AlertOverlay{.message = "Leave the game?", .actionTitle = "Yes", .action = logs("left")};
    advance(0.1);
    scene->pointer({PointerEvent::Phase::up, at});
    advance(0.1);
    EXPECT_EQ(asking->log, std::vector<std::string>());
    EXPECT_TRUE(shows("Leave the game?"));
    tap("Yes");
    EXPECT_EQ(asking->log.size(), 1u);
}

}  // namespace corvane
