/*
 * Plays through the home screen and its feed of matchups as a signed-in player would, against the
 * simulated backend. A test sets up records, brings up a screen, a view model or a host's
 * component, acts on it and then checks texts, positions or the number of requests. Changed
 * records reach what is already open through publish, or when it asks again. Time stands under the
 * test's control, so an advance has to come between an action and the check of what it brings
 * about.
 */
#include "CorvaneSDK/Contests/Home/HomeViewModel.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "CorvaneSDK/PublicClient/CorvaneUI.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

using HomeTest = ContestsTest;

TEST_F(HomeTest, APlayerTakesAMatchupOfTheFeedForItsStake) {
    // bob backs Reyes, which leaves Okafor to ann. The card may word the same bet from either
    // side, hence the two texts accepted below.
    const auto& matchup = challenge(bob, 5);
    open(Screen::home());
    EXPECT_TRUE(shows("bob wins if M. Reyes has more hits than T. Okafor.") ||
                shows("You win if T. Okafor has more hits than M. Reyes."))
        << outline();
    // The first tap only leads to the confirmation, whose button names the stake. The money moves
    // with the second tap.
    tap("ACCEPT MATCHUP");
    advance(1);
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("Matchup accepted!")) << outline();
    // 20 less the stake of 5. Together with the single AcceptPVPMatchup call below this shows that
    // the stake was taken once.
    EXPECT_EQ(ann.balance, 15);
    EXPECT_EQ(matchup.status, "CONFIRMED");
    EXPECT_EQ(world.backend.callsOf("AcceptPVPMatchup").size(), 1);
    tap("Awesome");
    advance(1);
    EXPECT_TRUE(shows("You accepted this matchup")) << "the card says what has become of it" << outline();
    EXPECT_EQ(world.backend.misunderstandings, std::vector<std::string>());
}

TEST_F(HomeTest, ACardKnowsTheNewNameOfItsCreator) {
    challenge(bob, 5);
    open(Screen::home());
    // The name changes while the card is on screen and the screen isn't opened again, so the news
    // has to reach a card that is already drawn.
    bob.rename("bobby");
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("bobby")) << outline();
}

TEST_F(HomeTest, KnowsWhatIsGoingOnForItsPlayer) {
    // The view model is used without its screen, as these answers don't depend on what is drawn.
    const auto home = make<HomeViewModel>();
    advance(2);
    EXPECT_TRUE(home->isLoggedIn());
    EXPECT_EQ(home->accountStatus(), VerificationStatus::verified);
    EXPECT_FALSE(home->hasNotifications() || home->hasLiveEvents());

    // The ages 30, 10, 20 neither rise nor fall, while the list is expected to run from the latest
    // updatedAt to the earliest.
    for (const double age : {30, 10, 20}) {
        auto& matchup = challenge(ann, 5);
        world.backend.join(matchup, bob);
        matchup.status = "LOCKED";
        matchup.createdAt = Date::now() - age;
    }
    world.backend.notify(ann, "Your matchup has begun", "", "");
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(home->hasNotifications() && home->hasLiveEvents());
    ASSERT_EQ(home->liveContests()->size(), 3u);
    EXPECT_TRUE(std::ranges::is_sorted(*home->liveContests(), std::greater<>(), &CorvaneMatchup::updatedAt));

    finished(auth()->signOut());
    advance(2);
    // The same view model lives on after the sign-out, so it must drop what it knew of the player,
    // the account status included.
    EXPECT_FALSE(home->isLoggedIn() || home->accountStatus() || home->hasNotifications());
}

TEST_F(HomeTest, NewcomersAreToldOnceWhatTheyHaveToPlayWith) {
    ann.privateProfile["corvane_bucks_balance"] = 5;
    world.backend.configure("NEW_USER_CORVANE_BUCKS_REWARD_AMOUNT", "5");
    world.backend.publish();
    advance(2);
    open(Screen::home());
    EXPECT_TRUE(shows("We made it rain so you can play, here’s $5 to get you started now!")) << outline();
    tapAndWait("CREATE YOUR FIRST MATCHUP");
    EXPECT_TRUE(shows("CREATE MATCHUP")) << outline();
    // open builds a new stack and a new root, so that the greeting was seen has to be remembered
    // outside the screen.
    open(Screen::home());
    EXPECT_FALSE(shows("FOR A LIMITED TIME")) << outline();
}

