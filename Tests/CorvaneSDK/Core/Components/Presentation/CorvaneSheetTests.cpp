#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Growing : ObservableObject {
    Published<bool> open{this, true};
    Published<double> height{this, 100};
};

class SheetTest : public ScreenTest {
 protected:
    void showSheet(bool dismissDisabled = false) {
        show(text("Screen").apply(CorvaneSheet{.isPresented = growing->open,
                                               .interactiveDismissDisabled = dismissDisabled,
                                               .contentView = [=, growing = growing] {
                                                   return View(Color::blue)
                                                       .frame({.height = growing->height()})
                                                       .accessibilityIdentifier("content");
                                               }}));
    }
    std::shared_ptr<Growing> growing = make<Growing>();
};

TEST_F(SheetTest, HugsItsContentWhileThatGrows) {
    showSheet();
    double lowest = scene->size().height - scene->safeArea().bottom;
    for (double height : {100.0, 300.0, 50.0}) {
        growing->height = height;
        advance(1);
        EXPECT_EQ(frame("content"), Rect(0, lowest - height, scene->size().width, height));
    }
}

TEST_F(SheetTest, AListInItScrollsOnceItFillsTheScreen) {
    auto showList = [&](int players) {
        show(text("Screen").apply(CorvaneSheet{
            .isPresented = growing->open, .contentView = [players] {
                auto row = [](int number) { return text(std::to_string(number)).frame({.height = 50}); };
                return vstack({.spacing = 0}, {
                                                  text("Players").frame({.height = 50}),
                                                  scrollView(vstack({.spacing = 0}, {forEach(players, row)})),
                                                  button("Done", [] {}).frame({.height = 50}),
                                              });
            }}));
        advance(1);
    };
    showList(3);
    double lowest = scene->size().height - scene->safeArea().bottom;
    EXPECT_EQ(frame("Players").center().y, lowest - 225);
    showList(100);
    EXPECT_EQ(frame("Players").center().y, scene->safeArea().top + 25);
    EXPECT_EQ(frame("Done").center().y, lowest - 25);
}

TEST_F(SheetTest, IsPulledDownUnlessThatIsForbidden) {
    showSheet(true);
    drag("content", {0, 300});
    EXPECT_TRUE(growing->open());
    showSheet(false);
    drag("content", {0, 300});
    EXPECT_FALSE(growing->open());
}

TEST_F(SheetTest, OfFixedSizeFillsItWhateverItShows) {
    show(text("Screen").apply(
        CorvanePartialSheet{.isPresented = growing->open, .fixedSize = true, .contentView = [] {
                                return View(Color::blue).accessibilityIdentifier("content");
                            }}));
    advance(1);
    EXPECT_EQ(frame("content").height, 400);
}

}  // namespace corvane
