/*
 * Checks how the service container finds, keeps and replaces instances, and how it fails. The
 * small types up front are services that hold one another through the injection wrappers, which
 * differ in when they ask the container: at once, at first use or at each use. The container is
 * shared by the whole process, so the fixture restarts the process state before each test
 * registers its own services.
 */
#include "Platform/Services/Container.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/Process.hpp"

using namespace platform;

namespace {

struct Greeter {
    virtual ~Greeter() = default;
    virtual std::string greet() = 0;
};

struct Polite : Greeter {
    std::string greet() override { return "Good evening"; }
};

struct Wallet {
    int balance = 0;
};

// Each needs the other as soon as it is made, so neither can ever be finished.
struct Hen;
struct Egg {
    Injected<Hen> hen;
};
struct Hen {
    Injected<Egg> egg;
};

// The same circle, but the customer asks for the shop only when it is used. By then the shop
// exists, and the circle is broken.
struct Shop;
struct Customer {
    CurrentInjected<Shop> shop;
};
struct Shop {
    Injected<Customer> customer;
    int apples = 3;
};

struct ContainerTest : testing::Test {
    ContainerTest() { restartProcess(); }
};

TEST_F(ContainerTest, ServesAnInterfaceByTypeAndName) {
    // Made before anything is registered, which works because it does not ask before its first use
    // below.
    LazyInjected<Greeter> later;
    container().add<Greeter, Polite>(Scope::application);
    container().add<Greeter>(Scope::application, "short", [] {
        struct Short : Greeter {
            std::string greet() override { return "Hi"; }
        };
        return std::make_shared<Short>();
    });

    Injected<Greeter> greeter;
    Injected<Greeter> shortGreeter{"short"};
    EXPECT_EQ(greeter->greet(), "Good evening");
    EXPECT_EQ(later->greet(), "Good evening");
    EXPECT_EQ(shortGreeter->greet(), "Hi");
    // A missing name gives an empty result here, where resolve would end the program.
    EXPECT_FALSE(container().resolveIfRegistered<Greeter>("rude"));
}

TEST_F(ContainerTest, KeepsInstancesAsLongAsTheirScopeSays) {
    container().add<Wallet>(Scope::application, "application", [] { return std::make_shared<Wallet>(); });
    container().add<Wallet>(Scope::signIn, "signIn", [] { return std::make_shared<Wallet>(); });
    container().add<Wallet>(Scope::shared, "shared", [] { return std::make_shared<Wallet>(); });
    auto balance = [](const char* scope) { return container().resolve<Wallet>(scope)->balance; };

    // Both name the same wallet at first. After the scope is emptied, this one follows to the new
    // wallet while the one below keeps the old.
    CurrentInjected<Wallet> current{"signIn"};
    Injected<Wallet> ofFirstPlayer{"signIn"};
    {
        // The container does not keep a shared instance alive; this holder does. That is why the 5
        // set in the loop is seen here and lost after the block.
        Injected<Wallet> shared{"shared"};
        for (auto name : {"application", "signIn", "shared"}) container().resolve<Wallet>(name)->balance = 5;
        EXPECT_EQ(shared->balance, 5);
    }
    EXPECT_EQ(balance("application"), 5);
    EXPECT_EQ(balance("signIn"), 5);
    EXPECT_EQ(balance("shared"), 0) << "nobody held it any more";

    container().empty(Scope::signIn);
    EXPECT_EQ(balance("application"), 5);
    EXPECT_EQ(balance("signIn"), 0) << "the last player's wallet, although somebody still holds it";
    EXPECT_EQ(current->balance, 0);
    EXPECT_EQ(ofFirstPlayer->balance, 5);
}

TEST_F(ContainerTest, RegisteringAgainKeepsTheInstanceThatExists) {
    container().add<Wallet>(Scope::signIn, [] { return std::make_shared<Wallet>(Wallet{1}); });
    EXPECT_EQ(container().resolve<Wallet>()->balance, 1);
    container().add<Wallet>(Scope::signIn, [] { return std::make_shared<Wallet>(Wallet{2}); });
    // The new factory waits its turn: it is not asked until the scope has been emptied.
    EXPECT_EQ(container().resolve<Wallet>()->balance, 1);
    container().empty(Scope::signIn);
    EXPECT_EQ(container().resolve<Wallet>()->balance, 2);
}

TEST_F(ContainerTest, TwoServicesMayNeedEachOtherWhenOneAsksAnew) {
    container().add<Shop>(Scope::application);
    container().add<Customer>(Scope::application);
    EXPECT_EQ(container().resolve<Customer>()->shop->apples, 3);
}

TEST_F(ContainerTest, NamesWhatIsMissingAndWhatGoesInCircles) {
    struct Unknown {};
    // A death test runs the statement in a child process, so the test itself survives the abort
    // and reads the message.
    EXPECT_DEATH(container().resolve<Unknown>("noAuth"), "Unknown named \"noAuth\" could not be resolved");

    container().add<Hen>(Scope::application);
    container().add<Egg>(Scope::application);
    EXPECT_DEATH(container().resolve<Hen>(), "Hen -> .*Egg -> .*Hen");
}

}  // namespace
