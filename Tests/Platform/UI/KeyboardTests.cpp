/*
 * Screens are operated by key presses alone, and what their buttons report is compared with the
 * expected order. Buttons and tap handlers write a word into a log, tab and shift with tab move
 * the keyboard's place, and enter, space or escape act on it. The expectations rest on heard()
 * giving only what has come in since it was last asked. Because of that, the steps within a test
 * depend on each other, and a press added in between shifts all that follow.
 */
#include "Platform/UI/WayBack.hpp"
#include "Tests/Platform/UI/TouchTest.hpp"

namespace platform {

// A screen with stops in every region: a bar above, thirty rows that scroll, a button below, and a
// sheet that the button opens. All of them report through the same function.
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
        // Reports first and then covers itself, so a second press has nothing to reach.
        View question = vstack({button("Pay", [=, hear = hear] { hear("paid"), busy = true; })});
        // Once busy, a gray view with an empty tap handler lies over the question. Before that the
        // overlay is an empty view.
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
    // The place is on Close, so the first tab reaches Ticket 0 and the twenty-fifth Ticket 24.
    for (int i = 0; i < 25; ++i) press(Key::tab);
    press(Key::space);
    EXPECT_EQ(heard(), Log{"Ticket 24"}) << "it was brought into sight";
    scene->key({.key = Key::tab, .shift = true});
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"Ticket 23"});

    // From Ticket 23, six tabs lead to Ticket 29 and the seventh to Buy, which stands below the
    // list.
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
    // Buy stands in its old place again, but a press right after the sheet has closed doesn't
    // count. After the advance below, the same press opens the sheet, without another tab.
    press(Key::enter);
    EXPECT_FALSE(shows("Pay")) << "it was meant for what stood there before";
    advance(1);
    press(Key::enter);
    EXPECT_TRUE(shows("Pay")) << "the keyboard's place is kept";
    // The first escape closes the sheet, the second reaches the button marked as the way back.
    press(Key::escape);
    press(Key::escape);
    EXPECT_EQ(heard(), Log{"closed"});

    tap("Ticket 0");
    press(Key::enter);
    EXPECT_EQ(heard(), Log{"Ticket 0"}) << "whoever takes the mouse has left the keyboard's place";
}

// Which builds its rows only when they come into sight.
TEST_F(TouchTest, TheTabKeyGetsThroughALongListAndBack) {
    // Eighteen heights, each with and without bars, so that rows end at many different places
    // relative to the edges of the screen and of the bars.
    for (bool bars : {false, true})
        for (double height = 30; height <= 200; height += 10) {
            SCOPED_TRACE(std::to_string(height) + (bars ? " between bars" : ""));
            close();
            Log stops;
            // The upper bar's button is the first stop. The lower bar holds no button and adds
            // none, but it covers part of the page.
            if (bars) stops.push_back("close");
            for (int i = 0; i < 60; ++i) stops.push_back(std::to_string(i));
            auto row = [&](int i) {
                return button(text("row").frame({.height = height}), note(std::to_string(i)));
            };
            View page = scrollView(lazyVStack({.spacing = 16}, {forEach(60, row)}));
            show(bars ? page.safeAreaInset(Edge::top, button("Close", note("close")))
                            .safeAreaInset(Edge::bottom, View(Color::gray).frame({.height = 100}))
                      : page);
            // One step: move, press, and expect exactly one word. The remainder carries the count
            // past the last stop back to the first.
            const auto hear = [&](std::size_t stop, bool backwards) {
                scene->key({.key = Key::tab, .shift = backwards});
                press(Key::enter);
                ASSERT_EQ(heard(), Log{stops[stop % stops.size()]});
            };
            // Goes round once and three stops further, then all the way back, so that the wrap is
            // crossed in both directions. With 60 stops the last index is 62, which is stop 2, and
            // the way back begins at stop 1.
            for (std::size_t i = 0; i < stops.size() + 3; ++i) hear(i, false);
            for (std::size_t i = stops.size() + 2; i > 0; --i) hear(i - 1, true);
        }
}

TEST_F(TouchTest, TheTabKeySkipsNoPartOfAPageAndSearchesNoneInVain) {
    auto row = [&](int i) { return button(text("row").frame({.height = 60}), note(std::to_string(i))); };
    // The button after the lazy rows must wait its turn until all sixty have been reached, even
    // those not yet built when the tab key is pressed.
    show(scrollView(vstack({lazyVStack({forEach(60, row)}), button("More", note("more"))})));
    Log all;
    for (int i = 0; i < 60; ++i) all.push_back(std::to_string(i));
    all.push_back("more");
    for (std::size_t i = 0; i < all.size(); ++i) press(Key::tab), press(Key::enter);
    EXPECT_EQ(heard(), all);

    close();
    auto place = [](int i) { return text("place " + std::to_string(i)).frame({.height = 60}); };
    // Of the rows in this table only the first can be pressed. The second tab must go on to Play
    // without scrolling through the 500 others in search of a button, which the unchanged frame of
    // the first row shows.
    show(list({button("Rules", note("rules")), forEach(500, place)})
             .safeAreaInset(Edge::bottom, button("Play", note("play"))));
    const Rect before = frame("Rules");
    for (int i = 0; i < 2; ++i) press(Key::tab), press(Key::enter);
    EXPECT_EQ(heard(), (Log{"rules", "play"}));
    EXPECT_EQ(frame("Rules"), before) << "the table stays where it is";
}

TEST_F(TouchTest, TheEnterKeyGivesTheOnlyAnswerUnlessAnotherButtonWasReached) {
    // With no place taken by the keyboard, enter goes to the button marked as the way on. One tab
    // gives Help the place, and enter then belongs to Help.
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
    // The card has no button within and is a stop itself. The stack around Details is none, but it
    // hears the press on its button, right after the button does. The third tab therefore comes
    // back to the card.
    EXPECT_EQ(heard(), (Log{"card", "details", "around", "card"}));
}

}  // namespace platform
