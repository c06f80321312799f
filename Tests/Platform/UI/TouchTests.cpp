/*
 * Drives a scene with taps, holds, drags and raw pointer events, and checks which actions run, in
 * what order, and what the screen shows afterwards. Most actions append a word to the fixture's
 * log, either through note() or through a pointer to the log held by a component. heard() hands
 * the log over and empties it, so an expectation covers what has come since the previous question.
 * Touch points are computed from frame(), so a screen has to be shown before they can be taken.
 */
#include "Tests/Platform/UI/TouchTest.hpp"

namespace platform {
namespace {

// A tap belongs to the innermost view that can act on it. The disabled button therefore passes its
// tap on to the row around it, and the row keeps it from the card. The last three labels have
// nothing tappable around them, so their taps end nowhere.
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
        // The order in which simultaneous actions run is left open. Sorting downwards puts "own"
        // before "as well", as the table lists them.
        std::ranges::sort(now, std::greater());
        EXPECT_EQ(now, expected) << name;
    }
}

TEST_F(TouchTest, EmptyPartsLetTapsThrough) {
    // At 300 by 100, the default point {150, 50} below is the middle of the bar. In the stacks
    // that is the spacer between the two texts, not a letter.
    auto bar = [&](View bar) {
        return bar.frame(300, 100).accessibilityIdentifier("bar").onTap(note("bar"));
    };
    // Taps at a point measured from the bar's origin, with a backdrop behind it that catches
    // whatever the bar lets through. Each call shows a screen of its own and empties the log, so
    // the cases do not depend on each other.
    auto over = [&](View front, Point at = {150, 50}) {
        show(zstack({View(Color::black.opacity(0.3)).onTap(note("backdrop")), front}));
        tap(frame("bar").origin() + at);
        return heard();
    };
    EXPECT_EQ(over(bar(hstack({text("left"), spacer(), text("right")}))), (Log{"backdrop"}));
    EXPECT_EQ(over(bar(hstack({text("left"), spacer(), text("right")}).contentShape())), (Log{"bar"}));
    // A clear colour counts as empty, while the next case shows that an opacity of 0.001 is
    // already enough to catch a tap.
    EXPECT_EQ(over(bar(View(Color::clear))), (Log{"backdrop"}));
    EXPECT_EQ(over(bar(View(Color::black.opacity(0.001)))), (Log{"bar"}));
    // The offset has to move the frame and the touchable area together. If only one of them moved
    // by 90, the tap would miss the bar, which is just 100 high.
    EXPECT_EQ(over(bar(circle().fill(Color::red)).offset(0, 90)), (Log{"bar"}));
    // The circle leaves the corners of its frame empty, so {5, 5} is inside the bar's frame but
    // reaches the backdrop.
    EXPECT_EQ(over(bar(circle().fill(Color::red)).offset(0, 90), {5, 5}), (Log{"backdrop"}));
    // In front is what is seen in front, whatever the order.
    EXPECT_EQ(over(zstack({bar(Color::red).zIndex(1), View(Color::blue).onTap(note("blue"))})), (Log{"bar"}));
}

