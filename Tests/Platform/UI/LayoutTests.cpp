/*
 * Views are laid out on a screen and their frames are looked up by accessibility identifier, then
 * compared with rectangles worked out by hand. A table of small cases covers the plain rules of
 * stacks, frames, padding and grids. Further tests feed in lengths that make no sense, and
 * components whose measures flow back into their state, where the layout has to run again until
 * nothing changes. Frames are given in the coordinates of the whole screen, so an expected
 * position includes the room left around a centred view.
 */
#include <cmath>

#include "Platform/UI/Drawing/Surface.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

// Keeps its size whatever it is offered, while filling below takes all of the offer. The cases are
// put together from these two.
View box(const std::string& name, double width, double height) {
    return View(Color::red).frame(width, height).accessibilityIdentifier(name);
}
View filling(const std::string& name) {
    return View(Color::red).accessibilityIdentifier(name);
}
// Gives the name to the view as it stands, with the modifiers it already has. Where the name goes
// in a chain decides which frame is compared.
View named(const View& view, const std::string& name) {
    return view.accessibilityIdentifier(name);
}

// One view, and the frames that some of its named parts must have. The text is only for the
// message when one is wrong.
struct LayoutCase {
    const char* about;
    View view;
    std::vector<std::pair<const char*, Rect>> frames;
};

