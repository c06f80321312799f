#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "Platform/Services/Log.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "Tests/Support/GameTest.hpp"
#include "Tests/Support/ScreenTest.hpp"
#include "app/AlertPresenter.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/CorvaneFlowContainerView.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/DeviceOrientation.hpp"
#include "app/LaunchButtonView.hpp"
#include "app/NoticesView.hpp"
#include "app/OpenedLinks.hpp"
#include "app/PortraitWindowPresenter.hpp"
#include "app/QelmLogger.hpp"
#include "app/QelmLogsView.hpp"
#include "app/RightSidePanelView.hpp"

using testing::HasSubstr;

namespace diamondel {

namespace {

// Silences the log for the length of a test. The base is built first, so world already exists when
// ann is added to its backend.
struct ShellTest : Game<ScreenTest> {
    ShellTest() {
        setLogListener([](const LogLine&) {});
    }
    // The screen goes before the game's window, and the listener is reset last so that whatever
    // these two calls log still reaches the silent one.
    ~ShellTest() override {
        close();
        PG_Close();
        setLogListener({});
    }

    // A reference into the backend's own data: tests add more players and still use ann.id, so the
    // backend must keep earlier players in place.
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+12125550123"});
};

TEST_F(ShellTest, ThePanelShowsWhereThePlayerStands) {
    std::vector<standin::Tournament::Entry> entries{{ann.id}};
    // Rivals score 3 to 8 while ann has no score yet. The board has room for 8, 7 and 6, but
    // rival5 is already left out.
    for (int score = 3; score < 9; ++score)
        entries.push_back({world.backend.add({.username = "rival" + std::to_string(score)}).id, score});
    world.backend.add({.title = "Derby", .gameId = "HOMERUNS", .entries = entries});
    world.backend.add({.title = "Kings", .gameId = "STRIKEOUTS", .entries = {{ann.id}}});
    signIn(ann);
    show(RightSidePanelView(), {200, 480});
    startGame();
    advance(2);
    EXPECT_TRUE(shows("Derby"));
    EXPECT_TRUE(shows("rival6"));
    EXPECT_FALSE(shows("rival5"));
    EXPECT_TRUE(shows("Home Runs"));

    // Seven home runs tie ann with rival7 behind rival8, and the tie counts as 2nd place, not 3rd.
    homeRun(7);
    advance(5);
    EXPECT_TRUE(shows("2nd"));
    EXPECT_TRUE(shows("7 HR"));
    // Dragging left turns from Derby to Kings, where ann is entered but has no score, hence the
    // waiting text.
    drag("Derby", {-150, 0});
    advance(1);
    EXPECT_TRUE(shows("Waiting..."));

    EXPECT_FALSE(shows("No connection"));
    world.network->goOffline();
    advance(10);
    EXPECT_TRUE(shows("No connection"));
    world.network->goOnline();
    advance(60);
    EXPECT_FALSE(shows("No connection"));

    // At 90 wide instead of 200 the full name of the game gives way to its short form.
    show(RightSidePanelView(), {90, 480});
    EXPECT_FALSE(shows("Home Runs"));
    EXPECT_TRUE(shows("HR"));
    EXPECT_TRUE(statistics().canSubmitScores());
    statistics().isPaused = true;
    EXPECT_FALSE(statistics().canSubmitScores());
}

TEST_F(ShellTest, AfterAGameTheTrophyLeadsToOnesPlaceAndCallsForAnotherRound) {
    PG_Open(false);
    // Three attempts with one entry used leave ann another try, which is what the replay text
    // further down depends on.
    auto& derby = world.backend.add(
        standin::Tournament{.title = "Derby", .maxAttempts = 3, .entries = {{.playerId = ann.id}}});
    // The tile refers to the tournament by id, so the tournament has to be added first.
    world.backend.featured = {{.type = "BIG", .tiles = {{.tournamentId = derby.id}}}};
    signIn(ann);
    startGame();
    advance(2);
    homeRun(7);
    endGame();
    advance(10);

    show(LaunchButtonView(), {140, 75});
    tap("Win prizes");
    advance(5);
    // The scene pointer is dereferenced at once, so the wait after the tap must be long enough for
    // the window to have opened.
    Scene& competitions = *PortraitWindowPresenter::shared()->scene();
    for (const char* text : {"Derby", "ann", "7", "Replay your round"})
        EXPECT_TRUE(platform::find(competitions, text)) << text << platform::outline(competitions);
    PortraitWindowPresenter::shared()->close();
}

TEST_F(ShellTest, WhoJoinsATournamentDuringASavedGameHearsThatItDoesntCount) {
    PG_Open(false);
    auto& derby = world.backend.add({.title = "Derby", .gameId = "HOMERUNS"});
    signIn(ann);
    startGame();
    SendKludge2001Event(9008, 2, 0, 0);
    advance(2);
    // Establishes that no banner is up yet, so the one found at the end comes from joining.
    EXPECT_FALSE(BannerPresenter::shared()->banner());
    statistics().presentFlowContainer();
    advance(2);
    // Joining is simulated by writing the entry straight into the backend while the competitions
    // are open; the notice is expected after they close.
    derby.entries = {{ann.id}};
    PortraitWindowPresenter::shared()->close();
    advance(2);
    const auto& notice = BannerPresenter::shared()->banner();
    // A missing banner becomes an empty message, so the test fails on the match instead of
    // dereferencing nothing.
    EXPECT_THAT(notice ? notice->message : "", HasSubstr("Start a new game"));
}

// A view that tears down its own window, opens another under the same tag and dismisses that too,
// all while it is still appearing.
struct HastyScreen : Component<HastyScreen> {
    View body(Context& context) const {
        // The handlers capture this handle by copy yet share one value: what closeTwice writes,
        // the other handler reads.
        const auto isStillThere = context.state(true);
        const auto closeTwice = [=] {
            auto& windows = *PortraitWindowPresenter::shared();
            windows.dismiss(1);
            windows.present(text("Another one"), 1);
            windows.dismiss(1);
            // Written after both dismissals, so the state has to outlive the window it belonged
            // to.
            isStillThere = false;
        };
        // The handler added last runs first: the state starts as true, and the inner handler can
        // find false only if closeTwice has already run.
        return text("Hasty").onAppear([=] { EXPECT_FALSE(isStillThere()); }).onAppear(closeTwice);
    }
};

TEST_F(ShellTest, AWindowLivesAsLongAsSomethingIsAtWorkInIt) {
    PG_Open(false);
    auto& windows = *PortraitWindowPresenter::shared();
    windows.present(HastyScreen{}, 1);
    advance(1);
    EXPECT_FALSE(windows.isPresenting());

    // On its way out this view dismisses tag 1 itself, the same tag its successor is about to use.
    windows.present(text("The last words").onDisappear([] { PortraitWindowPresenter::shared()->dismiss(1); }),
                    1);
    advance(1);
    windows.dismiss(1);
    // Presented right after the dismissal, with no time between. The old view's own dismiss(1)
    // must not take this one down.
    windows.present(text("The next one"), 1);
    advance(1);
    EXPECT_TRUE(windows.isPresenting());
    windows.close();
}

TEST_F(ShellTest, NoticesComeAndGo) {
    show(NoticesView(), {1040, 480});
    auto& banners = *BannerPresenter::shared();
    bool retried = false;
    banners.show({BannerState::error, "First"});
    advance(3);
    // No duration is given, so this banner must outlast the 20 seconds below; the time limit of
    // the first one must not remove it either.
    banners.show({BannerState::error, "Second", {{"Retry", [&] { retried = true; }}}}, std::nullopt);
    advance(20);
    EXPECT_FALSE(shows("First"));
    tap("Retry");
    advance(1);
    EXPECT_TRUE(retried);
    EXPECT_FALSE(shows("Second"));

    // Two lasting notices and then a timed error are stacked up. They are shown newest first:
    // Third, Paid out, Paid in.
    for (const char* news : {"Paid in", "Paid out"}) banners.show({BannerState::info, news}, std::nullopt);
    banners.show({BannerState::error, "Third"});
    for (const char* next : {"Third", "Paid out", "Paid in"}) {
        advance(1);
        EXPECT_TRUE(shows(next)) << outline();
        // Third leaves by itself within 5 seconds, the others wait for Close. Wrapping the literal
        // in a std::string compares the text rather than two pointers.
        next == std::string("Third") ? advance(5) : tap("Close");
    }
    advance(1);
    EXPECT_FALSE(banners.banner());

    // With this variable set, the first home run brings up the mode notice and the second one
    // doesn't.
    QuobbVariables()[365] = 1;
    startGame();
    homeRun();
    advance(1);
    EXPECT_TRUE(shows("T-Ball Mode"));
    tap("OK");
    homeRun();
    advance(1);
    EXPECT_FALSE(shows("T-Ball Mode")) << "once is enough";
}

TEST_F(ShellTest, AnAlertKeepsTheKeysToItselfUntilItIsAnswered) {
    PG_Open(false);
    advance(2);
    // Fetched only after the wait, because the overlay appears some time after the window opens.
    auto overlay = CorvaneOverlayManagerSwift::shared()->overlay();
    // Yields what the overlay's handler returns: true if it kept the key, false if the key goes on
    // to the game.
    auto press = [&](std::int32_t key) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        return overlay->handle(event);
    };
    EXPECT_FALSE(press('h'));
    AlertPresenter::shared()->alert = Alert{"Rain", "The game waits."};
    // An ordinary key is swallowed but doesn't answer the alert. Enter on the keypad does, and is
    // swallowed as well; after that Return passes through again.
    EXPECT_TRUE(press('h'));
    EXPECT_TRUE(AlertPresenter::shared()->alert());
    EXPECT_TRUE(press(SDLK_KP_ENTER));
    EXPECT_FALSE(AlertPresenter::shared()->alert());
    EXPECT_FALSE(press(SDLK_RETURN));
}

TEST_F(ShellTest, TheTrophyHasAKeyOfItsOwn) {
    PG_Open(false);
    advance(2);
    SDL_Event key{};
    key.type = SDL_KEYDOWN;
    key.key.keysym.sym = SDLK_F2;
    // Applies a change, sends F2 and tells whether the window opened. Each call builds on the
    // state the previous one left behind.
    const auto opensAfter = [&](auto change) {
        change();
        CorvaneOverlayManagerSwift::shared()->overlay()->handle(key);
        return PortraitWindowPresenter::shared()->isPresenting();
    };
    EXPECT_FALSE(opensAfter([] { AlertPresenter::shared()->alert = Alert{"Rain", "The game waits."}; }));
    // The alert has to go first, or the next check would pass because of it and not because of the
    // pause.
    AlertPresenter::shared()->alert = std::nullopt;
    EXPECT_FALSE(opensAfter([&] { statistics().isPaused = true; })) << "the game's menu hides the trophy";
    EXPECT_TRUE(opensAfter([&] { statistics().isPaused = false; }));
    PortraitWindowPresenter::shared()->close();
}

TEST_F(ShellTest, OnlyThePlayerTurnsTheLeaderboards) {
    for (const char* game : {"HOMERUNS", "STRIKEOUTS", "RUNS"})
        world.backend.add(standin::Tournament{.title = game, .gameId = game, .entries = {{ann.id}}});
    PG_Open(false);
    advance(2);
    signIn(ann);
    startGame();
    advance(2);
    auto overlay = CorvaneOverlayManagerSwift::shared()->overlay();
    // Sends the event to the overlay and returns the title of the leaderboard shown afterwards.
    auto shownAfter = [&](const SDL_Event& event) {
        overlay->handle(event);
        return statistics().activeTournaments()[std::size_t(statistics().tournaments()->shown())].title;
    };
    SDL_Event down{}, up{}, left{}, right{}, tab{};
    down.type = up.type = left.type = right.type = SDL_MOUSEWHEEL;
    down.wheel.y = -1;
    up.wheel.y = 1;
    left.wheel.x = -1;
    right.wheel.x = 1;
    tab.type = SDL_KEYDOWN;
    tab.key.keysym.sym = SDLK_TAB;
    // The declarators run from left to right. Scrolling up at the first board changes nothing, so
    // it yields the starting title; scrolling down then yields its neighbour.
    const std::string first = shownAfter(up), second = shownAfter(down);
    EXPECT_NE(first, second);
    EXPECT_EQ(shownAfter(up), first);
    EXPECT_EQ(shownAfter(right), second);
    EXPECT_EQ(shownAfter(left), first);
    // Tab steps from first to second to third and then wraps to first, whereas the wheel stops at
    // the last board.
    EXPECT_EQ(shownAfter(tab), second);
    const std::string third = shownAfter(tab);
    EXPECT_EQ(shownAfter(down), third) << "it is the last one";
    EXPECT_EQ(shownAfter(tab), first);

    for (int tournament = 0; tournament < 3; ++tournament) {
        homeRun();
        strikeOut();
        advance(5);
        // An empty event turns nothing and merely reads the title, so new scores must not have
        // moved the board.
        EXPECT_EQ(shownAfter({}), first);
    }
}

TEST_F(ShellTest, ABannerGoesWithItsPlayerAndCallsNobodyBack) {
    auto& banner = BannerPresenter::shared()->banner;
    world.backend.disturb("GetRecommendedPoolTournaments", {.status = 503, .times = 1000});
    signIn(ann);
    // Waits at most 60 seconds for the failing requests to raise a banner; the assertion after it
    // guards the dereference of the button.
    for (int seconds = 0; seconds < 60 && !banner(); ++seconds) advance(1);
    ASSERT_TRUE(banner());
    // Copied, because signing out removes the banner that holds the action.
    const Action retry = banner()->button->action;
    finished(auth()->signOut());
    EXPECT_FALSE(banner());

    auto& bob = world.backend.add({.username = "bob", .phoneNumber = "+12125550124"});
    world.backend.add({.title = "Derby", .gameId = "HOMERUNS", .entries = {{bob.id}}});
    signIn(bob);
    advance(10);
    // Ends the failures before the old action is called, so that a request it might make is no
    // longer turned away.
    world.backend.disturb("GetRecommendedPoolTournaments", {.times = 0});
    // The action belongs to ann's session but runs in bob's. His list must still hold just his one
    // tournament.
    retry();  // the finger was still on it
    advance(2);
    EXPECT_EQ(statistics().activeTournaments().size(), 1u);
}

TEST_F(ShellTest, WhoLooksAtAnotherProgramDoesntMissAPitch) {
    PG_Open(false);
    advance(2);
    startGame();
    auto overlay = CorvaneOverlayManagerSwift::shared()->overlay();
    auto focus = [&](SDL_WindowEventID change) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = std::uint8_t(change);
        overlay->handle(event);
    };
    // A loss of 0.1 seconds must leave no key behind, even a second after the focus is back. A
    // loss lasting a full second queues a space.
    focus(SDL_WINDOWEVENT_FOCUS_LOST);
    advance(0.1);
    focus(SDL_WINDOWEVENT_FOCUS_GAINED);
    advance(1);
    EXPECT_EQ(PK_NextKey(), 0);
    focus(SDL_WINDOWEVENT_FOCUS_LOST);
    advance(1);
    EXPECT_EQ(PK_NextKey(), ' ');
}

