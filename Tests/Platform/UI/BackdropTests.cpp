/*
 * Checks that a backdrop, which shows what lies behind a cover as a picture, is remade when needed
 * and spreads evenly to its edges. A striped screen lies under a transparent cover, and the
 * published fields of Screen change one side or the other. The tests then compare picture
 * references in the display list or look at drawn pixels.
 */
#include "Platform/UI/Backdrop.hpp"

#include "Platform/UI/Drawing/Surface.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

struct Screen : ObservableObject {
    Published<std::string> behind{this, "behind"}, inFront{this, "in front"};
    Published<bool> covered{this, true};
};

struct Covered : Component<Covered> {
    std::shared_ptr<Screen> screen;

    View body(Context&) const {
        auto stripe = [](int) { return View(Color::black).frame({.width = 5}); };
        auto cover = [screen = screen] { return text(screen->inFront()).background(backdrop(Color::clear)); };
        return hstack({.spacing = 5}, {forEach(20, stripe)})
            .background(Color::white)
            .overlay(text(screen->behind()).font(Font{.size = 60}))
            .fullScreenCover(screen->covered, cover, {.opaque = false});
    }
};

struct BackdropTest : ScreenTest {
    BackdropTest() {
        show(Covered{.screen = screen}, {200, 200});
        advance(1);
    }
    std::vector<Picture::Ref> pictures() {
        std::vector<Picture::Ref> all;
        // Brings pending changes into the display list before its images are collected.
        scene->update();
        for (const auto& item : scene->picture().items)
            if (auto* image = std::get_if<DisplayList::Image>(&item.drawing)) all.push_back(image->picture);
        return all;
    }
    std::shared_ptr<Screen> screen = make<Screen>();
};

TEST_F(BackdropTest, IsMadeAnewOnlyWhenWhatLiesBehindChanges) {
    auto first = pictures();
    ASSERT_EQ(first.size(), 1);
    // Redraws the text on the cover, but the picture behind it must stay the same object.
    screen->inFront = "still in front";
    EXPECT_EQ(pictures(), first);
    screen->behind = "I";
    EXPECT_NE(pictures(), first);
    screen->covered = false;
    advance(0.1);
    EXPECT_EQ(pictures().size(), 1) << "It fades out with the cover.";
    advance(1);
    EXPECT_EQ(pictures().size(), 0);
}

TEST_F(BackdropTest, LeavesNoEdges) {
    screen->behind = "";
    // Spaces give the backdrop width without letters that would disturb the measured pixels.
    screen->inFront = "                    ";
    scene->update();
    Surface surface(scene->size(), 1);
    surface.show(scene->picture());
    Rect text = scene->frontmost().child()->frameOnScreen();
    const std::uint32_t* row = surface.pixels() + int(text.center().y) * surface.stride() / 4;
    // Stripes repeat every 10 points, so these 20 pixels span two periods. Left sharp, their
    // lowest byte would run from 0 to 255.
    auto [darkest, brightest] = std::minmax_element(
        row + 90, row + 110, [](std::uint32_t a, std::uint32_t b) { return (a & 255) < (b & 255); });
    EXPECT_LT((*brightest & 255) - (*darkest & 255), 20);
}

}  // namespace
}  // namespace platform