// In a room of 200 by 100.
std::vector<LayoutCase> cases() {
    // Takes the whole width offered but at most 20 of the height, in the case about a maximum.
    // There the two rows are 20 + 30 = 50 high together and begin at (100 - 50) / 2 = 25.
    View half = View(Color::red).frame({.maxWidth = infinity, .maxHeight = 20});
    // What doesn't fill the room is centred in it. The first frame, 100 by 50, begins at (50, 25)
    // and ends at (150, 75), so its content of 20 by 10 at the bottom right begins at (130, 65).
    // Equal shares are what fixed views and gaps leave: (200 - 30 - 2 * 10) / 2 = 75. With a
    // spacing of -5 two boxes of 20 take 35, begin at 82.5, and the second follows 15 later.
    return {
        {"a fixed frame aligns its content",
         named(box("a", 20, 10).frame(100, 50, Alignment::bottomTrailing), "f"),
         {{"f", {50, 25, 100, 50}}, {"a", {130, 65, 20, 10}}}},
        {"free width goes in equal shares",
         hstack({.spacing = 10}, {filling("a"), box("b", 30, 10), filling("c")}),
         {{"a", {0, 0, 75, 100}}, {"b", {85, 45, 30, 10}}, {"c", {125, 0, 75, 100}}}},
        {"priorities are served first",
         hstack({.spacing = 0}, {filling("a"), View(Color::red)
                                                   .frame({.minWidth = 10, .maxWidth = 190})
                                                   .layoutPriority(1)
                                                   .accessibilityIdentifier("b")}),
         {{"a", {0, 0, 10, 100}}, {"b", {10, 0, 190, 100}}}},
        {"a spacer takes what is left, its neighbours no gap",
         hstack({box("a", 20, 10), spacer(), box("b", 20, 10)}),
         {{"a", {0, 45, 20, 10}}, {"b", {180, 45, 20, 10}}}},
        {"spacing may be negative",
         hstack({.spacing = -5}, {box("a", 20, 10), box("b", 20, 10)}),
         {{"a", {82.5, 45, 20, 10}}, {"b", {97.5, 45, 20, 10}}}},
        {"an endless frame hugs its text under a fixed size",
         named(box("a", 40, 10).frame({.maxWidth = infinity}).padding(5).fixedSize(), "f"),
         {{"f", {75, 40, 50, 20}}}},
        {"a maximum takes the offer up to there",
         vstack({.spacing = 0},
                {named(half, "a"),
                 box("b", 1, 1).frame({.minWidth = 50, .minHeight = 30}).accessibilityIdentifier("f")}),
         {{"a", {0, 25, 200, 20}}, {"f", {75, 45, 50, 30}}}},
        {"padding before a background lies inside it",
         box("a", 20, 10).padding(10).background(filling("inner")).padding(5).background(filling("outer")),
         {{"inner", {80, 35, 40, 30}}, {"outer", {75, 30, 50, 40}}}},
        {"negative padding reaches out",
         named(filling("a").padding(Edge::horizontal, -10), "f"),
         {{"f", {0, 0, 200, 100}}, {"a", {-10, 0, 220, 100}}}},
        {"overlays may stand outside",
         box("a", 100, 50).overlay(box("b", 20, 20).offset(10, -10), Alignment::topTrailing),
         {{"a", {50, 25, 100, 50}}, {"b", {140, 15, 20, 20}}}},
        {"an offset or a scale takes no room",
         hstack({.spacing = 0}, {box("a", 20, 10).offset(50, 0), box("b", 20, 10).scale(2)}),
         {{"a", {130, 45, 20, 10}}, {"b", {90, 40, 40, 20}}}},
        {"groups and lists give their views to the stack",
         hstack({.spacing = 0}, {group({box("a", 10, 10), box("b", 10, 10)}),
                                 forEach(2, [](int i) { return box(i ? "d" : "c", 10, 10); }), View()}),
         {{"a", {80, 45, 10, 10}},
          {"b", {90, 45, 10, 10}},
          {"c", {100, 45, 10, 10}},
          {"d", {110, 45, 10, 10}}}},
        {"fit and fill keep the shape",
         zstack({filling("fit").aspectRatio(1, ContentMode::fit),
                 filling("fill").aspectRatio(1, ContentMode::fill)}),
         {{"fit", {50, 0, 100, 100}}, {"fill", {0, -50, 200, 200}}}},
        {"a grid shares the width among its columns",
         lazyVGrid({.columns = {GridColumn::fixed(40), GridColumn::flexible(), GridColumn::adaptive(30)},
                    .spacing = 10,
                    .lineSpacing = 4},
                   {forEach(5,
                            [](int i) {
                                // The minimum and the maximum are both 10, so each cell is exactly
                                // that high and as wide as its column. After the fixed column and
                                // two gaps 140 remain, 70 for each of the other two. The adaptive
                                // one fits two columns of 30 and a gap of 10 into its 70. The two
                                // lines take 10 + 4 + 10 = 24, so they begin at 38 and 52.
                                return View(Color::red)
                                    .frame({.maxWidth = infinity, .minHeight = 10, .maxHeight = 10})
                                    .accessibilityIdentifier(std::to_string(i));
                            })}),
         {{"0", {0, 38, 40, 10}},
          {"1", {50, 38, 70, 10}},
          {"2", {130, 38, 30, 10}},
          {"3", {170, 38, 30, 10}},
          {"4", {0, 52, 40, 10}}}},
        {"the first that fits",
         firstThatFits({box("wide", 300, 10), box("narrow", 100, 10)}),
         {{"narrow", {50, 45, 100, 10}}}},
    };
}

TEST_F(ScreenTest, ViewsStandWhereTheyShould) {
    for (const LayoutCase& one : cases()) {
        show(one.view, {200, 100});
        for (auto& [name, expected] : one.frames) {
            // The variable hides the method of the same name, even in its own initializer, hence
            // the this.
            Rect frame = this->frame(name);
            EXPECT_TRUE(frame == expected) << one.about << ": " << name << "\n" << outline();
        }
    }
}

