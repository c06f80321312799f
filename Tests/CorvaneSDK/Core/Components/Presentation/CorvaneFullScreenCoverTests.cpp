#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Flags : ObservableObject {
    Published<bool> open{this, true};
    int dismissed = 0;
};

class CoverTest : public ScreenTest {
 protected:
    void showCover(bool allowTapToDismiss) {
        flags->open = true;
        show(text("Screen").apply(CorvaneFullScreenCover{
            .isPresented = flags->open,
            .onDismiss = [flags = flags] { ++flags->dismissed; },
            .allowTapToDismiss = allowTapToDismiss,
            .content = [] { return button("Play", [] {}); },
        }));
    }
    std::shared_ptr<Flags> flags = make<Flags>();
};

TEST_F(CoverTest, ATapBesideTheContentClosesIt) {
    showCover(true);
    tap("Play");
    EXPECT_TRUE(flags->open());
    tap(Point{10, 10});
    advance(1);
    EXPECT_FALSE(flags->open());
    EXPECT_FALSE(shows("Play"));
    EXPECT_EQ(flags->dismissed, 1);
}

TEST_F(CoverTest, UnlessThatIsForbidden) {
    showCover(false);
    tap(Point{10, 10});
    EXPECT_TRUE(shows("Play"));
}

}  // namespace corvane