TEST_F(HomeTest, WhoeverIsSlowerSeesAtOnceWhoWasFaster) {
    auto& cleo = world.backend.add({.username = "cleo"});
    auto& taken = challenge(bob);
    // cleo backs Okafor here, so the two cards differ in their hitter as well as in their creator.
    auto& left = challenge(cleo, 0, 1);
    open(Screen::home());
    advance(2);
    // ann has no part in this matchup. Its card stays and names who took it, but offers her no way
    // into it.
    world.backend.join(taken, cleo);
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Matchup accepted by")) << outline();
    EXPECT_FALSE(shows("view matchup")) << "it is none of theirs";
    // A cancelled matchup likewise keeps its card for those who are looking at it, now with a
    // note.
    world.backend.cancel(left, "CANCELED_BY_OWNER");
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Matchup cancelled")) << outline();

    // This time ann is the creator. Somebody else's acceptance must not be told as her own, and
    // she does get the button to the details.
    auto& own = challenge(ann);
    open(Screen::home());
    world.backend.join(own, cleo);
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("You accepted this matchup")) << outline();
    tap("view matchup");
    advance(2);
    EXPECT_TRUE(shows("MATCHUP DETAILS")) << outline();
}

TEST_F(HomeTest, ReadersKeepTheirPlaceWhenAMatchupIsTakenOrItsGameBegins) {
    // So long a name needs more room in the line that tells who accepted. A card that grew with it
    // would push the next one down.
    auto& max = world.backend.add({.username = "Maximilian the Magnificent", .balance = 100});
    // The card looks different before and during a game, so its height is checked for both. The
    // backend's matchups are cleared each time to leave just two cards.
    for (const char* status : {"PENDING", "IN_PROGRESS"}) {
        world.backend.professionalGames[0].status = status;
        world.backend.matchups.clear();
        auto& taken = challenge(bob, 5);
        const std::string takenId = taken.id;
        challenge(max, 7);
        open(Screen::home());
        // The $7 card lies below the one that will be taken, so its position shows a change in the
        // height of the card above. It is measured before the join and must be exactly equal
        // afterwards.
        const double place = frame("$7 MATCHUP").y;
        world.backend.join(*std::ranges::find(world.backend.matchups, takenId, &standin::Matchup::id), max);
        world.backend.publish();
        advance(2);
        ASSERT_TRUE(shows("Matchup accepted by")) << outline();
        EXPECT_EQ(frame("$7 MATCHUP").y, place) << status << outline();
    }
    // The screen is still that of the last round, where the game is in progress. No hits are
    // recorded yet, which counts as 0.
    EXPECT_TRUE(shows("0 H")) << outline();
    world.backend.professionals[0].figures["HITS"] = 3;
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("3 H")) << "nobody stakes money on an old score: " << outline();
}

TEST_F(HomeTest, AGameThatBeginsStaysInItsPlaceAndTellsItsScore) {
    challenge(bob, 5);
    open(Screen::home());
    EXPECT_TRUE(shows("COMING UP"));
    // The game begins with the feed already open. The card takes on the score at once but stays
    // under the heading it had.
    world.backend.professionalGames[0].status = "IN_PROGRESS";
    world.backend.professionals[0].figures["HITS"] = 3;
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("3 H")) << outline();
    EXPECT_TRUE(shows("COMING UP")) << "it would slip from under a finger: " << outline();
}

TEST_F(HomeTest, WhoeverMayTakeAMatchupSeesThatTheOtherSideIsPlayingAlready) {
    auto& backend = world.backend;
    challenge(bob, 5);
    backend.professionalGames.push_back({.homeTeam = "Foxes", .awayTeam = "Lanterns"});
    // Okafor moves to a second game that hasn't begun, so Reyes is playing while the other side of
    // the same matchup still waits. Accepting remains possible, and the card has to show both the
    // hits so far and the time left.
    backend.professionals[1].gameId = backend.professionalGames[1].id;
    backend.professionalGames[0].status = "IN_PROGRESS";
    backend.professionals[0].figures["HITS"] = 3;
    open(Screen::home());
    EXPECT_TRUE(shows("3 H")) << outline();
    EXPECT_TRUE(shows("min left")) << outline();
}

