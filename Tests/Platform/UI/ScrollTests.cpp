/*
 * Checks scrolling on a test screen: jumping to rows, flinging, snapping, paging, pulling to
 * refresh, and what rows out of sight keep or report. The tests build long lists from small
 * components, move them by scroll, drag or raw pointer events, pass time by hand, and then read
 * frames and labels. Positive scrolling goes down the list. Several numbers rest on the heights of
 * the rows, 50 points for plain ones and 60 for those with state, and must change along with them.
 */
#include "Platform/UI/ScrollIndicators.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

View row(int i) {
    return text("row " + std::to_string(i)).frame(300, 50);
}

struct Jumping : Component<Jumping> {
    bool lazy;
    View body(Context& context) const {
        auto target = context.state(std::optional<Identifier>());
        View rows = forEach(200, [](int i) { return row(i).id(i); });
        return vstack({button("Jump", [=] { target = Identifier(150); }),
                       scrollView({.scrollTo = target}, lazy ? lazyVStack({rows}) : vstack({rows}))
                           .accessibilityIdentifier("list")});
    }
};

TEST_F(ScreenTest, AScrollViewFindsARowByItsId) {
    for (bool lazy : {false, true}) {
        close();
        show(Jumping{.lazy = lazy});
        tap("Jump");
        EXPECT_NEAR(frame("row 150").center().y, frame("list").center().y, 1) << outline();
        // The same id may be asked for again.
        scroll(-3000);
        tap("Jump");
        EXPECT_NEAR(frame("row 150").center().y, frame("list").center().y, 1);
    }
}

TEST_F(ScreenTest, WhatScrollsShowsHowFarUnlessNobodyWantsToKnow) {
    // The bool serves as the index: items[0] counts the picture without the indicator and items[1]
    // the one with it, which must have a single item more.
    std::size_t items[2];
    for (bool shown : {false, true}) {
        close();
        show(vstack({list({forEach(200, row)})}).environment(ScrollIndicators{.shown = shown}));
        scroll(100);
        items[shown] = scene->picture().items.size();
    }
    EXPECT_EQ(items[true], items[false] + 1);
}

TEST_F(ScreenTest, AFlingMovesWithEachPictureOfAQuickDisplay) {
    constexpr double frame = 1.0 / 120;
    show(list({forEach(300, row)}));
    Point at{195, 700};
    scene->pointer({PointerEvent::Phase::down, at});
    // The finger moves 40 points in 1/120 of a second, so it lifts at 4800 points a second.
    for (int i = 1; i <= 5; ++i) {
        advance(frame);
        scene->pointer({PointerEvent::Phase::move, at - Point{0, i * 40.0}});
    }
    scene->pointer({PointerEvent::Phase::up, at - Point{0, 200}});
    std::string last;
    for (int i = 0; i < 30; ++i) {
        advance(frame);
        scene->nextFrame();
        // Here exchange stores the present outline and returns the one before, so two frames in a
        // row that look alike fail. The first comparison is with an empty string.
        EXPECT_NE(std::exchange(last, outline()), outline()) << "frame " << i;
    }
}

// Nobody knows yet how long the new rows are.
struct Growing : Component<Growing> {
    View body(Context& context) const {
        auto target = context.state(std::optional<Identifier>());
        auto count = context.state(5);
        // Heights jump about between 20 and 272: row 6 has 36 % 31 = 5, so 20 + 45 = 65. Where a
        // row stands therefore does not follow from its number alone.
        auto row = [](int i) { return text("row " + std::to_string(i)).frame(300, 20.0 + i * i % 31 * 9); };
        // The new count is written before it is read, so 5 rows become 55 and the target is 54, a
        // row that did not exist before the tap.
        return vstack({button("Add", [=] { count = count() + 50, target = Identifier(count() - 1); }),
                       button("Add many", [=] { count = 10'000, target = Identifier(5'000); }),
                       button("Foot", [=] { target = Identifier(std::string("foot")); }),
                       scrollView({.scrollTo = target}, lazyVStack({text("title"), forEach(count(), row),
                                                                    text("the end").id("foot").padding()}))
                           .accessibilityIdentifier("list")});
    }
};

TEST_F(ScreenTest, ARowThatHasJustComeIsFound) {
    show(Growing{});
    for (int last : {54, 104, 154}) {
        tap("Add");
        EXPECT_TRUE(shows("row " + std::to_string(last))) << outline();
    }
    tap("Add many");
    EXPECT_NEAR(frame("row 5000").center().y, frame("list").center().y, 1) << outline();
    tap("Foot");
    EXPECT_TRUE(shows("the end")) << outline();
}

