#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

using testing::ElementsAre;

namespace corvane {

namespace {

// A host with one button, behind which the SDK's screens open.
struct Host : Component<Host> {
    std::shared_ptr<CorvaneClient> client;
    CorvaneFlow flow;

    View body(Context& context) const {
        auto open = context.state(std::optional<CorvaneFlow>());
        return button("Compete", [=, this] { open = flow; }).apply(corvaneFlow, open, client, false);
    }
};

struct FlowTest : PlayingScreenTest {
    FlowTest() { startHost(); }

    void startHost() {
        container().resolve<KeychainService>();  // the test's own, which survives restarts
        client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
    }
    void restart() {
        client.reset();
        PlayingScreenTest::restart();
        startHost();
    }
    void open(const CorvaneFlow& flow = {CorvaneFlow::profile}) {
        close();
        show(Host{.client = client, .flow = flow});
        tap("Compete");
        advance(5);
    }
    void enterPhoneNumber(const std::string& number) {
        enter("phoneNumber", number);
        tap("Continue");
        advance(2);
    }
    void enterCode(const std::string& code) {
        enter("confirmationCode", code);
        tap("Continue");
        advance(5);
    }
    std::string player() { return container().resolve<UserService>()->currentUser.value().username; }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<CorvaneClient> client;
};

}  // namespace

TEST_F(FlowTest, PlayersSignInStaySignedInAndMakeRoomForOthers) {
    open();
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    enterPhoneNumber("5551234567");
    EXPECT_TRUE(shows("Enter the 6-digit code sent to *4567")) << outline();
    enterCode("123456");
    EXPECT_TRUE(shows("Profile")) << outline();
    EXPECT_EQ(player(), "ann");

    restart();
    open();
    EXPECT_TRUE(shows("Profile")) << outline();
    EXPECT_EQ(player(), "ann");

    finished(client->logout());
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    enterPhoneNumber("555 765 4321");
    enterCode("123456");
    EXPECT_TRUE(shows("Profile")) << outline();
    EXPECT_EQ(player(), "bob");
}

}  // namespace corvane