TEST_F(ShellTest, NothingStandsInFrontOfAGameThatAsksWhetherToClose) {
    PG_Open(false);
    advance(2);
    auto& presenter = *PortraitWindowPresenter::shared();
    presenter.present(text("Prizes"), 1, false);
    SDL_Event close{.type = SDL_WINDOWEVENT};
    close.window.event = SDL_WINDOWEVENT_CLOSE;
    // The event names the game's own window, since the prizes have a window too. The overlay takes
    // the prizes down and still lets the game have the event.
    close.window.windowID = SDL_GetWindowID(PG_Window());
    EXPECT_FALSE(CorvaneOverlayManagerSwift::shared()->overlay()->handle(close));
    EXPECT_FALSE(presenter.isPresenting());
}

TEST_F(ShellTest, TheGameHearsNothingWhileThePrizesStandInFront) {
    PG_Open(false);
    advance(2);
    for (const auto type : {SDL_KEYDOWN, SDL_MOUSEBUTTONDOWN}) {
        SDL_Event event{.type = type};
        // SDL_Event is a union, and windowID sits at the same place in key and mouse button
        // events, so this one assignment serves both types.
        event.key.windowID = SDL_GetWindowID(PG_Window());
        const auto isKept = [&] { return CorvaneOverlayManagerSwift::shared()->overlay()->handle(event); };
        PortraitWindowPresenter::shared()->present(text("Prizes"), 1);
        EXPECT_TRUE(isKept());
        PortraitWindowPresenter::shared()->dismiss(1);
        EXPECT_FALSE(isKept());
    }
}

