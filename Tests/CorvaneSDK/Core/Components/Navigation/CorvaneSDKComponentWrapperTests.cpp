#include "CorvaneSDK/Core/Components/Navigation/CorvaneSDKComponentWrapper.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Services/MockUserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Pill : Component<Pill> {
    View body(Context& context) const {
        auto long_ = context.state(false);
        auto stack = context.environment<NavigationStack>();
        return hstack({text("Profile").frame({.width = long_() ? 200.0 : 100.0}),
                       button("Longer", [=] { long_ = true; }),
                       button("Open", [=] { stack->present(text("Details")); })});
    }
};

TEST_F(ScreenTest, AComponentInAHostsScreenCanTellAndOpenThings) {
    container().add<CorvaneSnackBarManager>(Scope::application);
    container().add<UserService, MockUserService>(Scope::application);
    auto user = container().resolve<UserService>();
    std::vector<double> widths;
    show(CorvaneSDKComponentWrapper{.component = Pill{},
                                    .onSizeChanged = [&](Size size) { widths.push_back(size.width); }});
    tap("Longer");
    tap("Longer");
    ASSERT_EQ(widths.size(), 2u);
    EXPECT_EQ(widths[1] - widths[0], 100);

    user->currentUserError.send(APIError("No user exists for this login information"));
    advance(1);
    EXPECT_TRUE(shows("No user exists for this login information"));
    tap("OK");
    advance(1);
    EXPECT_FALSE(shows("Error"));
    EXPECT_FALSE(user->currentUserError.value());

    tap("Open");
    advance(1);
    EXPECT_TRUE(shows("Details"));
}

}  // namespace corvane