// The style writes "down" only while the button is pressed, which makes the pressed state visible
// to shows(). Sliding off ends that state and the release outside does nothing, yet the button
// must still work for the tap that follows.
TEST_F(TouchTest, ButtonsActWhenLeftInside) {
    show(vstack({button(text("Pay").padding(20), note("paid")).buttonStyle([](const ButtonFace& face) {
        return vstack(
            {face.label, face.pressed ? text("down") : View(), face.enabled ? View() : text("off")});
    })}));
    // Taken before the press, because the style adds a line while the button is down and that can
    // move the label.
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

// Sets a button's own action against a long press, a drag and a scroll view that start on the same
// spot. A simultaneous long press leaves the button's action alone, while one with the default
// precedence replaces it once the hold is long enough.
TEST_F(TouchTest, HoldingAndDragging) {
    show(vstack({
        button("plus", note("plus"))
            .onLongPress({.duration = 0.3, .precedence = Precedence::simultaneous}, note("held")),
        button("menu", note("plain")).onLongPress(note("long")),
        scrollView(vstack({forEach(30,
                                   [this](int i) {
                                       // The rows are buttons, so a drag that begins on one could
                                       // also be taken for a tap. Thirty rows of 40 in a height of
                                       // 200 leave plenty to scroll.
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
    // The hold is reported after 0.3 seconds and the button acts on release, hence "held" before
    // "plus".
    press("plus", 1);
    EXPECT_EQ(heard(), (Log{"held", "plus"})) << "the button still acts when it is left";
    press("menu", 1);
    EXPECT_EQ(heard(), (Log{"long"}));
    // A tenth of a second is too short for the long press, so the ordinary action runs.
    press("menu", 0.1);
    EXPECT_EQ(heard(), (Log{"plain"}));
    // The changed handler replaces the log instead of adding to it, so one "dragging" remains
    // however many moves the drag consists of. The ended handler then appends the whole distance,
    // 50.
    drag("slider", {50, 0});
    EXPECT_EQ(heard(), (Log{"dragging", "50"}));
    double before = frame("row 3").y;
    drag("row 3", {0, -60});
    EXPECT_EQ(frame("row 3").y, before - 60) << "the drag scrolls";
    EXPECT_EQ(heard(), Log{}) << "and taps nothing";
}

// The inner scroll view is 100 high and holds a text of 50, so it has nothing to scroll. The drag
// must go to the outer one, which holds more than 2000, and move the text by the full 60.
TEST_F(TouchTest, WhereNothingScrollsTheFingerMeansWhatLiesAround) {
    View card = scrollView(text("short").frame(300, 50)).frame({.height = 100});
    show(scrollView(vstack({card, View(Color::red).frame(300, 2000)})));
    double before = frame("short").y;
    drag("short", {0, -60});
    EXPECT_EQ(frame("short").y, before - 60);
}

// The button's action destroys the scene while that scene is still delivering the release, and a
// simultaneous action is due for the same tap. Neither may touch what is gone, and no node may
// stay behind.
TEST_F(TouchTest, AnActionMayCloseItsWindow) {
    show(vstack(
        {button("Close", [this] { scene.reset(); }).onTap(Precedence::simultaneous, note("as well"))}));
    Point at = frame("Close").center();
    // The action empties the fixture's pointer during the second event, so both events go through
    // a plain pointer. It must not be used after them.
    Scene* shown = scene.get();
    shown->pointer({PointerEvent::Phase::down, at});
    shown->pointer({PointerEvent::Phase::up, at});
    mainQueue().settle();
    EXPECT_EQ(Node::count(), 0);
}

// Both buttons measure 200 by 60 and stand in the middle of the screen, so a further click on the
// same spot lands on Pay as soon as the cover is open. The label counts the payments.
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
    // The last value marks a press as the repetition of a quick click. Settling after each click
    // makes sure that the cover is there before the next one comes.
    auto click = [&](bool again) {
        Point at = Rect({}, scene->size()).center();
        scene->pointer({PointerEvent::Phase::down, at, again});
        scene->pointer({PointerEvent::Phase::up, at});
        mainQueue().settle();
    };
    // The first click opens the cover, and the two repetitions that now hit Pay must be ignored.
    for (bool again : {false, true, true}) click(again);
    EXPECT_TRUE(shows("Pay 0")) << outline();
    // This series begins on Pay itself, so its repetitions count too and three payments are made.
    for (bool again : {false, true, true}) click(again);
    EXPECT_TRUE(shows("Pay 3")) << "the same button may be pressed quickly";
}

TEST_F(TouchTest, HoldingGoesOnUntilTheFingerLeaves) {
    struct Steps : Component<Steps> {
        View body(Context& context) const {
            auto amount = context.state(0);
            auto covered = context.state(false);
            // The limit of 90 gives a runaway hold away: it would climb past 60, where the cover
            // opens, and stop at 90.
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
    // Cuts two characters out of the outline, so a number of one digit brings along the quotation
    // mark behind it: 1".
    auto amount = [&] { return find("has ") ? outline().substr(outline().find("has ") + 4, 2) : ""; };
    press("+", 0.25);
    EXPECT_EQ(amount(), "1\"") << "a tap is one step, also a slow one";
    // Steps come at 0.3, 0.4 and so on up to 1.0 seconds. These are eight steps of 2, which take
    // the amount from 1 to 17.
    press("+", 1.05);
    EXPECT_EQ(amount(), "17") << "ten times a second after a fifth of one, and nothing for the release";
    Point at = frame("+").center();
    scene->pointer({PointerEvent::Phase::down, at});
    // Three steps fit in, at 0.3, 0.4 and 0.5 seconds, and make 23. The move by 50 leaves the
    // button, which reaches only 30 from its centre, so the next five seconds add nothing.
    advance(0.55);
    scene->pointer({PointerEvent::Phase::move, at + Point{0, 50}});
    advance(5);
    EXPECT_EQ(amount(), "23") << "it ends where the finger slides off";
    scene->pointer({PointerEvent::Phase::up, at + Point{0, 50}});
    // This single step makes 24. From an odd number, steps of 2 would jump over 60 and the cover
    // would never open.
    tap("+");
    press("+", 10);
    tap("OK");
    EXPECT_EQ(amount(), "60") << "and where something covers the button";
}

// The card takes only horizontal drags, so the main direction decides who gets the finger. {60,
// 10} swipes the card and leaves the page still, while {10, -60} scrolls the page by 60 and is no
// swipe.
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

// A model that the tests change from outside, while a finger is down or just before it comes.
struct Offer : ObservableObject {
    Published<int> stake{this, 10};
};

TEST_F(TouchTest, ATouchMeetsWhatIsThereNow) {
    struct Join : Component<Join> {
        std::shared_ptr<Offer> offer;
        Log* log;
        View body(Context&) const {
            // The text is made when the body runs, so the log tells which version of the button
            // was touched.
            std::string stake = std::to_string(offer->stake());
            return button("Join", [=, this] { log->push_back(stake); }).disabled(offer->stake() > 20);
        }
    };
    auto offer = make<Offer>();
    show(Join{.offer = offer, .log = &log});
    Point at = frame("Join").center();
    // Nothing settles between the change and the touch, so the press itself has to meet an
    // up-to-date screen. At 20 the button is still enabled and must log "20", not the first "10".
    // At 30 it is disabled and logs nothing.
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
            // The cover is open while the stake is above 10. The setter ignores what it is given,
            // so only the model decides.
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
        // Moves of 40 and 80 stay inside the button, which reaches 100 to either side. Only the
        // cover that opens in between can prevent the payment.
        scene->pointer({PointerEvent::Phase::move, at + Point{40, 0}});
        offer->stake = 20;
        mainQueue().settle();
        scene->pointer({PointerEvent::Phase::move, at + Point{80, 0}});
        scene->pointer({PointerEvent::Phase::up, at + Point{80, 0}});
    }
    // The log spans both rounds. Pay adds nothing. The slider reports 40, then 0 when the cover
    // ends its drag, and the move to 80 is no longer heard.
    EXPECT_EQ(heard(), (Log{"40", "0"})) << "nothing is paid, and the slider is back where it was";
}

struct SignUp : Component<SignUp> {
    enum Field { name, amount };
    Log* log;

    View body(Context& context) const {
        // One optional value stands for the focus of both fields, so giving it to one takes it
        // from the other, and nullopt puts the keyboard away. It starts with the name, which is
        // why the keyboard is there from the beginning.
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
                                            // This looks at bytes. No byte of a letter outside
                                            // ASCII lies between '0' and '9', so such a letter
                                            // disappears as a whole.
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

// Backspace takes the whole "ä", the left key goes before the last "n", and the hyphen makes
// "An-n". Enter moves on to the amount, where "1x2" becomes "12".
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
    // Tab goes from the amount to the button and from there round to the first field. That field
    // is now found by its content, since its placeholder is gone.
    press(Key::tab);
    EXPECT_FALSE(scene->typing()) << "the button comes next";
    press(Key::tab);
    EXPECT_TRUE(is("focused", "An-n"));
    tap("Done");
    EXPECT_FALSE(scene->typing());
    tap("12");
    EXPECT_TRUE(scene->typing());
    keyboard().dismiss();
    EXPECT_FALSE(scene->typing());
}

}  // namespace
}  // namespace platform