// Screens compute lengths, and now and then something goes wrong with that. The rest is seen all the same.
TEST_F(ScreenTest, ImpossibleSizesHarmNobodyElse) {
    View red = Color::red;
    std::vector<View> cases;
    // Zero, negative, tiny, huge, both infinities and not a number. Each goes through every
    // modifier below, on each of five views.
    for (double length : {0.0, -20.0, 1e-9, 1e9, infinity, -infinity, std::nan("")})
        for (const View& view : Views{text("some words").lineLimit(2), red, image("none").resizable(),
                                      scrollView(red), lazyVGrid({.columns = {}}, {red, red})}) {
            // Each view and length adds twelve cases, so the number in a failure leads back to its
            // origin: i / 60 gives the length, i / 12 % 5 the view and i % 12 the modifier. Case
            // 75 is the length -20, the red view and its padding. Whoever adds a case here changes
            // these numbers.
            cases.push_back(view.frame(length, length));
            cases.push_back(view.frame({.minWidth = length, .idealHeight = length}));
            cases.push_back(view.frame({.maxWidth = length, .maxHeight = length}));
            cases.push_back(view.padding(length));
            cases.push_back(view.offset(length, length));
            cases.push_back(view.scale(length).rotation(length));
            cases.push_back(view.aspectRatio(length, ContentMode::fill));
            cases.push_back(view.opacity(length).shadow({.radius = length}));
            cases.push_back(view.font({.size = length}).minimumScale(length).lineSpacing(length));
            cases.push_back(hstack({.spacing = length}, {view, view}));
            cases.push_back(view.overlay(roundedRectangle(length).strokeBorder(Color::red, length)));
            cases.push_back(lazyVGrid(
                {.columns = {GridColumn::adaptive(length), GridColumn::fixed(length)}, .spacing = length},
                {view, view}));
        }
    for (std::size_t i = 0; i < cases.size(); ++i) {
        // The mark comes last in the stack and so lies on top. Centred in 200 by 100 it must begin
        // at (90, 40), whatever size the case beside it claims.
        show(zstack({cases[i], box("mark", 20, 20)}).frame(200, 100), {200, 100});
        ASSERT_EQ(frame("mark"), Rect(90, 40, 20, 20)) << "case " << i << "\n" << outline();
        Surface surface({200, 100}, 1);
        surface.show(scene->picture());
        // The point (100, 50) is the middle of the mark. It must be plain red, so drawing the case
        // has neither failed nor spilled over what comes after it.
        ASSERT_EQ(surface.pixels()[50 * surface.stride() / 4 + 100], 0xFFFF3B30u) << "case " << i;
    }
}

TEST_F(ScreenTest, TextsWrapInTheirRoomAndShareABaseline) {
    std::string words = "Some words that are too many for one line of this narrow room";
    show(vstack({named(text(words), "free"), named(text(words).lineLimit(1), "cut"),
                 named(text("one").lineLimit(3, true), "reserved"),
                 hstack({.alignment = VerticalAlignment::firstBaseline},
                        {named(text("9").font(Font{.size = 40}), "big"),
                         named(text("points").padding(4), "small")})}),
         {200, 400});
    EXPECT_LE(frame("free").width, 200);
    // More than 2.9 times the height of a single line means that the text has wrapped into three
    // lines or more.
    EXPECT_GT(frame("free").height, frame("cut").height * 2.9);
    // The short text needs one line only, but the limit was asked to reserve room for all three.
    EXPECT_NEAR(frame("reserved").height, frame("cut").height * 3, 1);
    // On a shared baseline the small text begins well below the top of the big one, whereas
    // aligned at the top both would begin at the same height. Its bottom may reach further down by
    // less than its padding of 4, since a smaller font goes less deep below the baseline.
    EXPECT_GT(frame("small").y, frame("big").y + 10);
    EXPECT_LT(frame("small").bottom(), frame("big").bottom() + 4);
}

// The device: 47 points above and 34 below are not free.
TEST_F(ScreenTest, TheSafeAreaIsLeftAloneUnlessIgnored) {
    show(named(
        zstack(
            {filling("behind").ignoresSafeArea(), filling("free"), filling("up").ignoresSafeArea(Edge::top)})
            .safeAreaInset(Edge::bottom, box("bar", 390, 40).background(filling("under").ignoresSafeArea())),
        "all"));
    // The screen is 390 by 844, so 844 - 47 - 34 = 763 are free. The bar takes 40 of them from the
    // bottom, which leaves 723 for the content and puts the bar at 47 + 723 = 770.
    EXPECT_EQ(frame("all"), Rect(0, 47, 390, 763)) << outline();
    EXPECT_EQ(frame("free"), Rect(0, 47, 390, 723));
    // Reaches up over the 47, but below it still ends at the bar.
    EXPECT_EQ(frame("up"), Rect(0, 0, 390, 770));
    EXPECT_EQ(frame("behind"), Rect(0, 0, 390, 844));
    EXPECT_EQ(frame("bar"), Rect(0, 770, 390, 40));
    // The bar itself stays in the free area, and only its background goes on through the 34 below:
    // 40 + 34 = 74.
    EXPECT_EQ(frame("under"), Rect(0, 770, 390, 74));
}