TEST_F(HomeTest, WhoeverAddsFundsToAcceptStaysThereWhenTheFeedIsLoadedAgainWithoutTheMatchup) {
    auto& matchup = challenge(bob, 5);
    // One dollar short of the stake of 5, so that accepting leads to ADD FUNDS.
    ann.balance = 4;
    world.backend.publish();
    open(Screen::home());
    tapAndWait("ACCEPT MATCHUP");
    tapAndWait("ACCEPT $5 MATCHUP");
    tapAndWait("ADD FUNDS");
    notificationCentre().post(Notification::sceneDidEnterBackground);
    advance(7 * 60);
    // cleo takes the matchup while the app is in the background. On the return the feed loses the
    // very card from which the funds screen was opened, and that screen must not go with it.
    world.backend.join(matchup, world.backend.add({.username = "cleo", .balance = 5}));
    notificationCentre().post(Notification::sceneWillEnterForeground);
    advance(3);
    EXPECT_TRUE(shows("ADD FUNDS")) << outline();
}

TEST_F(HomeTest, WhoeverHasSharedANewMatchupIsLedToItAlsoWhenTheyWereAwayMeanwhile) {
    for (int i = 0; i < 12; ++i) challenge(bob, 5);
    world.backend.professionalGames[0].status = "IN_PROGRESS";
    open(Screen::home());
    tap("Create matchup");
    advance(2);
    auto& own = challenge(ann, 9);
    // Dated far behind the twelve others, the new matchup isn't simply the first card, so the feed
    // has to lead the player to it.
    own.createdAt = Date::now() - 1000;
    own.isPublic = false;
    // Stands in for the creation flow, which is open at this point but isn't played through.
    container().resolve<EventService>()->event.send(
        Event{.kind = Event::Kind::sportsMatchupCreated, .id = own.id});
    notificationCentre().post(Notification::sceneDidEnterBackground);
    advance(60 * 60);
    notificationCentre().post(Notification::sceneWillEnterForeground);
    advance(2);
    // It becomes public only after the return to the foreground. A feed that gave up on the new
    // matchup at that first reload would not find it when the flow is closed.
    own.isPublic = true;
    tap("Close");
    advance(2);
    ASSERT_TRUE(shows("$9 MATCHUP")) << outline();
    // shows alone isn't enough, as a card may exist outside the visible part. Its centre has to
    // lie within the scene.
    EXPECT_TRUE(Rect({}, scene->size()).contains(frame("$9 MATCHUP").center())) << outline();
}

TEST_F(HomeTest, WhoeverHasCreatedAPrivateMatchupKeepsTheirPlaceAmongTheOthers) {
    world.backend.configure("LIMITS_FEED_ITEMS", "10");
    // The service is resolved and given a second before the screen opens, so that the first page
    // already keeps to the limit of 10.
    container().resolve<ConfigurationService>();
    advance(1);
    for (int i = 0; i < 35; ++i) challenge(bob);
    open(Screen::home());
    // Leaves the feed for the creation screen and comes back, which is when the feed looks for
    // news.
    const auto lookElsewhere = [this] {
        tap("Create matchup");
        advance(2);
        tap("Close");
        advance(2);
    };
    // No matchup in the feed has this id, so the first return looks for it in vain.
    container().resolve<EventService>()->event.send(
        Event{.kind = Event::Kind::sportsMatchupCreated, .id = "private"});
    lookElsewhere();
    for (int i = 0; i < 60; ++i) {
        scroll(200);
        advance(0.2);
    }
    ASSERT_TRUE(shows("Scroll To Top")) << outline();
    const auto asked = world.backend.callsOf("PublicMatchups").size();
    // The second return happens far down the list. It must send no request, since starting again
    // from the first page would cost the reader their place.
    lookElsewhere();
    EXPECT_EQ(world.backend.callsOf("PublicMatchups").size(), asked);
}