TEST_F(ShellTest, OnlyLinksOfTheWebSiteOpenTheCompetitions) {
    PG_Open(false);
    userDefaults().set("CORVANE_URL_SCHEME", "diamondel");
    const std::string invitation = "https://www.example.org/referral?gamesMatchupId=8";
    // A link opens the window if host and path are known, whether it comes with the app's scheme,
    // as https or wrapped by sharedLink. An unknown path, a foreign host, a callback or plain text
    // opens nothing.
    const std::pair<std::string, bool> cases[] = {
        {"diamondel://www.example.org/AddFunds", true},
        {invitation, true},
        {sharedLink(invitation), true},
        {"diamondel://www.example.org/nowhere", false},
        {"diamondel://elsewhere.example/AddFunds", false},
        {"diamondel://callback/?code=forged", false},
        {"no link", false},
        {"", false},
    };
    auto& window = *PortraitWindowPresenter::shared();
    for (const auto& [link, opens] : cases) {
        openLink(link);
        advance(2);
        EXPECT_EQ(window.isPresenting(), opens) << link;
        // Closing after each case keeps a window that was opened by one link from counting for the
        // next.
        window.close();
    }
}

TEST_F(ShellTest, ALinkIsShownInTheWindowThatIsOpen) {
    PG_Open(false);
    // SDL2 has no call that lists its windows, so ids 1 to 999 are probed; an id without a window
    // gives null.
    const auto windows = [] {
        std::vector<std::uint32_t> open;
        for (std::uint32_t id = 1; id < 1000; ++id)
            if (SDL_GetWindowFromID(id)) open.push_back(id);
        return open;
    };
    auto& presenter = *PortraitWindowPresenter::shared();
    const std::string link = "https://www.example.org/AddFunds";
    openLink(link);
    advance(2);
    const Scene* first = presenter.scene();
    const auto before = windows();
    openLink(link);
    // The scene is replaced at once, yet the window ids compared below stay the same: the second
    // link reuses the open window.
    EXPECT_NE(presenter.scene(), first);
    advance(2);
    EXPECT_TRUE(presenter.isPresenting());
    EXPECT_EQ(windows(), before);
    // Exactly one window fewer remains, so the flow's window is really destroyed while the game's
    // stays open.
    presenter.dismiss(PortraitWindowPresenter::flowWindowTag);
    advance(1);
    EXPECT_EQ(windows().size(), before.size() - 1);
}

