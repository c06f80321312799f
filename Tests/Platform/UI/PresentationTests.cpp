/*
 * Checks sheets and covers that stand above other screens. Small components open one another by
 * writing to their state; the tests tap by label and then look at which labels can be reached and
 * what was logged. What lies on top takes the taps, so the steps of a test must follow the order
 * in which things were opened.
 */
#include "Tests/Platform/UI/TouchTest.hpp"

namespace platform {
namespace {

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
    // The text has no action of its own, so a tap that fell through the sheet would log "below".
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
        // Even depths present with a cover and odd ones with a sheet, so the two kinds alternate.
        // Depth 0 has nothing to dismiss and gets no close button.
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
    // Opening from 0, 1 and 2 leaves depth 3 on top; each close must then bring up the one just
    // beneath it.
    for (const char* depth : {"0", "1", "2"}) tap(std::string("Open from ") + depth);
    for (const char* depth : {"3", "2", "1"}) {
        EXPECT_TRUE(shows(std::string("Open from ") + depth)) << outline();
        tap(std::string("Close ") + depth);
    }
    EXPECT_TRUE(shows("Open from 0"));
}

struct Eager : Component<Eager> {
    int depth;
    View body(Context& context) const {
        // Depths 0 and 1 start out open and depth 2 closed, so the chain of covers builds itself
        // without a tap and ends there.
        auto isOpen = context.state(depth < 2);
        return text("depth " + std::to_string(depth)).fullScreenCover(isOpen, [this] {
            return Eager{.depth = depth + 1};
        });
    }
};

TEST_F(TouchTest, WhatACoverPresentsFromTheBeginningStandsAboveIt) {
    show(Eager{.depth = 0});
    EXPECT_TRUE(shows("depth 2")) << outline();
}

}  // namespace
}  // namespace platform