TEST_F(HomeTest, WhoeverReadsOnIsntTakenToTheirNewMatchupAnyMore) {
    world.backend.configure("LIMITS_FEED_ITEMS", "10");
    container().resolve<ConfigurationService>();
    advance(1);
    // With ann's there are 13 matchups at 10 to a page, so a further page is left for loadMore.
    for (int i = 0; i < 12; ++i) challenge(bob);
    const auto feed = make<PublicFeedViewModel>();
    advance(2);
    container().resolve<EventService>()->event.send(
        Event{.kind = Event::Kind::sportsMatchupCreated, .id = challenge(ann, 9).id});
    feed->cameBack();
    advance(2);
    const std::size_t shown = feed->matchups().size();
    // Asking for more counts as reading on: the list grows, and the created matchup is forgotten
    // so that nothing pulls the reader back to it.
    feed->matchups.loadMore();
    advance(2);
    EXPECT_GT(feed->matchups().size(), shown);
    EXPECT_FALSE(feed->createdMatchup());
}

TEST_F(HomeTest, IsSearchedOrderedAndRemembersItsOrder) {
    auto& backend = world.backend;
    backend.professionalGames.push_back(
        {.homeTeam = "Foxes", .awayTeam = "Anvils", .startsAt = Date::now() + 600});
    auto early = professional("Dario", "Quint", "Foxes"), rival = professional("Owen", "Barrowby", "Anvils");
    // Both must get the second game's id before the insert below, which copies them.
    early.gameId = rival.gameId = backend.professionalGames[1].id;
    challenge(bob);
    backend.professionals.insert(backend.professionals.end(), {early, rival});
    // challenge dates this one a second before the first, so it comes second as long as no other
    // order is stored. Its game begins in ten minutes, which puts it first under Starting Soonest.
    auto& late = challenge(bob);
    late.groups[0].professionalId = early.id;
    late.groups[1].professionalId = rival.id;

    open(Screen::home());
    EXPECT_LT(frame("M. Reyes").y, frame("D. Quint").y) << outline();

    enter("Search Matchups", "barr");
    // Counted before time moves on, while the request for the typed text is still waiting for a
    // pause.
    const auto asked = backend.callsOf("PublicMatchups").size();
    advance(2);
    EXPECT_EQ(backend.callsOf("PublicMatchups").size(), asked + 1) << "one request for all letters";
    EXPECT_FALSE(shows("M. Reyes"));
    EXPECT_TRUE(shows("D. Quint")) << outline();
    // The field is found by the text it holds, which is now "barr" and no longer the placeholder.
    enter("barr", "nobody");
    advance(2);
    EXPECT_TRUE(shows("There are no matchups matching your filters.")) << outline();

    // The order is read when the screen is opened, so it has to be stored before that.
    userDefaults().set("publicFeedSortOrder", "Starting Soonest");
    open(Screen::home());
    EXPECT_GT(frame("M. Reyes").y, frame("D. Quint").y) << outline();
}

TEST_F(HomeTest, IsNarrowedToAGameAndShowsAllAgainAtATap) {
    auto& backend = world.backend;
    challenge(bob);
    // No matchup belongs to this game, so choosing it must leave the list empty until the filters
    // are cleared.
    backend.professionalGames.push_back(
        {.sport = "SOFTBALL", .homeTeam = "Kestrels", .awayTeam = "Driftwood"});
    open(Screen::home());
    tap("Filters");
    advance(1);
    tap("Softball");
    EXPECT_FALSE(shows("Otters")) << outline();
    tap("Kestrels");
    tap("DONE");
    advance(2);
    EXPECT_TRUE(shows("There are no matchups matching your filters.")) << outline();
    tap("Clear filters");
    advance(2);
    EXPECT_TRUE(shows("M. Reyes")) << outline();
}

