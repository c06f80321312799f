/*
 * Canvases are recorded into display lists and shown on surfaces, and the tests judge the result
 * by its pixels or by the rectangles that were painted again. Some compare with exact colours
 * worked out by hand. Others compare two surfaces that reached the same picture by different ways,
 * and allow a small difference for rounding. The random scene serves the second kind: it is
 * changed step by step, so that a surface which has lived through the changes can be held against
 * a new one.
 */
#include "Platform/UI/Drawing/Surface.hpp"

#include <gtest/gtest.h>

#include <random>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Tests/Platform/UI/Drawing/Difference.hpp"

using namespace platform;

namespace {

// The stride counts bytes and a pixel takes four, so stride / 4 is the length of a row in pixels.
// Here x and y count pixels, which are the same as points only on a surface of scale 1.
std::uint32_t pixel(const Surface& surface, int x, int y) {
    return surface.pixels()[y * surface.stride() / 4 + x];
}

// A scene of nested groups whose every part may change from one picture to the next.
struct Scene {
    // Kinds 0 to 3 are shapes and texts, 4 to 9 are groups, and only groups have anything within.
    // The amount lies between 0 and 1, and each kind scales it to its own use, as a radius, an
    // angle or an opacity.
    struct Part {
        unsigned kind;
        Rect frame;
        Color color;
        double amount;
        std::vector<Part> within;
    };
    // The fixed seed makes a failing step come again on the next run. This must stand before the
    // parts, whose initializer already draws from it.
    std::mt19937 random{7};
    std::vector<Part> parts = some(3);

    double upTo(double limit) { return std::uniform_real_distribution(0.0, limit)(random); }
    Part part(int depth) {
        // At depth 0 only the four plain kinds can come up, which ends the recursion between part
        // and some.
        Part made{unsigned(random() % (depth > 0 ? 10 : 4)),
                  {upTo(90), upTo(90), 5 + upTo(60), 5 + upTo(40)},
                  Color(upTo(1), upTo(1), upTo(1), 0.3 + upTo(0.7)),
                  upTo(1),
                  {}};
        if (made.kind >= 4) made.within = some(depth - 1);
        return made;
    }
    std::vector<Part> some(int depth) {
        std::vector<Part> made;
        for (int i = 0; i < 3; ++i) made.push_back(part(depth));
        return made;
    }
    void change(std::vector<Part>& among, int depth) {
        // A list grows only below five parts and shrinks only above one. So none that began with
        // three ever gets empty, and the remainder here never divides by zero. The depth falls
        // with each step inwards, so a new part nests no deeper than its neighbours may.
        std::size_t index = random() % among.size();
        if (among.size() < 5 && random() % 8 == 0)
            among.insert(among.begin() + std::ptrdiff_t(index), part(depth));
        else if (random() % 8 == 0 && among.size() > 1)
            among.erase(among.begin() + std::ptrdiff_t(index));
        else if (!among[index].within.empty() && random() % 2)
            change(among[index].within, depth - 1);
        else if (random() % 2)
            among[index].frame.x += 7, among[index].amount = upTo(1);
        else
            among[index] = part(depth);
    }

