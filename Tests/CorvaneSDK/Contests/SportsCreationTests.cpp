/*
 * Creates matchups on professional players and teams, first through the money service and then
 * through the screens. A player picks the sides, the deciding figure, the spread and a reward, and
 * confirming sends the creation that the backend records. The tests compare the terms in words
 * with the stored groups, then disturb requests or change games midway to see what happens to an
 * unfinished creation. The screen tests share a fixture that prepares the reward provider and the
 * account before home is opened.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "GeneratedAPI/GetRecommendedTeamsQuery.hpp"
#include "GeneratedAPI/TeamVTeamMetricsQuery.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"
#include "Tests/Support/GiftShop.hpp"
#include "Tests/Support/HostsEars.hpp"

namespace corvane {

struct SportsCreationTest : ContestsTest {
    SportsCreationTest() { advance(5); }  // the player's account arrives after the sign-in

    // Confirms and sends the operation, waits for its answer and looks the new matchup up by the
    // id in it. The lookup is dereferenced at once, so this is only for creations expected to
    // succeed. The reference is to the backend's record, which lets a test watch its outcome.
    template <class Operation>
    standin::Matchup& created(Operation operation) {
        const auto outcome = finished(money->confirm(std::move(operation)).send());
        return *world.backend.findMatchup(outcome.answer());
    }

    // Figures have to be set before this call, because it settles the game on what is stored.
    // Nothing is published, so an open screen would not learn of it from here.
    void playToTheEnd() {
        world.backend.professionalGames[0].startsAt = longAgo;
        for (int move = 0; move < 2; ++move) standin::playProfessionalGames(world.backend);
    }

    const std::shared_ptr<GraphQLAPI> api = container().resolve<GraphQLAPI>();
    const std::shared_ptr<MoneyService> money = container().resolve<MoneyService>();
    const CorvaneReward reward{"cap", "A cap", "To be worn", ""};
};

TEST_F(SportsCreationTest, TheSpreadDecidesBetweenPlayers) {
    const auto players =
        recommendedPlayers(finished(api->fetch(recommendedPlayersQuery({.sports = {}, .limit = 10}))))
            .value();
    ASSERT_EQ(players.size(), 2);
    // The search is by id, since the position of a metric in the list is not fixed here. The
    // assertion protects the dereference that follows.
    const auto errors = std::ranges::find(players[0].positionMetrics, "ERRORS", &Metric::id);
    ASSERT_NE(errors, players[0].positionMetrics.end());

    // Reyes makes 2 errors and Okafor 1. The spread turns the 2 into 0.5, which is below 1, so the
    // first side wins although it made more errors.
    auto& matchup = created(CreatePlayerVsPlayer{
        .sides = {players[0], players[1], *errors}, .spread = -1.5_decimal, .reward = reward});
    EXPECT_FALSE(matchup.isPublic);
    EXPECT_TRUE(world.backend.join(matchup, bob, matchup.groups[1].id));
    world.backend.professionals[0].figures["ERRORS"] = 2;
    world.backend.professionals[1].figures["ERRORS"] = 1;
    playToTheEnd();
    EXPECT_EQ(matchup.groups[0].outcome, "WIN") << "fewer are better, and 1.5 are taken off";
}

TEST_F(SportsCreationTest, ATeamCountsWhatAllItsPlayersDo) {
    const auto games =
        recommendedTeams(finished(api->fetch(GraphSchema::GetRecommendedTeamsQuery{.params = {.limit = 50}})))
            .value();
    ASSERT_EQ(games.size(), 1);
    const auto metrics = teamMetrics(finished(api->fetch(GraphSchema::TeamVTeamMetricsQuery{"BASEBALL"})));
    ASSERT_FALSE(metrics.empty());

    // The away team is passed first and becomes the first group. Okafor plays for it, so his 3 in
    // the chosen metric are enough to win at a spread of 0.
    auto& matchup = created(CreateTeamVsTeam{.sides = {*games[0].awayTeam, *games[0].homeTeam, games[0]},
                                             .metricId = metrics[0],
                                             .spread = 0,
                                             .reward = reward});
    EXPECT_TRUE(world.backend.join(matchup, bob, matchup.groups[1].id));
    world.backend.professionals[1].figures[metrics[0]] = 3;
    playToTheEnd();
    EXPECT_EQ(matchup.groups[0].outcome, "WIN");
    EXPECT_EQ(world.backend.misunderstandings, std::vector<std::string>());
}

// --- Through the screens ---

struct CreatingSportsMatchupsTest : SportsCreationTest {
    // The provider has to be in place before a reward can be chosen. Email and zip are written
    // straight into the backend's record, so they are published before home opens.
    CreatingSportsMatchupsTest() {
        container().resolve<RewardsService>()->provider = std::make_shared<GiftShop>();
        ann.email = "ann@example.org";
        ann.privateProfile["zip"] = "10451";
        world.backend.publish();
        open(Screen::home());
    }

    // Expects the terms to be on the screen and returns to them with a reward chosen.
    void chooseReward() {
        tapAndWait("SELECT REWARD");
        tapAndWait("Select this reward");
        tapAndWait("DONE");
    }
    // Needs at least one matchup in the backend, as back() on an empty list is undefined.
    const standin::Matchup& newest() { return world.backend.matchups.back(); }
};

TEST_F(CreatingSportsMatchupsTest, APlayerPicksTwoOfThemAndInvitesOthers) {
    tapAndWait("Create matchup");
    tapAndWait("M. Reyes");
    EXPECT_FALSE(shows("M. Reyes") && shows("SET TERMS"));
    tapAndWait("T. Okafor");
    EXPECT_FALSE(shows("SET TERMS")) << "what decides it isn't chosen yet";
    tapAndWait("Runs");
    EXPECT_TRUE(shows("You win if M. Reyes has more runs than T. Okafor.")) << outline();
    // One step adds 0.5 to the player's own side. The label shows the opponent's side of the same
    // terms, hence -0.5, while the stored first group below has +0.5.
    tapAndWait("More");
    EXPECT_TRUE(shows("T. Okafor (-0.5)")) << outline();

    // The first attempt is made without a reward on purpose and must end in a request to choose
    // one.
    tapAndWait("CREATE MATCHUP");
    EXPECT_TRUE(shows("Please select your reward before continuing")) << outline();
    tapAndWait("OK");
    chooseReward();
    // The second tap follows without any time passing, while the first is still being handled.
    // Only one creation may reach the backend.
    tap("CREATE MATCHUP");
    tapAndWait("CREATE MATCHUP");
    EXPECT_EQ(world.backend.callsOf("SYWCreatePlayerVsPlayerMatchup").size(), 1);
    EXPECT_EQ(newest().groups[0].spread, 0.5_decimal);
    EXPECT_EQ(newest().groups[1].metric, "RUNS");
    EXPECT_FALSE(newest().isPublic);
    // A swipe to the right from near the left edge must not leave the invitation, or the step that
    // follows a creation would be skipped.
    drag(Point{10, 300}, {200, 0});
    EXPECT_TRUE(shows("Invite your opponent!")) << outline();
    tapAndWait("DONE");
    // The matchup was private until now. Finishing without inviting a particular person opens it
    // to others.
    EXPECT_TRUE(newest().isPublic);
    EXPECT_FALSE(shows("SET TERMS")) << outline();
}

TEST_F(CreatingSportsMatchupsTest, WhoeverClosesTheWindowMeanwhileHearsWhatHasBecomeOfIt) {
    const auto news = container().resolve<MoneyNews>();
    std::string heard;
    const auto hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
        [&](const auto& message) { heard = message.message; });
    world.backend.disturb("TeamVTeamMetrics", {.delay = 2});
    tapAndWait("Create matchup");
    tapAndWait("Teams");
    tapAndWait("Lanterns");
    chooseReward();
    // Created only now, so that it hears nothing of the steps before the creation and the list
    // below can be compared as a whole.
    const HostsEars host;
    tap("CREATE MATCHUP");
    // A tenth of a second lets the creation begin but not finish. The window is closed in between,
    // and the ten seconds after that bring the result to the snack bar and the host.
    advance(0.1);
    close();
    advance(10);
    EXPECT_EQ(heard, "Your new matchup has been created.");
    EXPECT_EQ(host.heard, std::vector{Event::Kind::sportsMatchupCreated});
}

TEST_F(CreatingSportsMatchupsTest, WhoeverGetsNoAnswerInvitesOthersOnceTheMatchupIsFound) {
    tapAndWait("Create matchup");
    tapAndWait("Teams");
    tapAndWait("Lanterns");
    chooseReward();
    // The backend carries out the creation but its answer is lost, so the client has to find the
    // matchup by asking again.
    world.backend.disturb("SYWCreateTeamVsTeamMatchup", {.cut = true});
    tapAndWait("CREATE MATCHUP");
    tapAndWait("DONE");
    advance(5);
    EXPECT_TRUE(shows("Invite your opponent!")) << outline();
    // A single matchup shows that the creation was looked up and not simply repeated.
    EXPECT_EQ(world.backend.matchups.size(), 1);
    // The event has to carry the id of the matchup that was found, since no answer delivered it.
    // Comparing descriptions covers both kind and id.
    EXPECT_EQ(container().resolve<EventService>()->event.value()->description(),
              Event(Event::Kind::sportsMatchupCreated, newest().id).description());
}

TEST_F(CreatingSportsMatchupsTest, WhoeverInsistsOnASecondMatchupPutsUpAnotherReward) {
    tapAndWait("Create matchup");
    tapAndWait("Teams");
    tapAndWait("Lanterns");
    chooseReward();
    createInDoubt("SYWCreateTeamVsTeamMatchup", "CREATE MATCHUP");
    // The reward of the doubtful creation may already be spent, so the second matchup needs one of
    // its own.
    chooseReward();
    tapAndWait("CREATE MATCHUP");
    world.backend.disturb("SentCorvaneMatchupInvites", {});
    tapAndWait("DO IT AGAIN ANYWAY");
    ASSERT_EQ(world.backend.matchups.size(), 2) << outline();
    // Different intents show that two rewards were put up, not one for both matchups.
    EXPECT_NE(newest().tenantReward["intent_id"], world.backend.matchups.front().tenantReward["intent_id"]);
}

TEST_F(CreatingSportsMatchupsTest, NobodyPutsUpARewardForAGameThatHasBegunUnseen) {
    auto& game = world.backend.professionalGames[0];
    // The same course is run for a team and for a pair of players, as the two are created by
    // different operations.
    for (const auto& choices : {std::vector{"Teams", "Lanterns"}, {"M. Reyes", "T. Okafor", "Hits"}}) {
        world.backend.matchups.clear();
        // The previous round left the game in progress, so it is set back before the terms are
        // opened again.
        game.status = "PENDING";
        open(Screen::home());
        tapAndWait("Create matchup");
        for (const char* choice : choices) tapAndWait(choice);
        chooseReward();
        // The game begins in the backend without a publish, so the screen still shows the old
        // terms when the button is tapped.
        game.startsAt = Date::now();
        game.status = "IN_PROGRESS";
        tapAndWait("CREATE MATCHUP");
        EXPECT_TRUE(shows("The game has changed meanwhile. Please look again.")) << outline();
        EXPECT_TRUE(world.backend.matchups.empty());
        tapAndWait("DONE");
        // After the refusal the screen shows the running game and the time left to join. The
        // second tap is therefore an informed one and goes through.
        EXPECT_TRUE(shows("5 min left")) << outline();
        tapAndWait("CREATE MATCHUP");
        EXPECT_EQ(world.backend.matchups.size(), 1) << "who knows it may still want it";
    }
}

TEST_F(CreatingSportsMatchupsTest, WhereThePrimerIsOnThePlayerReadsFirstWhyTheirPlaceIsNeeded) {
    // Set before the creation starts, so that confirming leads to the explanation first. The
    // matchup is created only after that has been closed.
    container().resolve<ConfigurationService>()->permissionPrimerEnabled = true;
    tapAndWait("Create matchup");
    tapAndWait("Teams");
    tapAndWait("Lanterns");
    chooseReward();
    tapAndWait("CREATE MATCHUP");
    EXPECT_TRUE(world.backend.matchups.empty());
    EXPECT_TRUE(shows("Used to confirm you are in a legal state.")) << outline();
    tapAndWait("DONE");
    EXPECT_EQ(world.backend.matchups.size(), 1) << outline();
}

TEST_F(CreatingSportsMatchupsTest, ThePlayersAreThoseOfOneTeamIfWished) {
    tapAndWait("Create matchup");
    ASSERT_TRUE(shows("M. Reyes") && shows("T. Okafor")) << outline();
    // Reads the parameters of the latest request at each call, so it has to be used after the tap
    // whose effect is checked.
    const auto asked = [this] { return world.backend.callsOf("GetRecommendedPlayers").back()["params"]; };
    tapAndWait("Lanterns");
    EXPECT_FALSE(shows("M. Reyes")) << outline();
    EXPECT_TRUE(shows("T. Okafor")) << outline();
    EXPECT_EQ(asked()["sortPriorityOrder"], "BY_SCHEDULE");
    tapAndWait("All teams");
    EXPECT_TRUE(shows("M. Reyes") && shows("T. Okafor")) << outline();
    // Going back to all teams must drop the filter from the request. A missing or null value
    // compares equal to the empty JSON.
    EXPECT_EQ(asked()["teamId"], JSON());
}

TEST_F(CreatingSportsMatchupsTest, ATeamIsPickedInItsNextGame) {
    // The gate is set before the creation screen is opened, which offers spreads for teams here.
    userDefaults().set("featureGates", JSON::object({{"spreads_enabled", true}}));
    tapAndWait("Create matchup");
    tapAndWait("Teams");
    tapAndWait("Lanterns");
    EXPECT_TRUE(shows("You win if the Lanterns win.")) << outline();
    EXPECT_TRUE(shows("Lanterns (EVEN)")) << outline();
    // The frame is taken before the terms grow by a clause, so the comparison shows whether the
    // button has moved.
    const Rect more = frame("More");
    tapAndWait("More");
    EXPECT_TRUE(shows("You win if the Lanterns win, or lose by less than 0.5 points.")) << outline();
    EXPECT_EQ(frame("More"), more) << "it stays under the finger, however long the terms are";
    chooseReward();
    tapAndWait("CREATE MATCHUP");
    // Only the Lanterns were picked. Their opponent comes from the game they play next.
    EXPECT_EQ(newest().groups[0].team, "Lanterns");
    EXPECT_EQ(newest().groups[1].team, "Otters");
    EXPECT_EQ(world.backend.misunderstandings, std::vector<std::string>());
}

TEST_F(CreatingSportsMatchupsTest, ALookAtTheOpponentsFiguresLeavesThemChosen) {
    tapAndWait("Create matchup");
    tapAndWait("M. Reyes");
    // Taps 45 points below the centre of the name, where a chosen player's card offers a closer
    // look. The frame is read anew each time, because choosing can change the layout.
    const auto lookCloser = [this] { tap(frame("T. Okafor").center() + Point{0, 45}); };
    tapAndWait("T. Okafor");
    // This takes back the choice made just before, so the closer look underneath has nothing to
    // open.
    tapAndWait("T. Okafor");
    lookCloser();
    EXPECT_FALSE(shows("TUNDE OKAFOR")) << "a second tap takes the choice back";
    tapAndWait("T. Okafor");
    lookCloser();
    advance(1);
    EXPECT_TRUE(shows("TUNDE OKAFOR")) << outline();
    tapAndWait("GOT IT!");
    // No player is tapped again after the closer look. The terms can only appear if both choices
    // have survived it.
    tapAndWait("Runs");
    EXPECT_TRUE(shows("SET TERMS")) << outline();
}

TEST_F(CreatingSportsMatchupsTest, WhoComesInFirstIsAQuestionWithinOneRace) {
    auto& backend = world.backend;
    for (const char* event : {"Heat one", "Heat two"})
        backend.professionalGames.push_back(
            {.sport = "ROWING", .homeTeam = "", .awayTeam = "", .event = event});
    // Index 0 is the game that was there before, so 1 and 2 are the two heats. Halloran and Brandt
    // row in the first and Osei in the second, which leaves Brandt as the only possible opponent
    // for Halloran.
    for (auto [name, heat] : {std::pair{"Halloran", 1}, {"Osei", 2}, {"Brandt", 1}})
        backend.professionals.push_back({.firstName = "G",
                                         .lastName = name,
                                         .team = "",
                                         .gameId = backend.professionalGames[std::size_t(heat)].id,
                                         .expected = {{"FINISH_POSITION", 2}}});
    tapAndWait("Create matchup");
    tapAndWait("Rowing");
    tapAndWait("G. Halloran");
    tapAndWait("G. Osei");
    // Osei was accepted while no figure was chosen. Finishing positions from different races
    // cannot be compared, so this choice has to drop him and remove him from the list.
    tapAndWait("Finish Position");
    EXPECT_FALSE(shows("SET TERMS"));
    EXPECT_FALSE(shows("G. Osei")) << outline();
    tapAndWait("G. Brandt");
    EXPECT_TRUE(shows("You win if G. Halloran's finish position is better than G. Brandt's.")) << outline();
}

TEST_F(CreatingSportsMatchupsTest, NobodyIsSetAgainstWhoIsNotMeasuredByTheChosenFigure) {
    // Her only expected figure is ERRORS, so she can be picked at first but not be measured by
    // hits.
    auto pitcher = professional("Pia", "Lund", "Lanterns");
    pitcher.expected = {{"ERRORS", 0}};
    world.backend.professionals.push_back(pitcher);
    tapAndWait("Create matchup");
    tapAndWait("M. Reyes");
    tapAndWait("P. Lund");
    // Choosing the figure last forces the screen to check an opponent who is already selected. It
    // drops her and waits for another one instead of going on to the terms.
    tapAndWait("Hits");
    EXPECT_FALSE(shows("SET TERMS")) << outline();
    EXPECT_FALSE(shows("P. Lund")) << outline();
    tapAndWait("T. Okafor");
    EXPECT_TRUE(shows("SET TERMS")) << outline();
}

TEST_F(CreatingSportsMatchupsTest, TheOpponentsOfAnotherFigureDontStayUnderAnError) {
    tapAndWait("Create matchup");
    tapAndWait("M. Reyes");
    ASSERT_TRUE(shows("T. Okafor")) << outline();
    // The first list of opponents has loaded by now, so only the request caused by the new figure
    // fails.
    world.backend.disturb("GetRecommendedPlayers", {.status = 500, .times = 20});
    tapAndWait("Hits");
    advance(60);
    EXPECT_TRUE(shows("The players couldn't be loaded. Please try again.")) << outline();
    // The old list was fetched before hits were chosen. Leaving it up would offer opponents who
    // may not fit that figure.
    EXPECT_FALSE(shows("T. Okafor")) << outline();
}

TEST_F(CreatingSportsMatchupsTest, WhatIsChosenAlreadyIsSkippedAndCanBeChanged) {
    const auto& old = challenge(bob);
    // Ann joins Bob's matchup on the second side, and it is fetched from her point of view below.
    // Her player Okafor therefore comes first in the new terms.
    world.backend.join(world.backend.matchups.back(), ann, old.groups[1].id);
    const auto matchup = finished(fetchMatchup(api, old.id, ann.id));
    open(Screen::createContest(platform::make<CACState>(*matchup)));
    EXPECT_TRUE(shows("You win if T. Okafor has more hits than M. Reyes.")) << outline();
    // Each step back undoes one choice: first the terms give way to the opponent's selection, then
    // that gives way to the beginning, where teams can be chosen as well.
    tapAndWait("Back");
    EXPECT_TRUE(shows("2: Select Opponent's Player")) << outline();
    tapAndWait("Back");
    EXPECT_TRUE(shows("Teams")) << outline();
}

}  // namespace corvane
