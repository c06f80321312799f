#include <random>

#include "Platform/UI/Drawing/Surface.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

using Log = std::vector<std::string>;

struct TouchTest : ScreenTest {
    Log log;
    Action note(const std::string& what) {
        return [this, what] { log.push_back(what); };
    }
    // What has happened since the last question.
    Log heard() { return std::exchange(log, {}); }
};

TEST_F(TouchTest, OneTapHasOneEffect) {
    auto label = [](const char* name) { return text(name).padding(20).background(Color::yellow); };
    show(vstack({
        // A button in a row that can be tapped, in a card that can be tapped.
        vstack({hstack({label("name"), button(label("button"), note("button")),
                        button(label("off"), note("off")).disabled()})
                    .onTap(note("row")),
                label("title")})
            .padding(5)
            .background(Color::red)
            .onTap(note("card")),
        // Beside the child's own, and before it.
        button(label("beside"), note("own")).onTap(Precedence::simultaneous, note("as well")),
        button(label("before"), note("own")).onTap(Precedence::high, note("first")),
        // Taken away.
        label("hidden").onTap(note("hidden")).opacity(0),
        label("deaf").onTap(note("deaf")).allowsHitTesting(false),
        label("disabled").onTap(note("disabled")).disabled(),
    }));
    std::vector<std::pair<const char*, Log>> taps{
        {"button", {"button"}}, {"name", {"row"}},     {"title", {"card"}},
        {"off", {"row"}},       {"before", {"first"}}, {"beside", {"own", "as well"}},
        {"hidden", {}},         {"deaf", {}},          {"disabled", {}},
    };
    for (auto& [name, expected] : taps) {
        tap(name);
        auto now = heard();
        std::ranges::sort(now, std::greater());
        EXPECT_EQ(now, expected) << name;
    }
}

TEST_F(TouchTest, EmptyPartsLetTapsThrough) {
    auto bar = [&](View bar) {
        return bar.frame(300, 100).accessibilityIdentifier("bar").onTap(note("bar"));
    };
    auto over = [&](View front, Point at = {150, 50}) {
        show(zstack({View(Color::black.opacity(0.3)).onTap(note("backdrop")), front}));
        tap(frame("bar").origin() + at);
        return heard();
    };
    EXPECT_EQ(over(bar(hstack({text("left"), spacer(), text("right")}))), (Log{"backdrop"}));
    EXPECT_EQ(over(bar(hstack({text("left"), spacer(), text("right")}).contentShape())), (Log{"bar"}));
    EXPECT_EQ(over(bar(View(Color::clear))), (Log{"backdrop"}));
    EXPECT_EQ(over(bar(View(Color::black.opacity(0.001)))), (Log{"bar"}));
    EXPECT_EQ(over(bar(circle().fill(Color::red)).offset(0, 90)), (Log{"bar"}));
    EXPECT_EQ(over(bar(circle().fill(Color::red)).offset(0, 90), {5, 5}), (Log{"backdrop"}));
    // In front is what is seen in front, whatever the order.
    EXPECT_EQ(over(zstack({bar(Color::red).zIndex(1), View(Color::blue).onTap(note("blue"))})), (Log{"bar"}));
}

TEST_F(TouchTest, ButtonsActWhenLeftInside) {
    show(vstack({button(text("Pay").padding(20), note("paid")).buttonStyle([](const ButtonFace& face) {
        return vstack(
            {face.label, face.pressed ? text("down") : View(), face.enabled ? View() : text("off")});
    })}));
    Point at = frame("Pay").center();
    scene->pointer({PointerEvent::Phase::down, at});
    EXPECT_TRUE(shows("down"));
    scene->pointer({PointerEvent::Phase::move, at + Point{0, 200}});
    EXPECT_FALSE(shows("down"));
    scene->pointer({PointerEvent::Phase::up, at + Point{0, 200}});
    EXPECT_EQ(heard(), Log{});
    tap("Pay");
    EXPECT_EQ(heard(), Log{"paid"});
    EXPECT_FALSE(shows("down"));
}

