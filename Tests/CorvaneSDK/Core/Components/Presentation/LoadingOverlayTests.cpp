#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Busy : ObservableObject {
    Published<std::optional<std::string>> loadingText{this, ""};
    int taps = 0;
};
struct BusyScreen : Component<BusyScreen> {
    std::shared_ptr<Busy> busy;
    View body(Context&) const {
        return scrollView(vstack({button("Pay", [this] { ++busy->taps; }).frame({.height = 2000})}))
            .apply(loadingOverlayPopup, busy->loadingText());
    }
};

class LoadingOverlayTest : public ScreenTest {};

TEST_F(LoadingOverlayTest, KeepsTouchesFromTheScreen) {
    auto busy = make<Busy>();
    show(BusyScreen{.busy = busy});
    Rect before = frame("Pay");
    Point place{before.center().x, 600};
    tap(place);
    drag(place, {0, -200});
    EXPECT_EQ(busy->taps, 0);
    EXPECT_EQ(frame("Pay"), before);

    busy->loadingText = std::nullopt;
    advance(0);
    drag(place, {0, -200});
    EXPECT_NE(frame("Pay"), before);
}

}  // namespace corvane
