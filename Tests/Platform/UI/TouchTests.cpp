#include <random>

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

struct Order : Component<Order> {
    View body(Context& context) const {
        auto dropped = context.state("nothing");
        return vstack(
            {text("card").padding(20).background(Color::red).draggable([] { return "{\"id\":7}"; }),
             text("has " + dropped())
                 .padding(40)
                 .background(Color::blue)
                 .dropTarget([=](const std::string& payload, Point) { return dropped = payload, true; })});
    }
};

TEST_F(TouchTest, CarryingSomethingToItsPlace) {
    show(Order{});
    Point from = frame("card").center(), to = frame("has nothing").center();
    scene->pointer({PointerEvent::Phase::down, from});
    advance(0.5);
    scene->pointer({PointerEvent::Phase::move, to});
    scene->pointer({PointerEvent::Phase::up, to});
    EXPECT_TRUE(shows("has {\"id\":7}")) << outline();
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
