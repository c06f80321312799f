#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// Pages of thirty numbers. While it is offline every page is refused.
struct Numbers : ObservableObject {
    LoadedPages<int> numbers{this, [this](auto from) { return pageFrom(from); }};
    bool offline = false;
    int last = 90;
    int asked = 0;

    Async<Page<int>> pageFrom(std::optional<std::string> from) {
        ++asked;
        co_await sleepFor(1);
        if (offline) throw std::runtime_error("There is no way to the numbers");
        Page<int> page;
        int number = from ? std::stoi(*from) : 1;
        for (int i = 0; i < 30 && number <= last; ++i) page.elements.push_back(number++);
        if (number <= last) page.next = std::to_string(number);
        co_return page;
    }
};

struct NumbersScreen : Component<NumbersScreen> {
    std::shared_ptr<Numbers> model;
    View body(Context&) const {
        return LoadedList{.of = model->numbers,
                          .loading = text("Counting"),
                          .empty = text("No numbers"),
                          .content = [this] {
                              return forEach(model->numbers(), [](int number) {
                                  return text("Number " + std::to_string(number)).frame({.height = 50});
                              });
                          }};
    }
};

struct LoadedListTest : ScreenTest {
    LoadedListTest() {
        model->numbers.load();
        show(NumbersScreen{.model = model}, {400, 800});
    }
    void pull() {
        drag(Point{200, 200}, {0, 200});
        advance(1);
    }
    std::shared_ptr<Numbers> model = make<Numbers>();
};

TEST_F(LoadedListTest, IsPulledInEveryState) {
    EXPECT_TRUE(shows("Counting"));
    EXPECT_FALSE(shows("No numbers"));
    model->offline = true;
    advance(1);
    EXPECT_TRUE(shows("There is no way to the numbers")) << outline();
    EXPECT_FALSE(shows("No numbers"));

    model->offline = false;
    model->last = 0;
    pull();
    EXPECT_TRUE(shows("No numbers")) << outline();
    EXPECT_FALSE(shows("There is no way to the numbers"));

    model->last = 20;
    pull();
    EXPECT_TRUE(shows("Number 1")) << outline();
    model->offline = true;
    pull();
    EXPECT_TRUE(shows("There is no way to the numbers")) << outline();
    EXPECT_TRUE(shows("Number 1"));

    model->offline = false;
    tap("Retry");
    advance(1);
    EXPECT_FALSE(shows("There is no way to the numbers")) << outline();
    EXPECT_TRUE(shows("Number 1"));
}

TEST_F(LoadedListTest, AsksForMoreWhenItsEndComesIntoSight) {
    advance(5);
    EXPECT_EQ(model->asked, 1);
    scroll(5000);
    EXPECT_TRUE(shows("Counting")) << outline();
    model->offline = true;
    advance(1);
    scroll(5000);
    EXPECT_TRUE(shows("There is no way to the numbers")) << outline();
    advance(5);
    EXPECT_EQ(model->asked, 2);

    model->offline = false;
    tap("Retry");
    advance(1);
    EXPECT_EQ(model->numbers().size(), 60u);
    scroll(5000);
    advance(1);
    scroll(5000);
    advance(5);
    EXPECT_TRUE(shows("Number 90")) << outline();
    EXPECT_EQ(model->asked, 4);
}

}  // namespace corvane
