#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "StandIn/Backend/League.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

struct SportsCreationTest : ContestsTest {
    template <class Operation>
    standin::Matchup& created(Operation operation) {
        const auto outcome = finished(money->confirm(std::move(operation)).send());
        return *world.backend.findMatchup(outcome.answer());
    }

    void playToTheEnd() {
        world.backend.professionalGames[0].startsAt = Date::now() - standin::lengthOfProfessionalGame;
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
    const auto errors = std::ranges::find(players[0].positionMetrics, "ERRORS", &Metric::id);
    ASSERT_NE(errors, players[0].positionMetrics.end());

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

}  // namespace corvane
