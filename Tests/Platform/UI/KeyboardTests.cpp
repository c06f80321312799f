#include "Platform/UI/WayBack.hpp"
#include "Tests/Platform/UI/TouchTest.hpp"

namespace platform {

struct Shop : Component<Shop> {
    std::function<void(const std::string&)> hear;

    View body(Context& context) const {
        auto asks = context.state(false), busy = context.state(false);
        auto row = [hear = hear](int number) {
            const std::string name = "Ticket " + std::to_string(number);
            return button(text(name).frame({.height = 60}), [=] { hear(name); });
        };
        View list = scrollView(vstack({forEach(30, row)}).frame({.maxWidth = infinity}));
        View bar = button("Close", [hear = hear] { hear("closed"); }).apply(wayBack);
        View question = vstack({button("Pay", [=, hear = hear] { hear("paid"), busy = true; })});
        View cover = busy() ? View(Color::gray).onTap([] {}) : View();
        return list.onTap([hear = hear] { hear("ground"); })
            .safeAreaInset(Edge::bottom, button("Buy", [=] { asks = true; }))
            .safeAreaInset(Edge::top, bar)
            .sheet(asks, [=] { return question.overlay(cover); }, {.fitsContent = true});
    }
};

TEST_F(TouchTest, WhoHasNoMouseGetsToEachButtonAndBack) {
    show(Shop{.hear = [this](const std::string& what) { log.push_back(what); }});
    press(Key::enter);
    EXPECT_EQ(heard(), Log{}) << "nothing was chosen yet";
    press(Key::tab);
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"closed"}) << "what stands above comes first";
    for (int i = 0; i < 25; ++i) press(Key::tab);
    press(Key::space);
    EXPECT_EQ(heard(), Log{"Ticket 24"}) << "it was brought into sight";
    scene->key({.key = Key::tab, .shift = true});
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"Ticket 23"});

    for (int i = 0; i < 7; ++i) press(Key::tab);
    press(Key::enter);
    EXPECT_TRUE(shows("Pay"));
    press(Key::enter);
    EXPECT_EQ(heard(), Log{}) << "a second press isn't meant for what the first one brought";
    press(Key::tab);
    press(Key::enter);
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"paid"}) << "what is covered can't be pressed";
    press(Key::escape);
    EXPECT_FALSE(shows("Pay"));
    press(Key::enter);
    EXPECT_FALSE(shows("Pay")) << "it was meant for what stood there before";
    advance(1);
    press(Key::enter);
    EXPECT_TRUE(shows("Pay")) << "the keyboard's place is kept";
    press(Key::escape);
    press(Key::escape);
    EXPECT_EQ(heard(), Log{"closed"});

    tap("Ticket 0");
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"Ticket 0"}) << "whoever takes the mouse has left the keyboard's place";
}

TEST_F(TouchTest, TheEnterKeyGivesTheOnlyAnswerUnlessAnotherButtonWasReached) {
    show(vstack({button("Help", note("help")), button("OK", note("ok")).apply(wayOn)}));
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"ok"});
    press(Key::tab);
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"help"});
}

TEST_F(TouchTest, TheTabKeyStopsAtWhatHearsOfTapsOnlyIfNothingInItDoes) {
    const auto hears = [&](const View& view, const std::string& name) {
        return view.onTap(Precedence::simultaneous, note(name));
    };
    show(
        vstack({hears(text("Card"), "card"), hears(vstack({button("Details", note("details"))}), "around")}));
    for (Key key : {Key::tab, Key::enter, Key::tab, Key::enter, Key::tab, Key::enter}) press(key);
    EXPECT_EQ(heard(), (Log{"card", "details", "around", "card"}));
}

}  // namespace platform
