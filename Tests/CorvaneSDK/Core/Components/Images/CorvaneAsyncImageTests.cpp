#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"

#include <gtest/gtest.h>

#include <filesystem>

#include "StandIn/InMemoryNetwork.hpp"
#include "StandIn/ScriptedSite.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class AsyncImageTest : public ScreenTest {
 protected:
    AsyncImageTest() {
        std::string pattern = (std::filesystem::temp_directory_path() / "test.XXXXXX").string();
        folder = mkdtemp(pattern.data());
        setenv("XDG_CACHE_HOME", folder.c_str(), true);
        world->add("example.com", site);
        useNetwork(world);
        site.answers = [this](const HTTPRequest&) {
            if (down) return standin::Answer{{.status = 503}};
            return standin::Answer{
                {.body = "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='10'/>"}};
        };
    }
    ~AsyncImageTest() override {
        close();
        restartProcess();
        std::filesystem::remove_all(folder);
    }

    void showImage(std::optional<std::string> url) {
        show(CorvaneAsyncImage{.url = url, .placeholder = text("Nobody")});
        advance(1);
    }
    bool showsPicture() { return outline().find("image") != std::string::npos; }

    std::filesystem::path folder;
    standin::ScriptedSite site;
    std::shared_ptr<standin::InMemoryNetwork> world = std::make_shared<standin::InMemoryNetwork>();
    bool down = false;
};

TEST_F(AsyncImageTest, ShowsThePictureOnceItIsThere) {
    showImage("https://example.com/ann.svg");
    EXPECT_TRUE(showsPicture()) << outline();

    close();
    restartProcess();
    mainQueue().useTestClock();
    showImage("https://example.com/ann.svg");  // the next program finds it on the disk
    EXPECT_TRUE(showsPicture()) << outline();
    EXPECT_EQ(site.requests.size(), 1u);
}

TEST_F(AsyncImageTest, ShowsThePlaceholderInsteadAndTriesAgainLater) {
    showImage({});
    EXPECT_TRUE(shows("Nobody"));

    down = true;
    showImage("https://example.com/ann.svg");
    EXPECT_TRUE(shows("Nobody"));

    down = false;
    close();
    showImage("https://example.com/ann.svg");
    EXPECT_TRUE(showsPicture()) << outline();
}

}  // namespace corvane