TEST_F(HomeTest, IsNarrowedToATeamOrAPlayerOfAGame) {
    auto& backend = world.backend;
    challenge(bob, 5);
    backend.professionals.push_back(professional("Dario", "Quint", "Otters"));
    backend.professionals.push_back(professional("Owen", "Barrowby", "Otters"));
    auto& among = challenge(bob, 7);
    for (std::size_t side : {0, 1}) among.groups[side].professionalId = backend.professionals[2 + side].id;
    // The $5 matchup sets Reyes of the Otters against Okafor, the $7 one has Otters on both sides.
    // The team alone therefore matches both, and a player narrows it to one. Tapping D. Quint
    // twice takes the player back but keeps the team, so both show again.
    const struct {
        std::vector<std::string> taps;
        bool showsFirst, showsSecond;
    } cases[] = {
        {{"Otters"}, true, true},
        {{"Otters", "D. Quint"}, false, true},
        {{"Otters", "D. Quint", "D. Quint"}, true, true},
        {{"Otters", "M. Reyes"}, true, false},
    };
    for (const auto& [taps, showsFirst, showsSecond] : cases) {
        open(Screen::home());
        tap("Filters");
        advance(1);
        for (const std::string& choice : taps) {
            tap(choice);
            advance(1);
        }
        tap("DONE");
        advance(2);
        EXPECT_EQ(shows("$5 MATCHUP"), showsFirst) << taps.back() << outline();
        EXPECT_EQ(shows("$7 MATCHUP"), showsSecond) << taps.back() << outline();
    }
}

TEST_F(HomeTest, HostsPutItsPiecesOnScreensOfTheirOwn) {
    const auto& matchup = challenge(bob, 5);
    auto& oneSided = challenge(bob, 7);
    // Without the second group the matchup has no opponent at all, and its card must still be
    // drawn.
    oneSided.groups.pop_back();
    auto& backend = world.backend;
    backend.recommendations = {
        {.ownerId = backend.professionals[0].id, .opponentId = backend.professionals[1].id}};
    const auto client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
    // The second case asks for a player id made up on the spot, which no matchup contains, and so
    // expects the text of an empty feed.
    const struct {
        CorvaneComponent piece;
        std::string text;
    } cases[] = {
        {{CorvaneComponent::miniPublicFeed}, "ACCEPT MATCHUP"},
        {{.kind = CorvaneComponent::miniPublicFeed, .playerIDs = {{standin::newId()}}},
         "There are currently no active matchup."},
        {{.kind = CorvaneComponent::contestCard, .contestId = matchup.id}, "$5 MATCHUP"},
        {{.kind = CorvaneComponent::contestCard, .contestId = oneSided.id}, "$7 MATCHUP"},
        {{.kind = CorvaneComponent::contestCard, .contestId = ""}, "No matchup results found."},
        {{CorvaneComponent::createContestButton}, "Create matchup"},
        {{CorvaneComponent::recommendedMatchup}, "Okafor"},
    };
    for (const auto& [piece, text] : cases) {
        // The previous piece goes first, or its text could satisfy the check meant for the next
        // one.
        close();
        show(client->ui().component(piece));
        advance(2);
        EXPECT_TRUE(shows(text)) << outline();
    }
}

TEST_F(HomeTest, PiecesOnAHostsScreenFollowWhatHappens) {
    auto& matchup = challenge(bob, 5);
    const auto client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
    show(client->ui().component({.kind = CorvaneComponent::contestCard, .contestId = matchup.id}));
    advance(2);
    // This destroys the record behind matchup, so the reference must not be used from here on. The
    // card keeps what it last knew, though the backend no longer has it.
    world.backend.matchups.clear();
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("$5 MATCHUP")) << "the last that is known of it" << outline();

    challenge(bob, 5);
    close();
    show(client->ui().component({CorvaneComponent::miniPublicFeed}));
    advance(2);
    tap("M. Reyes");
    advance(2);
    // Added without a publish while the details cover the feed, so the piece has to ask again once
    // they are closed.
    challenge(world.backend.add({.username = "cleo"}), 0, 1);
    tap("Close");
    advance(2);
    EXPECT_TRUE(shows("cleo")) << outline();
}

TEST_F(HomeTest, TheHostClosesWhatWasOpenedFromItsPieces) {
    challenge(bob, 5);
    const auto client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
    show(client->ui().component({CorvaneComponent::miniPublicFeed}));
    advance(2);
    tap("M. Reyes");
    advance(2);
    EXPECT_TRUE(shows("Close")) << outline();
    // The host closes the details through the client, without a tap on their own button.
    client->closeFullScreenCorvaneFlows();
    advance(2);
    EXPECT_FALSE(shows("Close")) << outline();
}