TEST_F(TouchTest, HoldingAndDragging) {
    show(vstack({
        button("plus", note("plus"))
            .onLongPress({.duration = 0.3, .precedence = Precedence::simultaneous}, note("held")),
        button("menu", note("plain")).onLongPress(note("long")),
        scrollView(vstack({forEach(30,
                                   [this](int i) {
                                       return button(text("row " + std::to_string(i)).frame(200, 40),
                                                     note("row"));
                                   })}))
            .frame({.height = 200}),
        View(Color::red)
            .frame(300, 60)
            .accessibilityIdentifier("slider")
            .onDrag({
                .changed = [this](const DragValue&) { log = {"dragging"}; },
                .ended =
                    [this](const DragValue& drag) { log.push_back(std::to_string(int(drag.translation.x))); },
            }),
    }));
    press("plus", 1);
    EXPECT_EQ(heard(), (Log{"held", "plus"})) << "the button still acts when it is left";
    press("menu", 1);
    EXPECT_EQ(heard(), (Log{"long"}));
    press("menu", 0.1);
    EXPECT_EQ(heard(), (Log{"plain"}));
    drag("slider", {50, 0});
    EXPECT_EQ(heard(), (Log{"dragging", "50"}));
    double before = frame("row 3").y;
    drag("row 3", {0, -60});
    EXPECT_EQ(frame("row 3").y, before - 60) << "the drag scrolls";
    EXPECT_EQ(heard(), Log{}) << "and taps nothing";
}

TEST_F(TouchTest, WhereNothingScrollsTheFingerMeansWhatLiesAround) {
    View card = scrollView(text("short").frame(300, 50)).frame({.height = 100});
    show(scrollView(vstack({card, View(Color::red).frame(300, 2000)})));
    double before = frame("short").y;
    drag("short", {0, -60});
    EXPECT_EQ(frame("short").y, before - 60);
}

TEST_F(TouchTest, AnActionMayCloseItsWindow) {
    show(vstack(
        {button("Close", [this] { scene.reset(); }).onTap(Precedence::simultaneous, note("as well"))}));
    Point at = frame("Close").center();
    Scene* shown = scene.get();
    shown->pointer({PointerEvent::Phase::down, at});
    shown->pointer({PointerEvent::Phase::up, at});
    mainQueue().settle();
    EXPECT_EQ(Node::count(), 0);
}

struct Buying : Component<Buying> {
    View body(Context& context) const {
        auto open = context.state(false);
        auto paid = context.state(0);
        return vstack({button(text("Join").frame(200, 60), [=] { open = true; })}).fullScreenCover(open, [=] {
            return button(text("Pay " + std::to_string(paid())).frame(200, 60), [=] { paid = paid() + 1; });
        });
    }
};

TEST_F(TouchTest, ADoubleClickDoesNotReachWhatTheFirstClickBrought) {
    show(Buying{});
    auto click = [&](bool again) {
        Point at = Rect({}, scene->size()).center();
        scene->pointer({PointerEvent::Phase::down, at, again});
        scene->pointer({PointerEvent::Phase::up, at});
        mainQueue().settle();
    };
    for (bool again : {false, true, true}) click(again);
    EXPECT_TRUE(shows("Pay 0")) << outline();
    for (bool again : {false, true, true}) click(again);
    EXPECT_TRUE(shows("Pay 3")) << "the same button may be pressed quickly";
}

TEST_F(TouchTest, HoldingGoesOnUntilTheFingerLeaves) {
    struct Steps : Component<Steps> {
        View body(Context& context) const {
            auto amount = context.state(0);
            auto covered = context.state(false);
            auto add = [=](int more) {
                amount = std::min(90, amount() + more);
                if (amount() == 60) covered = true;
            };
            return vstack({
                              text("has " + std::to_string(amount())),
                              button(text("+").frame(60, 60), [=] { add(1); }).whileHeld([=] { add(2); }),
                          })
                .fullScreenCover(covered, [=] { return button("OK", [=] { covered = false; }); });
        }
    };
    show(Steps{});
    auto amount = [&] { return find("has ") ? outline().substr(outline().find("has ") + 4, 2) : ""; };
    tap("+");
    EXPECT_EQ(amount(), "1\"") << "a tap is one step";
    press("+", 1.05);
    EXPECT_EQ(amount(), "17") << "ten times a second after a fifth of one, and nothing for the release";
    Point at = frame("+").center();
    scene->pointer({PointerEvent::Phase::down, at});
    advance(0.55);
    scene->pointer({PointerEvent::Phase::move, at + Point{0, 50}});
    advance(5);
    EXPECT_EQ(amount(), "23") << "it ends where the finger slides off";
    scene->pointer({PointerEvent::Phase::up, at + Point{0, 50}});
    tap("+");
    press("+", 10);
    tap("OK");
    EXPECT_EQ(amount(), "60") << "and where something covers the button";
}

