#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "Platform/Services/Container.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// Counts its taps, and leads back.
struct Room : Component<Room> {
    std::string name;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        auto taps = context.state(0);
        return CorvaneNavigationView{
            .leading = NavBackButton{.action = [=] { stack->pop(); }},
            .title = NavText{.text = name},
            .content = button("Taps: " + std::to_string(taps()), [=] { taps = taps() + 1; })};
    }
};

class NavigationTest : public ScreenTest {
 protected:
    NavigationTest() {
        container().add<CorvaneSnackBarManager>(Scope::application);
        View navigation = NavigationStackView{.stack = stack, .root = Room{.name = "Hall"}};
        show(SnackBarHost{.content = navigation,
                          .presentScreenOnTap = [this](const Screen& screen) { stack->present(screen); }});
    }
    // Looks right after a change, before anything has arrived, and again when all is still.
    void expect(const std::string& room) {
        for (double seconds : {0.0, 1.0}) {
            advance(seconds);
            EXPECT_TRUE(shows(room)) << outline();
            for (const char* other : {"Hall", "Cellar", "Attic", "Garden"})
                if (room != other) EXPECT_FALSE(shows(other)) << outline();
        }
    }
    void push(const std::string& name, NavigationStack::Push options = {}) {
        options.id = name;
        stack->push(Room{.name = name}, options);
        mainQueue().settle();
    }
    void send(const std::string& message) {
        container().resolve<CorvaneSnackBarManager>()->show({.message = message});
        mainQueue().settle();
    }

    std::shared_ptr<NavigationStack> stack = make<NavigationStack>();
};

TEST_F(NavigationTest, NobodyTypesIntoAScreenBehind) {
    struct Money : ObservableObject {
        Published<std::string> amount{this, "25"}, card{this, ""};
        Published<std::optional<std::string>> loading{this, {}};
    };
    struct CardForm : Component<CardForm> {
        std::shared_ptr<Money> money;
        View body(Context&) const {
            return textField("Card", money->card).apply(loadingOverlayPopup, money->loading());
        }
    };
    auto money = make<Money>();
    stack->push(textField("Amount", money->amount));
    mainQueue().settle();
    tap("25");
    EXPECT_TRUE(scene->typing());
    stack->push(CardForm{.money = money});
    mainQueue().settle();
    EXPECT_FALSE(scene->typing());
    for (int i = 0; i < 3; ++i) {
        press(Key::tab);
        type("1");
    }
    EXPECT_EQ(money->amount(), "25");
    EXPECT_EQ(money->card(), "111");

    money->loading = "Adding your card";
    mainQueue().settle();
    press(Key::tab);
    EXPECT_FALSE(scene->text({"2"}));
    EXPECT_EQ(money->card(), "111");
}

TEST_F(NavigationTest, ScreensKeepTheirStateWhileOthersStandInFrontOfThem) {
    tap("Taps: 0");
    push("Cellar");
    expect("Cellar");
    EXPECT_TRUE(shows("Taps: 0"));
    tap("nav-back");
    expect("Hall");
    EXPECT_TRUE(shows("Taps: 1"));
    tap("nav-back");
    expect("Hall");
}

TEST_F(NavigationTest, OtherScreensTakeThePlaceOfAll) {
    push("Cellar");
    stack->set({{.id = "Attic", .view = Room{.name = "Attic"}}, {.view = Room{.name = "Garden"}}});
    expect("Garden");
    stack->pop();
    expect("Attic");
    stack->set({});
    expect("Hall");
}

TEST_F(NavigationTest, GoesBackAsFarAsItIsTold) {
    for (const char* room : {"Cellar", "Attic", "Garden"}) push(room);
    stack->popTo("Nowhere");
    expect("Garden");
    stack->popTo("Attic");
    expect("Attic");
    push("Cellar");
    expect("Cellar");
    EXPECT_EQ(stack->views().size(), 1u);
    push("Garden", {.transition = std::nullopt});
    stack->popToRoot(std::nullopt);
    expect("Hall");
}

TEST_F(NavigationTest, ASwipeFromTheEdgeGoesBack) {
    struct Case {
        double from, by;
        bool allowed, leaves;
    };
    for (auto [from, by, allowed, leaves] : {Case{49, 120, true, true}, Case{51, 120, true, false},
                                             Case{20, 40, true, false}, Case{20, 120, false, false}}) {
        push("Attic", {.allowsSwipeBack = allowed});
        drag(Point{from, 400}, {by, 0});
        expect(leaves ? "Hall" : "Attic");
        stack->popToRoot();
        advance(1);
    }
}

TEST_F(NavigationTest, ASwipeGoesBackInTheInnermostFlowFirst) {
    auto flow = make<NavigationStack>();
    stack->push(NavigationStackView{.stack = flow, .root = Room{.name = "Cellar"}});
    flow->push(Room{.name = "Attic"});
    expect("Attic");
    for (const char* next : {"Cellar", "Hall"}) {
        drag(Point{10, 400}, {120, 0});
        expect(next);
    }
}

TEST_F(NavigationTest, PresentsOneScreenAtATime) {
    int dismissed = 0;
    stack->present(Room{.name = "Cellar"}, "cellar");
    stack->present(Room{.name = "Cellar"}, "cellar");
    expect("Cellar");
    tap("Taps: 0");
    stack->present(Room{.name = "Cellar"}, "cellar");
    expect("Cellar");
    EXPECT_TRUE(shows("Taps: 1"));

    stack->present(Room{.name = "Attic"});
    advance(1);
    expect("Attic");
    stack->dismissPresented([&] { ++dismissed; });
    expect("Hall");
    EXPECT_EQ(dismissed, 1);
}