TEST_F(HomeTest, TheLastMatchupIsClearOfTheButtonInFrontOfIt) {
    challenge(bob, 5);
    // A scene only 400 high makes the list longer than the screen. The scroll of 5000 then ends at
    // the bottom, where the last card must stop above the button.
    show(NavigationStackView{.root = Screen::home().view}, {390, 400});
    advance(2);
    scroll(5000);
    EXPECT_LE(frame("ACCEPT MATCHUP").bottom(), frame("Create matchup").y) << outline();
}

TEST_F(HomeTest, BringsPageAfterPageAndTheReaderBackToTheTop) {
    world.backend.configure("LIMITS_FEED_ITEMS", "10");
    container().resolve<ConfigurationService>();
    advance(1);
    for (int i = 0; i < 35; ++i) challenge(bob);
    open(Screen::home());
    EXPECT_FALSE(shows("Scroll To Top"));
    // Short steps with time between them let each page arrive before the end is reached again. One
    // long scroll would stop at the end of the first page.
    for (int i = 0; i < 60; ++i) {
        scroll(200);
        advance(0.2);
    }
    // 35 matchups make three pages of 10 and one of 5. The first request comes from opening the
    // screen, and none follows the short last page.
    EXPECT_EQ(world.backend.callsOf("PublicMatchups").size(), 4);
    tap("Scroll To Top");
    advance(2);
    EXPECT_TRUE(shows("Search Matchups")) << outline();
    EXPECT_FALSE(shows("Scroll To Top"));
}

TEST_F(HomeTest, WhoeverComesBackSeesWhatHasBeenCreatedMeanwhile) {
    challenge(bob);
    open(Screen::home());
    tap("Create matchup");
    advance(2);
    // No publish follows, so cleo's matchup can only come from the feed asking again on the
    // return.
    challenge(world.backend.add({.username = "cleo"}), 0, 1);
    tap("Close");
    advance(2);
    EXPECT_TRUE(shows("cleo")) << outline();
}

TEST_F(HomeTest, ALateAnswerTakesNoNewsBack) {
    auto& taken = challenge(bob);
    open(Screen::home());
    tap("Create matchup");
    advance(2);
    // Set before Close, because it is the reload on closing that has to be slow. The join is
    // published about a second later and so overtakes the answer still under way.
    world.backend.disturb("PublicMatchups", {.delay = 5});
    tap("Close");
    advance(1);
    world.backend.join(taken, world.backend.add({.username = "cleo"}));
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Matchup accepted by")) << outline();
    // Long enough for the delayed answer to come in. It must not replace the newer state of the
    // card.
    advance(10);
    EXPECT_TRUE(shows("Matchup accepted by")) << outline();
}

TEST_F(HomeTest, ALostAnswerCanBeAskedForAgain) {
    challenge(bob);
    // Twenty failures outlast the attempts made within the minute, so the player is left with
    // Retry.
    world.backend.disturb("PublicMatchups", {.status = 500, .times = 20});
    open(Screen::home());
    advance(60);
    ASSERT_TRUE(shows("Retry")) << outline();
    // Ends the disturbance, so that the request behind the tap gets a proper answer.
    world.backend.disturb("PublicMatchups", {.times = 0});
    tap("Retry");
    advance(2);
    EXPECT_TRUE(shows("M. Reyes")) << outline();
    EXPECT_FALSE(shows("Retry"));
}

TEST_F(HomeTest, ClearedFiltersAskOnce) {
    challenge(bob);
    open(Screen::home());
    enter("Search Matchups", "nobody");
    advance(2);
    // Taken after the search has been answered. Clearing also empties the search text, and that
    // change must not send a second request of its own.
    const auto asked = world.backend.callsOf("PublicMatchups").size();
    tap("Clear filters");
    advance(2);
    EXPECT_EQ(world.backend.callsOf("PublicMatchups").size(), asked + 1);
    EXPECT_TRUE(shows("M. Reyes")) << outline();
}