TEST_F(TouchTest, APageScrollsUnderCardsThatAreSwiped) {
    View card =
        View(Color::red)
            .frame(300, 100)
            .accessibilityIdentifier("card")
            .onDrag({.axis = Axis::horizontal, .ended = [this](const DragValue&) { note("swiped")(); }});
    show(scrollView(vstack({card, View(Color::blue).frame(300, 2000)})));
    double before = frame("card").y;
    drag("card", {60, 10});
    EXPECT_EQ(heard(), Log{"swiped"});
    EXPECT_EQ(frame("card").y, before);
    drag("card", {10, -60});
    EXPECT_EQ(heard(), Log{});
    EXPECT_EQ(frame("card").y, before - 60);
}

struct Offer : ObservableObject {
    Published<int> stake{this, 10};
};

TEST_F(TouchTest, ATouchMeetsWhatIsThereNow) {
    struct Join : Component<Join> {
        std::shared_ptr<Offer> offer;
        Log* log;
        View body(Context&) const {
            std::string stake = std::to_string(offer->stake());
            return button("Join", [=, this] { log->push_back(stake); }).disabled(offer->stake() > 20);
        }
    };
    auto offer = make<Offer>();
    show(Join{.offer = offer, .log = &log});
    Point at = frame("Join").center();
    for (int stake : {20, 30}) {
        offer->stake = stake;
        scene->pointer({PointerEvent::Phase::down, at});
        scene->pointer({PointerEvent::Phase::up, at});
    }
    EXPECT_EQ(heard(), Log{"20"});
}

TEST_F(TouchTest, WhatComesInFrontTakesTheFingerAway) {
    struct Paying : Component<Paying> {
        std::shared_ptr<Offer> offer;
        Log* log;
        View body(Context&) const {
            auto moved = [=, this](const DragValue& drag) {
                log->push_back(std::to_string(int(drag.translation.x)));
            };
            Binding<bool> alert([=, this] { return offer->stake() > 10; }, [](bool) {});
            return vstack({
                              button(text("Pay").frame(200, 60), [=, this] { log->push_back("paid"); }),
                              View(Color::red)
                                  .frame(300, 60)
                                  .accessibilityIdentifier("slider")
                                  .onDrag({.changed = moved, .ended = moved}),
                          })
                .fullScreenCover(alert, [] { return text("The stake has changed"); });
        }
    };
    for (const char* touched : {"Pay", "slider"}) {
        auto offer = make<Offer>();
        close();
        show(Paying{.offer = offer, .log = &log});
        Point at = frame(touched).center();
        scene->pointer({PointerEvent::Phase::down, at});
        scene->pointer({PointerEvent::Phase::move, at + Point{40, 0}});
        offer->stake = 20;
        mainQueue().settle();
        scene->pointer({PointerEvent::Phase::move, at + Point{80, 0}});
        scene->pointer({PointerEvent::Phase::up, at + Point{80, 0}});
    }
    EXPECT_EQ(heard(), (Log{"40", "0"})) << "nothing is paid, and the slider is back where it was";
}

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
        advance(0.5);
    }
    void move(Point to) {
        scene->pointer({PointerEvent::Phase::move, to});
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
    move(empty);
    EXPECT_TRUE(shows("take"));
    Surface seen(scene->size(), 1);
    seen.show(scene->picture());
    Point beside = empty + Point{0, 15};  // not on a letter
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
    scene->pointer({PointerEvent::Phase::cancel, {}});
    mainQueue().settle();
    EXPECT_TRUE(shows("title")) << "when the window loses the finger";

    // A live update takes the card away; what is under the finger stays there.
    lift("player 1");
    teams->players = {2};
    mainQueue().settle();
    EXPECT_TRUE(shows("bin") && !shows("player 1"));
    letGo(frame("column").center());
    EXPECT_EQ(heard(), Log{"team 1"});
    EXPECT_TRUE(shows("title"));
}

TEST_F(CarryTest, TheListScrollsWhenSomethingIsCarriedToItsEdge) {
    lift("player 1");
    Rect list = frame("list");
    Point edge{list.center().x, list.bottom() - 5};
    move(edge);
    advance(10);
    letGo(frame("last").center());
    EXPECT_EQ(heard(), Log{"last 1"});
}

struct SignUp : Component<SignUp> {
    enum Field { name, amount };
    Log* log;

