#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

struct Counter : Component<Counter> {
    std::string title = "Count";

    View body(Context& context) const {
        auto count = context.state(0);
        return vstack(
            {text(title + " " + std::to_string(count())), button("More", [=] { count = count() + 1; })});
    }
};

TEST_F(ScreenTest, AButtonChangesWhatIsSeen) {
    show(Counter{});
    EXPECT_TRUE(shows("Count 0"));
    tap("More");
    tap("More");
    EXPECT_TRUE(shows("Count 2")) << outline();
}

}  // namespace
}  // namespace platform
