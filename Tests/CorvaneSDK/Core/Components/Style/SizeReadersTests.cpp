/*
 * Shows a view with one reader around it and one behind it, and checks the sizes they publish.
 */
#include "CorvaneSDK/Core/Components/Style/SizeReaders.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

TEST_F(ScreenTest, ReadersTellTheRoomAndWhatItIsUsedFor) {
    struct Sizes : ObservableObject {
        Published<Size> room{this}, child{this};
    };
    auto sizes = make<Sizes>();
    int told = 0;
    // dropFirst skips the value sent on subscribing, so only changes count.
    auto handle = sizes->child.publisher().dropFirst().sink([&] { ++told; });
    // Showing the same view twice must not report the unchanged size again.
    for (int again : {1, 2}) {
        show(ChildSizeReader{.size = sizes->child, .content = View(Color::red).frame(80, 20)}
                 .frame({.maxWidth = infinity})
                 .background(AvailableSizeReader{.size = sizes->room}));
        EXPECT_EQ(sizes->child(), (Size{80, 20}));
        EXPECT_EQ(sizes->room(), (Size{scene->size().width, 20}));
        EXPECT_EQ(told, 1) << again;
    }
}

}  // namespace corvane