struct Widest {
    double width = 0;
    // Keeps the larger of the two, so the order of the rows doesn't matter, and the initial 0
    // changes nothing.
    void combine(const Widest& next) { width = std::max(width, next.width); }
    bool operator==(const Widest&) const = default;
};

// A column whose rows all become as wide as the widest of them, and a sheet-like height that may shrink
// again.
struct EqualRows : Component<EqualRows> {
    std::vector<std::string> rows;

    View body(Context& context) const {
        // Begins at 0, so in the first pass each row is as wide as its text. The widest is then
        // reported and stored here, and the next pass gives it to all rows as their minimum.
        auto width = context.state(0.0);
        // Only feeds the overlay, which takes no room, so the measured column doesn't grow by its
        // own measure.
        auto height = context.state(0.0);
        return vstack({.spacing = 0},
                      {forEach(rows,
                               [=](const std::string& row) {
                                   // The text is measured before the frame with the common minimum
                                   // is put around it. If the frame were measured instead, the
                                   // width would confirm itself and could never shrink again.
                                   return text(row)
                                       .fixedSize()
                                       .background(geometryReader([](const Geometry& geometry) {
                                           // A clear colour fills the reader without being seen,
                                           // and serves only to carry the measure up.
                                           return View(Color::clear).preference(Widest{geometry.size.width});
                                       }))
                                       .frame({.minWidth = width()})
                                       .accessibilityIdentifier(row);
                               })})
            .onPreferenceChange<Widest>([=](const Widest& widest) { width = widest.width; })
            .onSizeChange([=](Size size) { height = size.height; })
            .overlay(View(Color::clear).frame(1, height()).accessibilityIdentifier("height"));
    }
};

TEST_F(ScreenTest, MeasuresFeedTheLayoutUntilItRests) {
    show(EqualRows{.rows = {"a", "a longer row"}});
    EXPECT_EQ(frame("a").width, frame("a longer row").width);
    EXPECT_EQ(frame("height").height, frame("a").height * 2);
    show(EqualRows{.rows = {"a"}});
    // The longer row has gone, and with it the reason for the second row's height and for the
    // common width. A measure that had stuck would show in one of the two expectations.
    EXPECT_EQ(frame("height").height, frame("a").height);
    EXPECT_LT(frame("a").width, 20);
}

struct Impatient : Component<Impatient> {
    View body(Context& context) const {
        auto width = context.state(0.0);
        return vstack(
            {text("knows " + std::to_string(int(width()))), geometryReader([=](const Geometry& geometry) {
                 // Writes the state in the middle of the layout, after the text above was already
                 // built with the old value. That text shows 200 only if the body runs once more.
                 // The next pass stores the same 200, so there is an end to it.
                 width = geometry.size.width;
                 return text("sees " + std::to_string(int(width())));
             })});
    }
};

TEST_F(ScreenTest, StateMayChangeWhileTheScreenIsLaidOut) {
    show(Impatient{}, {200, 100});
    EXPECT_TRUE(shows("knows 200") && shows("sees 200")) << outline();
}

TEST_F(ScreenTest, AReaderKnowsItsSizeInsetsAndPlace) {
    show(geometryReader([](const Geometry& outer) {
        return scrollView(vstack({.spacing = 0},
                                 {
                                     box("head", 10, 100),
                                     geometryReader([](const Geometry& row) {
                                         return text(std::to_string(int(row.frame().y)));
                                     }).frame(100, 2000),
                                 }))
            .frame(outer.size.width, outer.size.height - outer.safeAreaInsets.top);
    }));
    // The row begins below the 47 points of the safe area and the 100 of the head. Its reader
    // tells the place on the screen, so scrolling by 30 must build its text again, with 117.
    EXPECT_TRUE(shows("147")) << outline();
    scroll(30);
    EXPECT_TRUE(shows("117")) << outline();
}

}  // namespace
}  // namespace platform