TEST_F(HomeTest, ARecommendationStaysInSightWhenTheOneBeforeItGoes) {
    auto& backend = world.backend;
    backend.professionals.push_back(professional("Dario", "Quint", "Otters"));
    const auto recommend = [&](std::size_t own, std::size_t other) {
        backend.recommendations.push_back(
            {.ownerId = backend.professionals[own].id, .opponentId = backend.professionals[other].id});
    };
    // The numbers are places in professionals: 0 is Reyes, 1 Okafor, 2 Quint. Quint thus appears
    // only in the second recommendation, out of sight until the row is dragged.
    recommend(0, 1);
    recommend(2, 1);
    recommend(1, 0);
    open(Screen::home());
    // Cards beside the visible one may be laid out too, so the centre has to lie within the scene.
    const auto isInSight = [&] {
        return shows("Quint") && Rect({}, scene->size()).contains(frame("Quint").center());
    };
    EXPECT_FALSE(isInSight());
    drag(Point{195, 150}, {-250, 0});
    advance(1);
    EXPECT_TRUE(isInSight()) << outline();
    // Quint's card moves from index 1 to 0. A row that kept its index or its offset would now show
    // the recommendation after it.
    backend.recommendations.erase(backend.recommendations.begin());
    backend.publish();
    advance(3);
    EXPECT_TRUE(isInSight()) << outline();
}

TEST_F(HomeTest, NothingLeadsToTheTopOfAnEmptyList) {
    for (int i = 0; i < 25; ++i) challenge(bob);
    open(Screen::home());
    for (int i = 0; i < 20; ++i) scroll(500);
    EXPECT_TRUE(shows("Scroll To Top")) << outline();
    // The list empties while it is scrolled far down. Nobody scrolls back up, so the button has to
    // go because of the missing cards.
    world.backend.matchups.clear();
    finished(auth()->signOut());
    advance(2);
    EXPECT_FALSE(shows("Scroll To Top")) << outline();
}

TEST_F(HomeTest, NobodyIsFarDownAmongTheLiveGamesWhileOthersFollow) {
    auto& backend = world.backend;
    for (int i = 0; i < 24; ++i) challenge(bob);
    backend.professionalGames[0].status = "IN_PROGRESS";
    open(Screen::home());
    // With nothing but live games in the list, this distance counts as far down.
    scroll(5400);
    EXPECT_TRUE(shows("Scroll To Top")) << outline();

    backend.professionalGames.push_back({.homeTeam = "Foxes", .awayTeam = "Anvils"});
    for (const char* name : {"Quint", "Barrowby"}) {
        backend.professionals.push_back(professional("Dario", name, "Foxes"));
        // professional gives everyone the first game, which is in progress. Without the second
        // game's id the new matchup would be one more live one.
        backend.professionals.back().gameId = backend.professionalGames[1].id;
    }
    auto& later = challenge(bob);
    for (std::size_t side : {0, 1}) later.groups[side].professionalId = backend.professionals[2 + side].id;
    open(Screen::home());
    // The same distance as before, but now an upcoming matchup follows the live ones, and the
    // button must not show yet.
    scroll(5400);
    EXPECT_FALSE(shows("Scroll To Top")) << outline();
}

TEST_F(HomeTest, AnotherSportTakesTheChoiceOfAGameBack) {
    challenge(bob);
    world.backend.professionalGames.push_back(
        {.sport = "SOFTBALL", .homeTeam = "Kestrels", .awayTeam = "Driftwood"});
    open(Screen::home());
    tap("Filters");
    advance(1);
    tap("Search");
    enter("Search for teams", "Kestrels");
    // Baseball is chosen while the search text still stands. The Kestrels' softball game must stay
    // in the results, which its other team, Driftwood, shows.
    tap("Baseball");
    EXPECT_TRUE(shows("Driftwood")) << "names are looked for in all sports: " << outline();
    tap("search_bar_icon");
    // Baseball comes after the choice of the Kestrels and must undo it. Were the softball game
    // still chosen, the only matchup, a baseball one, would be filtered out.
    for (const char* choice : {"Softball", "Kestrels", "Baseball", "DONE"}) tap(choice);
    advance(2);
    EXPECT_TRUE(shows("M. Reyes")) << outline();
}

}  // namespace corvane
