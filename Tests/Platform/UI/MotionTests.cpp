/*
 * Checks how animations run through time, first as bare curves and then by the pixels of a small
 * screen. The screen is built from a function of one switch; flipping it starts a motion, the test
 * clock is moved on by hand, and a pixel is read from the picture of that moment. The fixture
 * holds the switch and the scene for the steps of a test, so a screen must be shown before a pixel
 * can be read.
 */
#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/UI/Curves.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/UI.hpp"

using namespace platform;

namespace {

TEST(CurvesTest, BeginAndEndWhereTheyShould) {
    // With a run of 2 seconds, time 5 lies halfway through the third run, hence 0.5. Time 3.5 lies
    // three quarters through the second run, which goes backwards: 1 - 0.75 = 0.25. A delay of 1
    // leaves (2 - 1) / 2 = 0.5 at time 2.
    struct {
        Animation animation;
        double time, progress;
    } cases[] = {
        {Animation::linear(2), 0.5, 0.25},
        {Animation::linear(2), 3, 1},
        {Animation::linear(2).delayed(1), 1, 0},
        {Animation::linear(2).delayed(1), 2, 0.5},
        {Animation::linear(2).repeating(false), 5, 0.5},
        {Animation::linear(2).repeating(), 3.5, 0.25},
        {Animation::easeInOut(1), 0.5, 0.5},
        {Animation::spring(0.5, 1), 0, 0},
        {Animation::spring(0.5, 0.5), 10, 1},
    };
    for (auto& c : cases) EXPECT_NEAR(progress(c.animation, c.time), c.progress, 0.001) << c.time;
    EXPECT_LT(progress(Animation::easeIn(1), 0.3), 0.3);
    EXPECT_GT(progress(Animation::easeOut(1), 0.3), 0.3);
    EXPECT_GT(progress(Animation::spring(0.5, 0.5), 0.4), 1) << "a loose spring swings over";
}

class Model : public ObservableObject {
 public:
    Published<bool> on{this, false};
};

// A screen of 100 by 100 points on which something white is seen or not.
class MotionTest : public testing::Test {
 protected:
    void SetUp() override {
        restartProcess();
        mainQueue().useTestClock();
        model = make<Model>();
    }
    void show(std::function<View(const Model&)> body) {
        struct Screen : Component<Screen> {
            std::shared_ptr<Model> model;
            std::function<View(const Model&)> content;
            View body(Context&) const { return content(*model); }
        };
        scene = std::make_unique<Scene>(Screen{.model = model, .content = std::move(body)}, Size{100, 100},
                                        Insets());
        mainQueue().settle();
    }
    // At scale 1 a point is a pixel. The stride counts bytes and a pixel has four, so with 400
    // bytes a row (10, 50) is found at 50 * 100 + 10 = 5010. The top byte is 255 for solid white
    // and 0 where nothing was drawn; x and y must lie within 0 to 99.
    int white(int x, int y) {
        Surface surface({100, 100}, 1);
        surface.show(scene->picture());
        return int(surface.pixels()[y * surface.stride() / 4 + x] >> 24);
    }
    // Settling lets the change through without moving the clock, so a motion stands at its
    // beginning when this returns. An empty animation makes the change a jump.
    void turn(const std::optional<Animation>& animation = Animation::linear(1)) {
        withAnimation(animation, [&] { model->on = !model->on(); });
        mainQueue().settle();
    }