TEST_F(ShellTest, TheCompetitionsOpenUnlessSomethingIsInTheWay) {
    PG_Open(false);
    show(CorvaneFlowContainerView{.client = corvane().client});
    EXPECT_FALSE(shows("Phone"));
    advance(2);
    EXPECT_TRUE(shows("Phone"));
    // Typed before the connection drops, so that finding the formatted number afterwards proves
    // that the form kept its state.
    enter("phoneNumber", "2125550123");
    world.network->goOffline();
    advance(2);
    EXPECT_FALSE(shows("Phone"));
    world.network->goOnline();
    advance(2);
    EXPECT_TRUE(shows("(212) 555-0123")) << "what was open is still there";
    close();

    HeldDevice::shared()->orientation = DeviceOrientation::faceUp;
    show(CorvaneFlowContainerView{.client = corvane().client});
    advance(2);
    EXPECT_TRUE(shows("Rotate"));
    EXPECT_FALSE(shows("Phone"));
    HeldDevice::shared()->orientation = DeviceOrientation::portrait;
    advance(2);
    EXPECT_TRUE(shows("Phone"));
    close();

    // Versions must be compared part by part as numbers: 9 is less than 10, so 1.9.1 is too old
    // for 1.10, though as plain text it would sort after it.
    describeHost({{"CFBundleShortVersionString", "1.9.1"}});
    userDefaults().set("remoteConfiguration", JSON::object({{"ios_minimum_version", "1.10"}}));
    show(CorvaneFlowContainerView{.client = corvane().client});
    EXPECT_TRUE(shows("Update Required"));
    // A lost connection takes precedence over the update notice.
    world.network->goOffline();
    mainQueue().settle();
    EXPECT_TRUE(shows("No Internet Connection"));
}