struct Remembering : Component<Remembering> {
    int number;
    View body(Context& context) const {
        auto open = context.state(false);
        auto typed = context.state("");
        return vstack(
                   {button((open() ? "close " : "open ") + std::to_string(number), [=] { open = !open(); }),
                    number % 10 ? View() : textField("say " + std::to_string(number), typed)})
            .frame({.height = 60});
    }
};

TEST_F(ScreenTest, ARowFarAwayKeepsItsStateAndNothingElse) {
    // The 1000 odd rows have state, and none of them has a field, since no odd number divides by
    // ten. They take 60,000 points and the even ones 50,000, so 200 scrolls of 600 reach the end.
    show(list({forEach(2000, [](int i) { return i % 2 ? View(Remembering{.number = i}) : row(i); })}));
    int before = Node::count();
    tap("open 1");
    for (int i = 0; i < 200; ++i) scroll(600);
    EXPECT_TRUE(shows("open 1999"));
    EXPECT_LT(Node::count(), before + 1200) << "one for each that has some";
    scroll(-1'000'000);
    EXPECT_TRUE(shows("close 1"));
}

TEST_F(ScreenTest, ARowInWhichSomebodyTypesStays) {
    show(list({forEach(2000, [](int i) { return Remembering{.number = i}; })}));
    tap("say 0");
    // At 60 points a row this is over 300 rows away, and the typing must still reach the field
    // that was tapped.
    scroll(20'000);
    EXPECT_FALSE(shows("say 0"));
    type("hello");
    scroll(-20'000);
    EXPECT_TRUE(shows("hello")) << outline();
}

// The player's own row in a long table, which is shown at the edge while it is out of sight.
struct Table : Component<Table> {
    SharedList<std::string> names;
    View body(Context& context) const {
        auto missing = context.state(false);
        View rows = list({forEach(names, [](const std::string& name) { return text(name).frame(300, 50); })});
        return rows
            .onFrameChange(std::string("player 300"),
                           [=](std::optional<Rect> row) {
                               // No rectangle means that the row is not in the table. Otherwise it
                               // is out of sight when it starts below the screen or ends above it.
                               missing = !row || row->y >= screen().size().height || row->bottom() <= 0;
                           })
            .overlay(missing() ? text("300th: you") : View(), Alignment::bottom);
    }
};

TEST_F(ScreenTest, ARowTellsItsPlaceBeforeItIsBuilt) {
    std::vector<std::string> names;
    for (int i = 0; i < 500; ++i) names.push_back("player " + std::to_string(i));
    show(Table{.names = names});
    EXPECT_TRUE(shows("300th: you"));
    // Row 300 starts at 15,000 points, so this leaves it 400 below the top of the list; 2000 more
    // carry it out above.
    scroll(300 * 50 - 400);
    EXPECT_TRUE(shows("player 300"));
    EXPECT_FALSE(shows("300th: you"));
    scroll(2000);
    EXPECT_TRUE(shows("300th: you"));
    names.resize(20);
    show(Table{.names = names});
    EXPECT_TRUE(shows("300th: you")) << "it has left the table";
}

TEST_F(ScreenTest, WhatHasGoneHearsOfNoPlaceAnyMore) {
    int told = 0;
    View row = text("row").frame(100, 100).id(1).onFrameChange(1, [&](std::optional<Rect>) { told++; });
    auto page = [&](const View& below) { return vstack({text("title").frame(100, 100), below}); };
    show(page(row));
    EXPECT_EQ(told, 1);
    show(page({}));  // where it stood is elsewhere now
    EXPECT_EQ(told, 1);
}

TEST_F(ScreenTest, ARowThatNeverStoodAnywhereTellsNoPlace) {
    // Starts out filled, so the test passes only if the row was really reported, with an empty
    // place.
    std::optional<Rect> told = Rect();
    show(firstThatFits({text("short"), list({forEach(5, row)})})
             .onFrameChange(std::size_t(3), [&](std::optional<Rect> place) { told = place; }));
    EXPECT_FALSE(told);
}

TEST_F(ScreenTest, ARowThatWasOnlyPassedByBeginsWhenItIsSeen) {
    PassthroughSubject<int> news;
    int heard = 0;
    auto shelf = [&](int) {
        auto cell = [&](int i) { return Remembering{.number = i}.onReceive(news, [&](int) { heard++; }); };
        return scrollView({.axis = Axis::horizontal}, lazyHStack({forEach(3, cell)})).frame({.height = 60});
    };
    // The list is asked for shelf 900, some 54,000 points down, and is then taken back to the top.
    // The three cells of a shelf seen there must be listening by then, hence at least 3.
    std::optional<Identifier> target = std::size_t(900);
    Binding<std::optional<Identifier>> scrollTo([&] { return target; }, [&](auto next) { target = next; });
    show(scrollView({.scrollTo = scrollTo}, lazyVStack({forEach(1000, shelf)})));
    scroll(-1'000'000);
    heard = 0;
    news.send(1);
    EXPECT_GE(heard, 3);
}

TEST_F(ScreenTest, AFingerThatStopsAListTapsNothing) {
    std::string tapped;
    show(list({forEach(
        300, [&](int i) { return row(i).contentShape().onTap([&, i] { tapped = std::to_string(i); }); })}));
    Point at{195, 700};
    scene->pointer({PointerEvent::Phase::down, at});
    // Moving 60 points in each hundredth of a second leaves the list flying when the finger lifts.
    // The tap that follows stops it and must count for nothing; the same tap on the resting list
    // goes through.
    for (int i = 1; i <= 5; ++i) {
        advance(0.01);
        scene->pointer({PointerEvent::Phase::move, at - Point{0, i * 60.0}});
    }
    scene->pointer({PointerEvent::Phase::up, at - Point{0, 300}});
    std::string flung = outline();
    advance(0.1);
    tap(at);
    std::string stopped = outline();
    EXPECT_NE(stopped, flung);
    EXPECT_EQ(tapped, "");
    advance(1);
    EXPECT_EQ(outline(), stopped);
    tap(at);
    EXPECT_NE(tapped, "");
}

struct Feed : Component<Feed> {
    int* refreshed;
    View body(Context& context) const {
        auto sheet = context.state(false);
        View carousel = scrollView({.axis = Axis::horizontal}, hstack({forEach(9, row)}));
        return list({button("open", [=] { sheet = true; }), carousel.accessibilityIdentifier("carousel"),
                     scrollView(vstack({forEach(20, row)}))
                         .frame({.height = 100})
                         .accessibilityIdentifier("inner"),
                     forEach(30, row)})
            .sheet(sheet, [] { return list({text("top of the sheet").frame(300, 200), forEach(30, row)}); })
            .refreshable([this]() -> Async<> {
                // What the sleep returns is not looked at, so a wait that is cut short still goes
                // on to the count. NobodyRefreshesAPageThatHasGone rests on this.
                co_await sleepFor(2);
                ++*refreshed;
            });
    }
};

TEST_F(ScreenTest, PullingDownRefreshes) {
    int refreshed = 0;
    show(Feed{.refreshed = &refreshed});
    double top = frame("open").y;
    drag("open", {0, 40});
    advance(3);
    EXPECT_EQ(refreshed, 0) << "not far enough";
    // A pull of 40 points did not suffice, but 100 do. The next pull comes while this refresh
    // still sleeps its 2 seconds, so it must not start another.
    drag("open", {0, 100});
    EXPECT_GT(frame("open").y, top + 20) << "there must be room for the sign";
    drag("open", {0, 100});
    advance(1);
    EXPECT_EQ(refreshed, 0);
    EXPECT_GT(frame("open").y, top + 20);
    advance(3);
    EXPECT_EQ(refreshed, 1) << "one at a time";
    EXPECT_EQ(frame("open").y, top);

    scroll(200);
    // Scrolled down by 200, a pull of 100 leaves the list 100 short of its top, so nothing is
    // pulled beyond it.
    drag(Point{200, 400}, {0, 100});
    advance(3);
    EXPECT_EQ(refreshed, 1) << "it only scrolled back";
}

TEST_F(ScreenTest, OnlyThePageItselfIsRefreshedByPulling) {
    int refreshed = 0;
    show(Feed{.refreshed = &refreshed});
    // This goes mostly sideways, though its 120 points down would be enough on the page itself.
    drag("carousel", {-150, 120});
    drag("inner", {0, 100});
    tap("open");
    drag("top of the sheet", {0, 100});
    advance(3);
    EXPECT_EQ(refreshed, 0);
}

TEST_F(ScreenTest, NobodyRefreshesAPageThatHasGone) {
    int refreshed = 0;
    show(Feed{.refreshed = &refreshed});
    drag("open", {0, 100});
    advance(0.5);
    show(text("another page"));
    // Just 0.6 of the 2 seconds have passed, so the count can come only from a wait that ended
    // early.
    advance(0.1);
    EXPECT_EQ(refreshed, 1) << "it waits no longer";
}

struct Turning : Component<Turning> {
    std::vector<std::string>* log;
    View body(Context& context) const {
        auto page = context.state(0);
        auto view = [this](const std::string& name) {
            return View(Color::yellow).overlay(text(name)).onAppear([=, this] { log->push_back(name); });
        };
        return vstack({pagedTabs(page, {view("one"), view("two"), view("three")}),
                       text("at " + std::to_string(page())), button("Last", [=] { page = 2; })});
    }
};

TEST_F(ScreenTest, PagesTurnBySwipeAndBySelection) {
    std::vector<std::string> log;
    show(Turning{.log = &log});
    EXPECT_EQ(log, (std::vector<std::string>{"one"}));
    drag("one", {-60, 0});
    EXPECT_TRUE(shows("at 0")) << "too short a way";
    drag("one", {-250, 0});
    EXPECT_TRUE(shows("at 1") && shows("two") && !shows("one")) << outline();
    tap("Last");
    EXPECT_TRUE(shows("three"));
    EXPECT_EQ(log.back(), "three");
}

TEST_F(ScreenTest, APageTurnsBackWhenSomethingComesInFrontOfTheFinger) {
    auto asked = make<StateCell<bool>>(false);
    // The selection is a constant 0, so the page must return to exactly where it was. The cell
    // outside the view lets the test open the sheet while the finger is still down.
    show(pagedTabs(Binding<int>::constant(0), {text("one"), text("two")}).sheet(State<bool>(asked), [] {
        return text("Question");
    }));
    const Rect page = frame("one");
    scene->pointer({PointerEvent::Phase::down, page.center()});
    scene->pointer({PointerEvent::Phase::move, page.center() - Point{150, 0}});
    mainQueue().settle();
    EXPECT_LT(frame("one").x, page.x);
    asked->write(true);
    mainQueue().settle();
    scene->pointer({PointerEvent::Phase::up, page.center() - Point{150, 0}});
    asked->write(false);
    advance(1);
    EXPECT_EQ(frame("one"), page);
}

TEST_F(ScreenTest, ASnappingStripRestsOnACard) {
    // Cards of 200 with gaps of 10 have their centres at 100, 310 and 520. The drag takes card 1
    // to 180, and snapping brings it to 195, the middle of the screen.
    show(scrollView({.axis = Axis::horizontal, .snap = Snap::views},
                    lazyHStack({.spacing = 10}, {forEach(20, [](int i) {
                                   return text("card " + std::to_string(i)).frame(200, 100);
                               })})));
    drag("card 1", {-130, 0});
    advance(2);
    EXPECT_NEAR(frame("card 1").center().x, 195, 0.5) << outline();
    // Two notches make 96 points, less than half of the 210 to the next card, and yet it is the
    // next one that comes to rest.
    for (int notch = 0; notch < 2; ++notch) scene->scroll({frame("card 1").center(), {-48, 0}});
    advance(2);
    EXPECT_NEAR(frame("card 2").center().x, 195, 0.5) << outline();
}

// Its cards follow where they stand.
struct Shelf : Component<Shelf> {
    View body(Context&) const {
        auto card = [](int i) {
            // The width follows from the card's own place, a tenth of x but at least 1: at x 200
            // it is 20. Moving the strip thus changes the layout inside its cards.
            View place = geometryReader([](const Geometry& geometry) {
                return View(Color::white).frame({.width = std::max(1.0, geometry.frame().x / 10)});
            });
            return text("card " + std::to_string(i)).frame(200, 100).background(place);
        };
        return scrollView({.axis = Axis::horizontal, .snap = Snap::views}, lazyHStack({forEach(20, card)}));
    }
};

TEST_F(ScreenTest, AStripThatMovesMayGoFarOutOfSight) {
    show(list({Shelf(), forEach(300, row)}));
    const Point strip = frame("card 0").center();
    // First the strip goes out of sight right after it was pushed, then after a second of rest.
    for (bool rests : {false, true}) {
        scene->scroll({strip, {-48, 0}});
        if (rests) advance(1);
        for (int i = 0; i < 3; ++i) scroll(800);
        EXPECT_FALSE(shows("card 1"));
        advance(1);
        scroll(-1'000'000);
        EXPECT_TRUE(shows("card 1")) << outline();
    }
}

TEST_F(ScreenTest, LinksOpenInTheirSurroundings) {
    std::string opened;
    int tapped = 0;
    show(markdown("Read the **rules** [here](https://rules.example) first")
             .openURL([&](const std::string& url) { opened = url; })
             .onTap([&] { ++tapped; }));
    Rect line = frame("Read");
    // The points are fractions of the line: 0.05 lies on plain text, where the tap goes to onTap,
    // and 0.66 on the link, which keeps the tap for itself, so the count stays at 1.
    tap(line.at({0.05, 0.5}));
    EXPECT_EQ(opened, "");
    EXPECT_EQ(tapped, 1);
    tap(line.at({0.66, 0.5}));
    EXPECT_EQ(opened, "https://rules.example");
    EXPECT_EQ(tapped, 1);
}

}  // namespace
}  // namespace platform