TEST_F(NavigationTest, MessagesShowOnTheForemostScreenOnly) {
    send("Saved");
    EXPECT_TRUE(shows("Saved"));
    advance(5);
    EXPECT_FALSE(shows("Saved"));

    stack->present(Room{.name = "Attic"});
    advance(1);
    send("Sent");
    EXPECT_TRUE(shows("Sent"));
    stack->dismissPresented();
    advance(1);
    EXPECT_TRUE(shows("Sent")) << "somebody may still be reading it";
    advance(5);
    EXPECT_FALSE(shows("Sent"));
}

TEST_F(NavigationTest, WhatStaysUntilItIsTouchedIsReadOnceTheNextHasGone) {
    const auto manager = container().resolve<CorvaneSnackBarManager>();
    const auto news = [](const std::string& message) {
        return CorvaneSnackBar::Configuration{.message = message,
                                              .screenToPresent = Screen{.view = text("Why")}};
    };
    const auto refusal = news("Not verified");
    stack->present(Room{.name = "Attic"});
    advance(1);
    for (const auto& message : {news("Paid in"), refusal, news("Paid out")}) manager->show(message);
    send("Saved");
    EXPECT_TRUE(shows("Saved")) << outline();
    manager->takeBack(refusal);
    stack->dismissPresented();
    for (const char* next : {"Paid out", "Paid in"}) {
        advance(10);
        EXPECT_TRUE(shows(next)) << outline();
        drag(next, {-40, 0});
    }
    advance(1);
    EXPECT_FALSE(shows("Paid out") || shows("Paid in") || shows("Not verified")) << outline();

    std::vector<std::string> told;
    const auto host =
        manager->forHost.publisher().sink([&](const auto& message) { told.push_back(message); });
    for (const char* message : {"Paid in", "Paid out"}) manager->show(news(message));
    close();
    EXPECT_EQ(told, std::vector<std::string>{"Paid in"}) << "nobody has seen it yet";
}

TEST_F(NavigationTest, GoesBackToAPlaceThatIsOpenAlready) {
    for (const std::string id : {"7", "8", "7"}) stack->push(Screen{.id = id, .view = text(id)});
    advance(1);
    ASSERT_EQ(stack->views().size(), 1u);
    EXPECT_EQ(stack->currentView()->id, "7");
}

TEST_F(NavigationTest, NothingHoldsTheScreensOnceTheyAreClosed) {
    auto witness = std::make_shared<int>();
    stack->push(button("Back", [witness, stack = stack] { stack->pop(); }));
    stack->present(button("Back", [witness, stack = stack] { stack->dismissPresented(); }));
    advance(1);
    EXPECT_GT(witness.use_count(), 1);
    close();
    EXPECT_EQ(witness.use_count(), 1);
}

struct Corridor : Component<Corridor> {
    bool hides = false;
    std::shared_ptr<int> shut;

    View body(Context&) const {
        return CorvaneNavigationView{.title = NavText{.text = "Corridor"},
                                     .trailing = NavCloseButton{.action = [=, this] { ++*shut; }},
                                     .content = text("Doors")}
            .apply(corvaneNavigationBarHideCloseButton, hides);
    }
};

TEST_F(NavigationTest, AHostMayHideTheCloseButton) {
    auto shut = std::make_shared<int>(0);
    show(Corridor{.shut = shut});
    tap("Close");
    EXPECT_EQ(*shut, 1);
    show(Corridor{.hides = true, .shut = shut});
    EXPECT_FALSE(shows("Close"));
    EXPECT_LT(frame("Corridor").bottom(), frame("Doors").y);

    // Whoever goes on from there has to come back.
    const View door = NavCloseButton{.action = [] {}};
    show(NavigationStackView{.stack = stack, .root = door}.apply(corvaneNavigationBarHideCloseButton, true));
    EXPECT_FALSE(shows("Close"));
    stack->present(door);
    advance(1);
    EXPECT_TRUE(shows("Close")) << outline();
    stack->dismissPresented();
    advance(1);
    EXPECT_FALSE(shows("Close"));
    stack->push(door);
    advance(1);
    EXPECT_TRUE(shows("Close")) << outline();
}

TEST_F(NavigationTest, MessagesAreReadAndAnsweredInFrontOfASheet) {
    struct Question : ObservableObject {
        Published<bool> isOpen{this, true};
        Published<double> height{this, 200};
    };
    const auto question = make<Question>();
    const auto sheet = [=] { return scrollView(text("Stake").frame({.height = question->height()})); };
    stack->push(text("Game").apply(CorvaneSheet{.isPresented = question->isOpen, .contentView = sheet}));
    advance(1);
    for (const double height : {200, 2000}) {
        question->height = height;
        advance(1);
        send("Paid");
        advance(1);
        EXPECT_TRUE(Rect({}, scene->size()).contains(frame("Paid").center())) << height << outline();
        if (height == 200) EXPECT_LT(frame("Paid").bottom(), scene->size().height - height);
        tap("Paid");
        advance(1);
        EXPECT_TRUE(question->isOpen() && !shows("Paid")) << height << outline();
    }
    container().resolve<CorvaneSnackBarManager>()->show(
        {.message = "Not verified", .screenToPresent = Screen{.view = text("Why not")}});
    advance(1);
    tap("Not verified");
    advance(1);
    EXPECT_TRUE(shows("Why not")) << outline();
}

}  // namespace corvane