TEST_F(ShellTest, ThePortraitWindowHoldsOneViewAtATime) {
    PG_Open(false);
    auto& presenter = *PortraitWindowPresenter::shared();
    ProcessRoomChange(3);
    int completions = 0;
    presenter.present(text("a"), 1, true, [&] { completions++; });
    // Refused while tag 1 holds the window: dismissing tag 2 below leaves it open, and dismissing
    // tag 1 closes it.
    presenter.present(text("b"), 2, true, [&] { completions++; });
    EXPECT_EQ(PK_NextKey(), 0);
    advance(1);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(PK_NextKey(), ' ');
    presenter.dismiss(2);
    EXPECT_TRUE(presenter.isPresenting());
    presenter.dismiss(1);
    EXPECT_FALSE(presenter.isPresenting());
    presenter.present(text("b"), 2, true);
    EXPECT_TRUE(presenter.isPresenting());
    // Dismissed before any time has passed, so the space that an open window queues after a while
    // must never arrive.
    presenter.dismiss(2);
    advance(2);
    EXPECT_EQ(PK_NextKey(), 0) << "whoever is back in the game has pressed nothing";
}

TEST_F(ShellTest, TheOverlayWaitsForItsWindow) {
    auto& log = *QelmLogger::shared();
    advance(2);
    // Both delays expected in this test equal 0.2 seconds times the attempt: 4 gives 0.8 and 10
    // gives 2.0. Ten such waits add up to 11 seconds, within the 20 allowed below.
    EXPECT_THAT(log.exportText(), HasSubstr("retrying in 0.8s (attempt 4/10)"));
    PG_Open(false);
    advance(2);
    EXPECT_TRUE(CorvaneOverlayManagerSwift::shared()->overlay());
    PG_Close();
    // Removes the lines of the first search, so that the expectations below can be met only by the
    // second.
    log.clearLogs();
    InitializeOverlay();
    advance(20);
    EXPECT_THAT(log.exportText(), HasSubstr("retrying in 2.0s (attempt 10/10)"));
    EXPECT_THAT(log.logs().back().message, HasSubstr("Failed to find main window after 10 attempts"));
}