    View body(Context& context) const {
        auto focus = context.state(std::optional<Field>(name));
        auto typedName = context.state("");
        auto typedAmount = context.state("");
        return vstack({
                          textField("Name", typedName).focused(focus, name).onSubmit([=] { focus = amount; }),
                          // Only digits stay.
                          textField("Amount", typedAmount)
                              .focused(focus, amount)
                              .onChange(typedAmount(),
                                        [=](std::string text) {
                                            std::erase_if(text, [](char letter) {
                                                return letter < '0' || letter > '9';
                                            });
                                            typedAmount = text;
                                        }),
                          button("Done", [=] { focus = std::nullopt; }),
                          text(typedName() + ":" + typedAmount()),
                      })
            .onReceive(keyboard().willShow(), [=, this] { log->push_back("keyboard"); })
            .onReceive(keyboard().willHide(), [=, this] { log->push_back("no keyboard"); });
    }
};

TEST_F(TouchTest, TypingFollowsTheFocus) {
    show(SignUp{.log = &log});
    EXPECT_TRUE(is("focused", "Name"));
    type("Annä");
    press(Key::backspace);
    press(Key::left);
    type("-");
    press(Key::enter);
    EXPECT_TRUE(is("focused", "Amount")) << outline();
    type("1x2");
    EXPECT_TRUE(shows("An-n:12")) << outline();
    press(Key::tab);
    EXPECT_TRUE(is("focused", "An-n"));
    tap("Done");
    EXPECT_FALSE(scene->typing());
    tap("12");
    EXPECT_TRUE(scene->typing());
    keyboard().dismiss();
    EXPECT_FALSE(scene->typing());
}

struct Presenting : Component<Presenting> {
    Log* log;
    View body(Context& context) const {
        auto first = context.state(false);
        auto item = context.state(std::optional<std::string>());
        return vstack({button("Open", [=] { first = true; }), text("screen")})
            .onTap([=, this] { log->push_back("below"); })
            .sheet(first,
                   [=, this] { return Sheet{.log = log, .next = [=] { first = false, item = "second"; }}; },
                   {.onDismiss = [=, this] { log->push_back("sheet closed"); }})
            .fullScreenCover(item,
                             [=](const std::string& title) { return vstack({text(title), Closing{}}); });
    }
    struct Sheet : Component<Sheet> {
        Log* log;
        Action next;
        View body(Context& context) const {
            auto count = context.state(0);
            return vstack({button("count " + std::to_string(count()), [=] { count = count() + 1; }),
                           button("Next", next), text("bare")})
                .onDisappear([=, this] { log->push_back("left at " + std::to_string(count())); });
        }
    };
    struct Closing : Component<Closing> {
        View body(Context& context) const {
            return button("Close", context.environment<DismissAction>().dismiss);
        }
    };
};

TEST_F(TouchTest, WhatIsPresentedStandsAboveUntilDismissed) {
    show(Presenting{.log = &log});
    tap("Open");
    EXPECT_FALSE(shows("screen")) << "only the sheet can be reached";
    tap("count");
    tap("bare");
    EXPECT_EQ(heard(), Log{});
    // One closes and another opens from the same tap.
    tap("Next");
    EXPECT_TRUE(shows("second")) << outline();
    auto closing = heard();
    EXPECT_TRUE(std::ranges::count(closing, "left at 1") && std::ranges::count(closing, "sheet closed"));
    tap("Close");
    EXPECT_TRUE(shows("screen"));
    tap("Open");
    EXPECT_TRUE(shows("count 0")) << "made anew for each presentation";
    close();
}

struct Nested : Component<Nested> {
    int depth;
    View body(Context& context) const {
        auto more = context.state(false);
        std::string here = std::to_string(depth);
        auto next = [=, this] { return Nested{.depth = depth + 1}; };
        View buttons = vstack(
            {button("Open from " + here, [=] { more = true; }),
             depth > 0 ? button("Close " + here, context.environment<DismissAction>().dismiss) : View()});
        return depth % 2 ? buttons.sheet(more, next) : buttons.fullScreenCover(more, next);
    }
};

TEST_F(TouchTest, EachPresentationClosesOnlyItself) {
    show(Nested{.depth = 0});
    for (const char* depth : {"0", "1", "2"}) tap(std::string("Open from ") + depth);
    for (const char* depth : {"3", "2", "1"}) {
        EXPECT_TRUE(shows(std::string("Open from ") + depth)) << outline();
        tap(std::string("Close ") + depth);
    }
    EXPECT_TRUE(shows("Open from 0"));
}

