/*
 * Plays a finger that picks up a card, carries it over the screen and lets it go. Holding starts
 * the carry, moves tell drop targets that they are under the finger, and letting go hands the
 * payload to a target, which writes it to the log. Order rebuilds itself during the gesture, as
 * its states and the list of players change, so the carry has to outlive the views it began in.
 */
#include "Platform/UI/Drawing/Surface.hpp"
#include "Tests/Platform/UI/TouchTest.hpp"

namespace platform {
namespace {

struct Teams : ObservableObject {
    Published<std::vector<int>> players{this, {1, 2}};
};

// Players in a list, a column that takes them, and a bin that shows itself while one is carried.
struct Order : Component<Order> {
    std::shared_ptr<Teams> teams;
    Log* log;
    View body(Context& context) const {
        auto carrying = context.state(false);
        auto over = context.state(false);
        auto rows = forEach(teams->players(), [=](int player) {
            return text("player " + std::to_string(player))
                .padding(20)
                .background(Color::red)
                .draggable([=] { return std::to_string(player); }, [=](bool carried) { carrying = carried; });
        });
        // The comma expression logs the payload and then returns true, which accepts the load.
        View last = text("last").dropTarget(
            [=, this](const std::string& payload, Point) { return log->push_back("last " + payload), true; });
        return vstack({
            carrying() ? text("bin") : text("title"),
            text(over() ? "take" : "team")
                .frame(300, 200, Alignment::top)
                .accessibilityIdentifier("column")
                .dropTarget([=, this](const std::string& payload,
                                      Point) { return log->push_back("team " + payload), true; },
                            [=](bool targeted) { over = targeted; }),
            scrollView(vstack({rows, View(Color::blue).frame(100, 2000), last}))
                .frame(300, 300)
                .accessibilityIdentifier("list"),
        });
    }
};

struct CarryTest : TouchTest {
    void SetUp() override {
        TouchTest::SetUp();
        show(Order{.teams = teams, .log = &log});
    }
    void lift(const std::string& name) {
        scene->pointer({PointerEvent::Phase::down, frame(name).center()});
        // Holding still for this long turns the touch into a carry.
        advance(0.5);
    }
    void move(Point to) {
        scene->pointer({PointerEvent::Phase::move, to});
        // Lets the views rebuild, so that the next check sees the new state.
        mainQueue().settle();
    }
    void letGo(Point at) {
        scene->pointer({PointerEvent::Phase::up, at});
        mainQueue().settle();
    }
    std::shared_ptr<Teams> teams = make<Teams>();
};

TEST_F(CarryTest, ALoadFollowsTheFingerToItsPlace) {
    lift("player 1");
    EXPECT_TRUE(shows("bin"));
    // The place takes it where nothing is drawn, too.
    Point empty = frame("column").center() + Point{100, 50};
    // The column is 300 by 200, so 100 right and 50 down of its centre is still inside, but away
    // from its text at the top.
    move(empty);
    EXPECT_TRUE(shows("take"));
    Surface seen(scene->size(), 1);
    seen.show(scene->picture());
    Point beside = empty + Point{0, 15};  // not on a letter
    // The stride counts bytes and a pixel has four, hence the division. Red is in bits 16 to 23,
    // blue in the lowest eight.
    std::uint32_t pixel = seen.pixels()[int(beside.y) * seen.stride() / 4 + int(beside.x)];
    EXPECT_GT(pixel >> 16 & 255, 220u) << "the card is lifted in front of all";
    EXPECT_LT(pixel & 255, 90u) << "in its full colour";
    letGo(empty);
    EXPECT_EQ(heard(), Log{"team 1"});
    EXPECT_TRUE(shows("title") && shows("team")) << outline();
}

TEST_F(CarryTest, ItEndsWhereverItIsLetGo) {
    lift("player 1");
    move({-50, 2000});
    letGo({-50, 2000});
    EXPECT_TRUE(shows("title")) << "beside the window";

    lift("player 1");
    // A cancel has no place of its own, so it must end the carry without a drop.
    scene->pointer({PointerEvent::Phase::cancel, {}});
    mainQueue().settle();
    EXPECT_TRUE(shows("title")) << "when the window loses the finger";

    // A live update takes the card away; what is under the finger stays there.
    lift("player 1");
    teams->players = {2};
    mainQueue().settle();
    EXPECT_TRUE(shows("bin") && !shows("player 1"));
    // The payload was taken before the card vanished, so the column still receives "1". The log
    // holds nothing else: the two carries before ended without a drop.
    letGo(frame("column").center());
    EXPECT_EQ(heard(), Log{"team 1"});
    EXPECT_TRUE(shows("title"));
}

TEST_F(CarryTest, TheListScrollsWhenSomethingIsCarriedToItsEdge) {
    lift("player 1");
    Rect list = frame("list");
    Point edge{list.center().x, list.bottom() - 5};
    move(edge);
    // The finger rests 5 points above the list's lower edge while time passes; the scrolling has
    // to go on without further moves.
    advance(10);
    // Looked up after scrolling, because "last" starts out below a block 2000 points high.
    letGo(frame("last").center());
    EXPECT_EQ(heard(), Log{"last 1"});
}

}  // namespace
}  // namespace platform