TEST_F(ShellTest, TheDiaryCanBeSearched) {
    auto& log = *QelmLogger::shared();
    log.clearLogs();
    log.log("A Home run", "Stats");
    log.log("Nobody is home", "General");
    log.log("Rain", "Weather");
    show(QelmLogsView());
    // Rain was logged last but stands higher on the screen: the newest entry comes first.
    EXPECT_LT(frame("Rain").y, frame("A Home run").y);
    tap("Search logs...");
    // The search ignores case, so HOME matches both Home and home. Tapping Stats then narrows that
    // result further instead of replacing it.
    type("HOME");
    EXPECT_FALSE(shows("Rain"));
    tap("Stats");
    EXPECT_TRUE(shows("A Home run"));
    EXPECT_FALSE(shows("Nobody"));
    tap("Share");
    EXPECT_TRUE(shows("Outbox/Qelm Logs.txt")) << outline();
    tap("Clear");
    EXPECT_TRUE(shows("No logs found"));
}

struct UnconfiguredTest : FreshProgram {};

TEST_F(UnconfiguredTest, TheGameRunsWithoutCompetitions) {
    std::vector<std::string> lines;
    setLogListener([&](const LogLine& line) {
        if (line.message.find("competitions") != std::string::npos) lines.push_back(line.message);
    });
    // Keys and quitting are scheduled beforehand, because the test gets control back only once
    // PlayGame has returned.
    for (int second : {1, 2}) mainQueue().after(second, [] { PK_QueueKey('\r'); });
    mainQueue().after(5, [] { PS_Quit(); });
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});
    // The listener holds a reference to the local lines, so it must be gone before the test ends.
    setLogListener({});
    // Exactly one message about competitions is allowed, and it has to name the setting.
    EXPECT_THAT(lines, testing::ElementsAre(HasSubstr("CORVANE_API_URL")));
    EXPECT_FALSE(corvane().client);
}

