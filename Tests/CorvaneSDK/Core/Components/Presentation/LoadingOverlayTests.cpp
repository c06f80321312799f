#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Busy : ObservableObject {
    Published<std::optional<std::string>> loadingText{this, ""};
    Published<bool> isOpen{this, true};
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
    EXPECT_FALSE(shows("There is no answer yet. Perhaps the connection is gone."));
    advance(10);
    EXPECT_TRUE(shows("There is no answer yet. Perhaps the connection is gone."));

    busy->loadingText = std::nullopt;
    advance(0);
    drag(place, {0, -200});
    EXPECT_NE(frame("Pay"), before);
}

TEST_F(LoadingOverlayTest, NobodyLeavesBeforeTheAnswerIsThere) {
    const auto busy = make<Busy>();
    const auto stack = make<NavigationStack>();
    show(NavigationStackView{.stack = stack, .root = text("Hall")});
    stack->push(BusyScreen{.busy = busy});
    for (bool isLoading : {true, false}) {
        busy->loadingText = isLoading ? std::optional("Paying") : std::nullopt;
        advance(1);
        drag(Point{10, 400}, {120, 0});
        EXPECT_EQ(stack->views().size(), isLoading) << "a swipe goes back";
    }

    show(text("Hall").apply(CorvaneSheet{
        .isPresented = busy->isOpen, .contentView = [busy] {
            return View(Color::blue).frame({.height = 200}).apply(loadingOverlayPopup, busy->loadingText());
        }}));
    for (bool isLoading : {true, false}) {
        busy->loadingText = isLoading ? std::optional("Paying") : std::nullopt;
        advance(1);
        tap(Point{200, 100});
        EXPECT_EQ(busy->isOpen(), isLoading) << "a tap beside a sheet closes it";
    }
}

}  // namespace corvane