    void draw(Canvas& canvas, const std::vector<Part>& among) {
        for (const Part& p : among) {
            // Called only once the group around it has been opened. What the canvas returned is
            // held in a variable until the end of the case's block, so that the group lasts while
            // its contents are drawn.
            auto inner = [&] { draw(canvas, p.within); };
            switch (p.kind) {
                case 0:
                    canvas.fill(Path::roundedRectangle(p.frame, p.amount * 10), p.color);
                    break;
                case 1:
                    canvas.stroke(Path::ellipse(p.frame), p.color, {.width = 1 + p.amount * 4});
                    break;
                case 2:
                    canvas.text(Paragraph::shape({{"Text"}}, {.font = Font{.size = 10 + 10 * p.amount}}),
                                p.frame.origin(), p.color);
                    break;
                case 3:
                    canvas.fill(Path::capsule(p.frame), linearGradient({p.color, Color::clear}));
                    break;
                case 4: {
                    // A negative inset makes the ellipse larger than the frame, by 20 on each
                    // side.
                    auto clipped = canvas.clip(Path::ellipse(p.frame.inset(-20)));
                    inner();
                    break;
                }
                case 5: {
                    auto faded = canvas.opacity(p.amount);
                    inner();
                    break;
                }
                case 6: {
                    auto shadowed =
                        canvas.layer({.shadow = Shadow{.radius = 6 * p.amount, .offset = {2, 3}}});
                    inner();
                    break;
                }
                case 7: {
                    auto masked =
                        canvas.mask([&] { canvas.fill(Path::capsule(p.frame.inset(-20)), Color::black); });
                    inner();
                    break;
                }
                case 8: {
                    auto turned = canvas.transform(Transform::rotation(p.amount * 90, p.frame.center()));
                    inner();
                    break;
                }
                default: {
                    auto moved = canvas.translate({p.amount * 20, 0});
                    inner();
                }
            }
        }
    }
    DisplayList list() {
        // As large as the surfaces in the test that shows it, 150 by 150 points.
        Canvas canvas({0, 0, 150, 150});
        draw(canvas, parts);
        return canvas.finish();
    }
};

TEST(SurfaceTest, ChangedPicturesEqualFreshOnes) {
    Scene scene;
    // This surface goes through all the pictures, while the fresh one in each step sees only the
    // latest. Drawing takes no random numbers, so both calls of list describe the same scene. The
    // change comes after the comparison, so step 0 compares the first picture unchanged.
    Surface kept({150, 150}, 2);
    for (int step = 0; step < 60; ++step) {
        kept.show(scene.list());
        Surface fresh({150, 150}, 2);
        fresh.show(scene.list());
        // Cairo rounds a little differently when a shape's edge lies outside the clip.
        ASSERT_LT(difference(kept, fresh), 24) << "after " << step << " changes";
        scene.change(scene.parts, 3);
    }
}

// Where a plain shape lies behind everything else, its shadow is put together from a few corners.
TEST(SurfaceTest, ACardThrowsTheSameShadowAsAnythingElse) {
    Rect frame(40, 50, 130, 90);
    for (const Path& paper : {Path::rectangle(frame), Path::roundedRectangle(frame, 20), Path::capsule(frame),
                              Path::ellipse(frame), Path::roundedRectangle(frame, 30, Corner::top)})
        for (double radius : {0.0, 2.0, 9.0}) {
            // Draws the same card twice over: directly in the shadowed layer, or inside a clip.
            // The clip is as large as the canvas and cuts nothing off, so the group around the
            // card is the only difference between the two pictures.
            auto picture = [&](bool hidden) {
                Canvas canvas({0, 0, 220, 200});
                auto fill = [&] { canvas.fill(paper, Color::white); };
                auto fillInAGroup = [&] {
                    auto clipped = canvas.clip(Path::rectangle({0, 0, 220, 200}));
                    fill();
                };
                {
                    // The inner block ends the layer before the canvas is finished.
                    auto shadowed = canvas.layer({.shadow = Shadow{.radius = radius, .offset = {3, 5}}});
                    hidden ? fillInAGroup() : fill();
                }
                Surface surface({220, 200}, 2);
                surface.show(canvas.finish());
                return surface;
            };
            EXPECT_LT(difference(picture(false), picture(true)), 10) << radius;
        }
}

TEST(SurfaceTest, WhatCrossesIsPaintedOnce) {
    Canvas canvas({0, 0, 100, 100});
    canvas.fill(Path::rectangle({0, 45, 100, 10}), Color::black.opacity(0.5));
    canvas.fill(Path::rectangle({45, 0, 10, 100}), Color::black.opacity(0.5));
    Surface surface({100, 100}, 1);
    surface.show(canvas.finish());
    // Two layers of half opaque black leave 0.5 * 0.5 = 0.25 of the ground, so the alpha is 0.75 *
    // 255, about 191. Painting the crossing twice over would give about 239.
    EXPECT_NEAR(int(pixel(surface, 50, 50) >> 24), 191, 2);
}

TEST(SurfaceTest, PaintsOnlyWhatChanged) {
    auto screen = [](const char* title) {
        Canvas canvas({0, 0, 300, 300});
        canvas.fill(Path::rectangle({0, 0, 300, 300}), Color::black);
        canvas.text(Paragraph::shape({{title}}, {}), {10, 10}, Color::white);
        canvas.text(Paragraph::shape({{"Stays"}}, {}), {10, 200}, Color::white);
        return canvas.finish();
    };
    Surface surface({300, 300}, 1);
    surface.show(screen("One"));
    // An equal picture, though recorded anew, leaves nothing to paint.
    EXPECT_TRUE(surface.show(screen("One")).empty());
    std::vector<Rect> painted = surface.show(screen("Two"));
    // Only the title differs, so one rectangle near the top is enough. The background reaches over
    // the whole screen and the second text stands at 200, but neither has changed.
    ASSERT_EQ(painted.size(), 1u);
    EXPECT_LT(painted[0].bottom(), 50);
}

TEST(SurfaceTest, ColoursFollowTheSchemeAroundThem) {
    Canvas canvas({0, 0, 20, 10}, ColorScheme::light);
    Color adaptive = Color::of(Color::white, Color::red);
    canvas.fill(Path::rectangle({0, 0, 10, 10}), adaptive);
    {
        auto dark = canvas.scheme(ColorScheme::dark);
        // The same colour value as above gives its second colour here, because the fill is
        // recorded while the dark scheme holds. Color::red is FF3B30, not pure red.
        canvas.fill(Path::rectangle({10, 0, 10, 10}), adaptive);
    }
    Surface surface({20, 10}, 1);
    surface.show(canvas.finish());
    EXPECT_EQ(pixel(surface, 5, 5), 0xFFFFFFFFu);
    EXPECT_EQ(pixel(surface, 15, 5), 0xFFFF3B30u);
}

TEST(SurfaceTest, TintsPicturesByShapeOrByMultiplying) {
    Picture::Ref gray = Picture::pixels(1, 1, {0xFF808080});
    Canvas canvas({0, 0, 20, 10});
    // By shape, the gray of the picture doesn't count and the tint covers it: pure red.
    // Multiplied, each channel is scaled by the tint, so red stays 80 and the others become 0.
    canvas.picture(gray, {0, 0, 10, 10}, Color(1.0, 0.0, 0.0));
    canvas.picture(gray, {10, 0, 10, 10}, Color(1.0, 0.0, 0.0), Tinting::multiply);
    Surface surface({20, 10}, 1);
    surface.show(canvas.finish());
    EXPECT_EQ(pixel(surface, 5, 5), 0xFFFF0000u);
    EXPECT_EQ(pixel(surface, 15, 5), 0xFF800000u);
}

}  // namespace