TEST_F(ShellTest, TheLeaderboardThatIsLookedAtStaysWhenOthersComeAndGo) {
    auto& tournaments = world.backend;
    for (const char* title : {"First", "Second", "Third"})
        tournaments.add(standin::Tournament{.title = title, .entries = {{ann.id}}});
    signIn(ann);
    show(RightSidePanelView(), {200, 480});
    startGame();
    advance(2);
    // Returns a copy, and an empty matchup if the index lies past the end of a list that has
    // shrunk.
    const auto shown = [&] {
        const auto& all = statistics().activeTournaments();
        const auto index = std::size_t(statistics().tournaments()->shown());
        return index < all.size() ? all[index] : ::corvane::TournamentsMatchup();
    };
    statistics().tournaments()->turnLeaderboards(2);
    const std::string last = shown().title, first = statistics().activeTournaments()[0].id;
    // Closes the tournament in the backend, then fetches the list anew and waits until that is
    // finished.
    const auto end = [&](const std::string& id) {
        for (auto& tournament : tournaments.tournaments)
            if (tournament.id == id) tournament.status = "CLOSED";
        finished(statistics().fetchTournaments(true));
    };
    advance(1);
    end(first);
    // With the first of three gone, the same board has moved from index 2 to 1, so the index must
    // follow the tournament.
    EXPECT_EQ(shown().title, last);
    advance(1);
    // Being selected isn't enough: the centre of the title has to lie inside the visible scene.
    EXPECT_TRUE(Rect({}, scene->size()).contains(frame(last).center())) << outline();
    // When the board being looked at is itself the one that ends, the panel falls back to the
    // first.
    end(shown().id);
    EXPECT_EQ(statistics().tournaments()->shown(), 0);
}

}  // namespace

}  // namespace diamondel
