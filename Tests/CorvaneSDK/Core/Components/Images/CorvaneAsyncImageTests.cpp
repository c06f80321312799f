/*
 * Loads pictures from a scripted site on an in-memory network and checks what is shown and how
 * many requests that took. The fixture answers each request with the same photo, under status 200
 * or 503 depending on a flag that a test can change on the way. Pictures are recognised in the
 * outline or, after a fling, by counting pixels in the photo's colour.
 */
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "Platform/UI/Drawing/JPEG.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "StandIn/InMemoryNetwork.hpp"
#include "StandIn/ScriptedSite.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class AsyncImageTest : public ScreenTest {
 protected:
    AsyncImageTest() {
        world->add("example.com", site);
        useNetwork(world);
        // Reads the flag anew for each request. The photo is sent even with a 503, so the status
        // alone has to lead to the placeholder.
        site.answers = [this](const HTTPRequest&) {
            return standin::Answer{{.status = down ? 503 : 200, .body = photo}};
        };
    }

    void showImage(std::optional<std::string> url) {
        show(CorvaneAsyncImage{.url = url, .placeholder = text("Nobody")});
        advance(1);
    }
    bool showsPicture() { return outline().find("image") != std::string::npos; }
    // How much of the screen is covered by photos, in points.
    int area() {
        // At a scale of 1 a pixel is a point, so the count can be compared with sizes in points.
        Surface surface(scene->size(), 1);
        surface.show(scene->picture());
        const auto* pixels = surface.pixels();
        // Compares red with 0x33 and blue with 0x99, the values of the photo below. JPEG does not
        // keep colours exactly, hence the small tolerance.
        return int(std::count_if(pixels, pixels + surface.width() * surface.height(), [](auto pixel) {
            return std::abs(int(pixel >> 16 & 255) - 0x33) < 4 && std::abs(int(pixel & 255) - 0x99) < 4;
        }));
    }

    const std::string photo = jpegData(*Picture::pixels(1, 1, {0xFF336699}), Size(300, 200), 90);
    standin::ScriptedSite site;
    std::shared_ptr<standin::InMemoryNetwork> world = std::make_shared<standin::InMemoryNetwork>();
    bool down = false;
};

TEST_F(AsyncImageTest, ShowsThePictureOnceItIsThere) {
    showImage("https://example.com/ann.jpg");
    EXPECT_TRUE(showsPicture()) << outline();

    close();
    restartProcess();
    mainQueue().useTestClock();
    showImage("https://example.com/ann.jpg");  // the next program finds it on the disk
    EXPECT_TRUE(showsPicture()) << outline();
    // One request for both showings, so the second took nothing from the network.
    EXPECT_EQ(site.requests.size(), 1u);
}

TEST_F(AsyncImageTest, ShowsThePlaceholderInsteadAndTriesAgainLater) {
    showImage({});
    EXPECT_TRUE(shows("Nobody"));

    down = true;
    showImage("https://example.com/ann.jpg");
    EXPECT_TRUE(shows("Nobody"));

    down = false;
    close();
    // The same address failed a moment ago; that failure must not be remembered in place of the
    // picture.
    showImage("https://example.com/ann.jpg");
    EXPECT_TRUE(showsPicture()) << outline();
}

TEST_F(AsyncImageTest, AFlingAsksOnlyForPicturesThatStayInSight) {
    show(scrollView(lazyVStack({forEach(1000, [](int row) {
        return hstack({text("Row " + std::to_string(row)),
                       CorvaneAsyncImage{.url = "https://example.com/" + std::to_string(row)}.frame(60, 60)});
    })})));
    auto fling = [this](double step) {
        // Sixty steps of 1000 points pass about a thousand rows of 60-point pictures within a
        // second. The pause afterwards gives those that stay in sight time to load.
        for (int i = 0; i < 60; ++i) scroll(step), advance(0.016);
        advance(1);
        // More than eight whole pictures have to be visible, so asking for nothing at all would
        // not pass.
        EXPECT_GT(area(), 8 * 60 * 60);
    };
    fling(1000);
    const std::size_t onTheScreen = site.requests.size();
    EXPECT_LT(onTheScreen, 20u);
    fling(-1000);
    fling(1000);
    // The way up and back may cost about one more screenful. With 14 requests at first, the total
    // has to stay below 33.
    EXPECT_LT(site.requests.size(), 2 * onTheScreen + 5);
}

}  // namespace corvane