// Counts what lives: tasks, models, and what subscriptions hold.
struct Living {
    Living() { ++count; }
    Living(const Living&) { ++count; }
    ~Living() { --count; }
    static inline int count = 0;
};
struct Score : ObservableObject {
    Published<int> points{this, 0};
    Living living;
};

// A screen with a bit of everything, played by somebody without a plan.
struct Playground : Component<Playground> {
    View body(Context& context) const {
        auto rows = context.state(std::vector<int>{1, 2, 3});
        auto words = context.state("");
        auto open = context.state(false);
        auto covered = context.state(false);
        auto page = context.state(0);
        auto next = context.state(3);
        auto score = context.owned<Score>();
        return vstack({
                          textField("Words", words).padding(4),
                          hstack({button("Add",
                                         [=] {
                                             next = next() + 1;
                                             auto all = rows();
                                             all.push_back(next());
                                             rows = all;
                                         }),
                                  button("Turn",
                                         [=] {
                                             auto all = rows();
                                             std::ranges::reverse(all);
                                             rows = all;
                                         }),
                                  button("Sheet", [=] { open = true; }),
                                  button("Cover", [=] { covered = true; })}),
                          list({forEach(rows(),
                                        [=](int row) {
                                            return hstack({text(words() + std::to_string(row)), spacer(),
                                                           button("Drop",
                                                                  [=] {
                                                                      auto all = rows();
                                                                      std::erase(all, row);
                                                                      rows = all;
                                                                  })})
                                                .padding(10)
                                                .task([=]() -> Async<> {
                                                    Living task;
                                                    while (co_await sleepFor(1)) score->points = row;
                                                })
                                                .onReceive(score->points, [living = Living()](int) {})
                                                .onLongPress([=] { open = true; });
                                        })}),
                          pagedTabs(
                              page,
                              {Playing{}, textEditor(words),
                               scrollView(
                                   {.axis = Axis::horizontal, .snap = Snap::views},
                                   lazyHStack({forEach(
                                       50, [](int i) { return text(std::to_string(i)).frame(90, 90); })}))})
                              .frame({.height = 150}),
                      })
            .sheet(
                open,
                [=] {
                    return vstack({textField("In the sheet", words), button("Shut", [=] { open = false; })});
                },
                {.fitsContent = true})
            .fullScreenCover(covered,
                             [=] { return View(Playing{}).contentShape().onTap([=] { covered = false; }); });
    }
    struct Playing : Component<Playing> {
        View body(Context& context) const {
            auto at = context.state(Point());
            return geometryReader([=](const Geometry& geometry) {
                return circle()
                    .fill(Color::red)
                    .frame(80, 80)
                    .position(at().x, at().y)
                    .onDrag({
                        .changed = [=](const DragValue& drag) { at = drag.location; },
                        .ended = [=](const DragValue&) { at = Point{geometry.size.width / 2, 40}; },
                    });
            });
        }
    };
};

struct RandomPlay : ScreenTest, ::testing::WithParamInterface<unsigned> {};

TEST_P(RandomPlay, NothingBreaksAndNothingStays) {
    std::mt19937 random(GetParam());
    auto upTo = [&](int end) { return double(random() % unsigned(end)); };
    show(Playground{});
    for (int i = 0; i < 1250; ++i) {
        Point at{upTo(390), upTo(844)};
        switch (random() % 8) {
            case 0:
            case 1:
            case 2:
                tap(at);
                break;
            case 3:
                drag(at, {upTo(600) - 300, upTo(600) - 300});
                break;
            case 4:
                scene->scroll({at, {upTo(200) - 100, upTo(400) - 200}});
                break;
            case 5:
                scene->text({std::string(1, char('a' + random() % 26)), random() % 4 == 0});
                break;
            case 6:
                scene->key({Key(1 + random() % 11), 0, random() % 3 == 0});
                break;
            default:
                scene->pointer({PointerEvent::Phase(random() % 4), at});
                advance(upTo(2));
        }
        if (i % 50 == 0) scene->picture();
    }
    close();
    advance(2);
    EXPECT_EQ(Node::count(), 0);
    EXPECT_EQ(Living::count, 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, ::testing::Range(0u, 8u));

}  // namespace
}  // namespace platform
