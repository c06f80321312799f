#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Messages : ObservableObject {
    Published<std::optional<CorvaneSnackBar::Configuration>> current{this};
};

struct MessagesScreen : Component<MessagesScreen> {
    std::shared_ptr<Messages> messages;
    Closure<void(const Screen&)> present;

    View body(Context&) const {
        return View(Color::clear)
            .apply(
                CorvaneSnackBarModifier{.configuration = messages->current, .presentScreenOnTap = present});
    }
};

class SnackBarTest : public ScreenTest {
 protected:
    SnackBarTest() {
        show(MessagesScreen{.messages = messages, .present = [this] { ++presented; }});
    }
    void send(CorvaneSnackBar::Configuration message) {
        messages->current = message;
        mainQueue().settle();
    }

    std::shared_ptr<Messages> messages = make<Messages>();
    int presented = 0;
};

TEST_F(SnackBarTest, EachMessageHasItsOwnTime) {
    send({.message = "First"});
    advance(3);
    send({.message = "Second"});
    advance(3.5);
    EXPECT_TRUE(shows("Second"));
    advance(1);
    EXPECT_FALSE(shows("Second"));
    EXPECT_FALSE(messages->current());
}

TEST_F(SnackBarTest, ATapOpensTheScreenBehindIt) {
    send({.message = "Failed",
          .style = CorvaneSnackBar::Style::error,
          .screenToPresent = Screen{.view = Color::red}});
    advance(60);
    tap("Failed");
    advance(1);
    EXPECT_EQ(presented, 1);
    EXPECT_FALSE(shows("Failed"));

    send({.message = "Failed", .screenToPresent = Screen{.view = Color::red}});
    drag("Failed", {-40, 0});
    advance(1);
    EXPECT_EQ(presented, 1);
    EXPECT_FALSE(shows("Failed"));
}

}  // namespace corvane