    std::shared_ptr<Model> model;
    std::unique_ptr<Scene> scene;
};

TEST_F(MotionTest, MovesOnlyWhatIsDrawn) {
    // The box is 20 wide around 50, so an offset of -40 centres it on 10 and one of 40 on 90.
    // Halfway the offset is 0 and it is seen at 50.
    show([](const Model& model) {
        return View(Color::white)
            .frame(20, 20)
            .offset(model.on() ? 40 : -40, 0)
            .accessibilityIdentifier("box");
    });
    turn();
    EXPECT_EQ(white(10, 50), 255);
    mainQueue().advance(0.5);
    EXPECT_EQ(white(10, 50), 0);
    EXPECT_EQ(white(50, 50), 255);
    EXPECT_NE(scene->hit({90, 50}), nullptr) << "it is touched where it will be";
    mainQueue().advance(0.6);
    EXPECT_EQ(white(50, 50), 0);
    EXPECT_EQ(white(90, 50), 255);
}

TEST_F(MotionTest, WithoutAnAnimationNothingTakesTime) {
    show(
        [](const Model& model) { return View(Color::white).frame(20, 20).offset(model.on() ? 40 : -40, 0); });
    model->on = true;
    mainQueue().settle();
    EXPECT_EQ(white(90, 50), 255);
    turn(std::nullopt);
    EXPECT_EQ(white(10, 50), 255);
}

TEST_F(MotionTest, OpacityAndColoursPassThroughWhatLiesBetween) {
    show([](const Model& model) { return View(Color::white).opacity(model.on() ? 0 : 1); });
    turn();
    mainQueue().advance(0.5);
    EXPECT_NEAR(white(50, 50), 128, 3);
    mainQueue().advance(0.6);
    EXPECT_EQ(white(50, 50), 0);
}

TEST_F(MotionTest, WhatComesAndGoesFadesUnlessItSaysOtherwise) {
    show([](const Model& model) { return model.on() ? View(Color::white) : View(); });
    turn();
    mainQueue().advance(0.25);
    // A quarter of the way in, 0.25 * 255 makes 64; a quarter of the way out, 191 remain.
    EXPECT_NEAR(white(50, 50), 64, 3);
    mainQueue().advance(1);
    EXPECT_EQ(white(50, 50), 255);
    turn();
    mainQueue().advance(0.25);
    EXPECT_NEAR(white(50, 50), 191, 3) << "it has gone, but is still seen";
    mainQueue().advance(1);
    EXPECT_EQ(white(50, 50), 0);

    show([](const Model& model) {
        return model.on() ? View(Color::white).transition(Transition::move(Edge::trailing)) : View();
    });
    turn();
    mainQueue().advance(0.25);
    // A quarter of the way in, the full-width view still stands 75 points to the right, so 60 is
    // empty and 90 is white.
    EXPECT_EQ(white(60, 50), 0);
    EXPECT_EQ(white(90, 50), 255);
}

TEST_F(MotionTest, AModifierComesAndGoesAroundWhatStaysWhereItIs) {
    show([](const Model& model) {
        View box = View(Color::white).frame(20, 20).transition(Transition::move(Edge::trailing));
        return vstack({.spacing = 0}, {spacer(), model.on() ? box.overlay(View(Color::clear)) : box});
    });
    // The overlay comes in the first turn and goes in the second. The box fills x 40 to 60 and y
    // 80 to 100 throughout; were it taken for a new view, it would be on its way from the edge.
    for (int turns = 0; turns < 2; ++turns) {
        turn();
        mainQueue().advance(0.25);
        EXPECT_EQ(white(50, 90), 255);
        EXPECT_EQ(white(50, 75), 0);
        EXPECT_EQ(white(65, 90), 0);
        mainQueue().advance(1);
    }
}

TEST_F(MotionTest, WhatComesIsWholeFromTheStart) {
    show([](const Model& model) {
        View behind = View(Color::white).ignoresSafeArea();
        return model.on() ? View(Color::clear).background(behind).transition(Transition::move(Edge::trailing))
                          : View();
    });
    scene->resize({100, 100}, {20, 0, 20, 0});
    turn();
    mainQueue().advance(0.5);
    // Halfway in, the view covers x from 50 on, and y 5 lies in the top inset, which the
    // background must fill while it still moves.
    EXPECT_EQ(white(75, 5), 255);
}

TEST_F(MotionTest, WhatHasAppearedMayStartToMoveAtOnce) {
    auto moving = [](bool byValue) {
        return [=](const Model& model) {
            // The body is handed a const model, but the fixture made it without const, so writing
            // through the cast is allowed.
            auto start = [&model = const_cast<Model&>(model), byValue] {
                withAnimation(byValue ? std::nullopt : std::optional(Animation::linear(1)),
                              [&] { model.on = true; });
            };
            View box = View(Color::white).frame(20, 20).offset(model.on() ? 40 : -40, 0);
            return (byValue ? box.animation(Animation::linear(1), model.on()) : box).onAppear(start);
        };
    };
    for (bool byValue : {true, false}) {
        model->on = false;
        show(moving(byValue));
        EXPECT_EQ(white(10, 50), 255);
        mainQueue().advance(0.5);
        EXPECT_EQ(white(50, 50), 255);
        mainQueue().advance(1);
        EXPECT_EQ(white(90, 50), 255);
    }
}

TEST_F(MotionTest, NobodyIsBotheredWhoDoesNotLook) {
    int asked = 0;
    show([](const Model& model) {
        return View(Color::white)
            .rotation(model.on() ? 90 : 0)
            .animation(Animation::linear().repeating(), model.on());
    });
    // The change asks once for a new picture. The rotation then goes on for 100 seconds without
    // asking again, since nobody fetched one; after a picture is taken there is one more request.
    scene->onChange = [&] { ++asked; };
    model->on = true;
    mainQueue().advance(100);
    EXPECT_EQ(asked, 1);
    scene->picture();
    mainQueue().advance(100);
    EXPECT_EQ(asked, 2);
}

TEST_F(MotionTest, AListFadesWhileABarComesAroundIt) {
    show([](const Model& model) {
        // The list leaves the page in the same change that puts an inset around it, and must still
        // fade where it stood. The bar takes the lowest 10 points, far from y 30.
        View page = zstack({model.on() ? View() : scrollView(View(Color::white).frame(100, 100)),
                            View(Color::white.opacity(0))});
        View bar = View(Color::white).frame(100, 10);
        return model.on() ? page.safeAreaInset(Edge::bottom, bar) : page;
    });
    turn();
    mainQueue().advance(0.5);
    EXPECT_NEAR(white(50, 30), 128, 3);
}

TEST_F(MotionTest, AValueMovesWhatChangesWithIt) {
    show([](const Model& model) {
        return View(Color::white)
            .frame(20, 20)
            .offset(model.on() ? 40 : -40, 0)
            .animation(Animation::linear(1), model.on());
    });
    model->on = true;
    mainQueue().advance(0.5);
    EXPECT_EQ(white(50, 50), 255);
}

TEST_F(MotionTest, PagesSlideWhileTheNextOneIsAlreadyThere) {
    // The cell lives outside the view, so the test can turn the page itself. Halfway, the first
    // page covers x up to 50 and the second, half transparent, the rest.
    auto page = std::make_shared<StateCell<int>>(0);
    show([=](const Model&) {
        return pagedTabs(State<int>(page), {View(Color::white), View(Color::white.opacity(0.5))});
    });
    withAnimation(Animation::linear(1), [&] { page->write(1); });
    mainQueue().advance(0.5);
    EXPECT_EQ(white(25, 50), 255);
    EXPECT_NEAR(white(75, 50), 128, 2);
    mainQueue().advance(1);
    EXPECT_NEAR(white(25, 50), 128, 2);
}

TEST_F(MotionTest, CompletionsComeInOrderAndAfterTheMotion) {
    show([](const Model&) { return View(); });
    std::string order;
    withAnimation(Animation::linear(0.5), [] {}, [&] { order += "slow "; });
    withAnimation(Animation::linear(0.2), [] {}, [&] { order += "fast "; });
    withAnimation(std::nullopt, [] {}, [&] { order += "still "; });
    mainQueue().settle();
    // A change without animation is complete once the queue settles, with no time passed; the
    // others wait for their 0.2 and 0.5 seconds, whatever the order of the calls.
    EXPECT_EQ(order, "still ");
    mainQueue().advance(1);
    EXPECT_EQ(order, "still fast slow ");
}

}  // namespace
