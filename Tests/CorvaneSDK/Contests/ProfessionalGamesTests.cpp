/*
 * Lets simulated professional games run and checks that matchups on them are joined, followed on
 * screen and settled. The backend is moved either by advancing its clock or by play(), which makes
 * a move, publishes it and gives the screen time to react. Corrections to the figures count until
 * a waiting period after the game is over, and later ones change nothing. Finished games also have
 * to yield statistics that recognise a returning player.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "GeneratedAPI/UserPlayerStatsQuery.hpp"
#include "Platform/Async/Random.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

// The fixed seed makes the simulated games run the same way each time, so a failure can be
// repeated.
struct ProfessionalGamesTest : ContestsTest {
    ProfessionalGamesTest() {
        randomSource().seed(7);
        advance(5);  // until the account is there
    }

    // Fetches up to 50 recommended players of one sport. Taking the value expects the request to
    // have succeeded.
    std::vector<Player> playersOf(const std::string& sport) {
        return recommendedPlayers(finished(api->fetch(recommendedPlayersQuery(
                                      {.sports = {{.id = sport, .name = ""}}, .limit = 50}))))
            .value();
    }
    void play() {
        standin::playProfessionalGames(world.backend);
        world.backend.publish();
        advance(2);
    }

    const std::shared_ptr<GraphQLAPI> api = container().resolve<GraphQLAPI>();
    const std::shared_ptr<MoneyService> money = container().resolve<MoneyService>();
};

TEST_F(ProfessionalGamesTest, AtAnyTimeAMatchupIsTakenFollowedAndSettledInMinutes) {
    auto& backend = world.backend;
    // The default players and games go first, so the test runs only on what furnish() provides.
    backend.professionals.clear();
    backend.professionalGames.clear();
    world.furnish();
    backend.letRivalsPlay();
    // Finds what a newcomer could join now: a public, open matchup on professionals whose game
    // starts within ten minutes.
    const auto isToTake = [&](const standin::Matchup& one) {
        return one.isOnProfessionals() && one.isPublic && one.status == "OPEN" &&
               backend.gameOf(one.groups[0]).startsAt < Date::now() + 10 * 60;
    };
    for (const char* sport : {"BASEBALL", "ROWING", "GOLF", "DARTS"}) {
        const auto players = playersOf(sport);
        ASSERT_GT(players.size(), 1) << sport;
        // With whole-number figures a spread of 0.5 cannot end level, which suits the closing
        // check for either a win or a loss.
        const auto outcome =
            finished(money
                         ->confirm(CreatePlayerVsPlayer{
                             .sides = {players[0], players[1], players[0].positionMetrics.at(0)},
                             .spread = 0.5_decimal,
                             .reward = {"cap", "A cap", "To be worn", ""}})
                         .send());
        auto& matchup = *backend.findMatchup(outcome.answer());
        open(Screen::contestDetails(matchup.id));
        advance(60);
        EXPECT_EQ(matchup.status, "OPEN") << "nobody knows of it";
        // The new matchup was private for the first minute and stayed open. Thirty seconds after
        // it becomes public, a rival has to have taken it.
        matchup.isPublic = true;
        advance(30);
        EXPECT_NE(matchup.status, "OPEN") << sport;
        bool wasFollowed = false;
        for (int minute = 0; minute < 12 && matchup.status != "CLOSED"; ++minute) {
            advance(60);
            EXPECT_TRUE(std::ranges::any_of(backend.matchups, isToTake)) << sport << " " << minute;
            // The result accumulates over the minutes, because a single look may fall before the
            // start or after the end of the game.
            wasFollowed |= shows("winning by") || shows("losing by");
        }
        EXPECT_TRUE(wasFollowed) << sport;
        EXPECT_EQ(matchup.status, "CLOSED") << sport;
        EXPECT_TRUE(shows("YOU WON BY") || shows("YOU LOST BY")) << outline();
    }
    EXPECT_EQ(backend.misunderstandings, std::vector<std::string>());
}

TEST_F(ProfessionalGamesTest, TheFinalFiguresDecideHoweverTheyArrive) {
    auto& backend = world.backend;
    const auto& matchup = challenge(bob, 5);
    // Ann takes the second side, Okafor's. The reference above is const, so the same record is
    // reached through back().
    backend.join(backend.matchups.back(), ann, matchup.groups[1].id);
    const std::string reyes = backend.professionals[0].id, okafor = backend.professionals[1].id;
    for (auto& one : backend.professionals) one.expected = {};  // nobody hits by chance
    auto& game = backend.professionalGames[0];
    game.startsAt = Date::now();
    play();
    open(Screen::contestDetails(matchup.id));

    // The last number orders the reports. The one numbered 1 arrives after number 3 and is
    // ignored, so Okafor keeps 3 against Reyes's 2 and Ann leads by 1.
    standin::receive(backend, {okafor, "HITS", 3, 3});
    standin::receive(backend, {okafor, "HITS", 1, 1});
    standin::receive(backend, {reyes, "HITS", 2, 2});
    play();
    EXPECT_TRUE(shows("You are winning by 1!")) << outline();

    // Moving the start back by a whole game length ends the game without waiting for it.
    game.startsAt = Date::now() - standin::lengthOfProfessionalGame;
    play();
    EXPECT_EQ(game.status, "COMPLETE");
    EXPECT_EQ(matchup.status, "LOCKED") << "the scorers may still change their minds";
    // Number 4 is newer than number 3, so Okafor drops to 1 against 2 and the lead turns, although
    // the game is already complete.
    standin::receive(backend, {okafor, "HITS", 1, 4});
    play();
    EXPECT_TRUE(shows("You are losing by 1.")) << outline();
    EXPECT_EQ(ann.balance, 15);

    advance(standin::timeForCorrections);
    play();
    // This would put Okafor ahead by 5 to 2, but the time for corrections has passed and the
    // matchup has been settled.
    standin::receive(backend, {okafor, "HITS", 5, 5});
    play();
    EXPECT_TRUE(shows("YOU LOST BY 1")) << outline();
    EXPECT_EQ(ann.balance, 15);
    EXPECT_EQ(bob.balance, 110) << "paid once; he had put up nothing of his own";
}

TEST_F(ProfessionalGamesTest, WhoPlaysAgainIsTheSamePerson) {
    auto& backend = world.backend;
    for (int game = 0; game < 2; ++game) {
        auto& matchup = challenge(ann);
        // Round 0 uses players 0 and 1, round 1 uses players 2 and 3. The size check below expects
        // 4 and then 6 players, since each finished regular game brings a following one with two
        // new entries.
        matchup.groups[0].professionalId = backend.professionals[std::size_t(2 * game)].id;
        matchup.groups[1].professionalId = backend.professionals[std::size_t(2 * game + 1)].id;
        backend.join(matchup, bob);
        backend.professionalGames[std::size_t(game)].isRegular = true;
        backend.professionalGames[std::size_t(game)].startsAt = longAgo;
        play();
        EXPECT_TRUE(matchup.status.starts_with("CLOSED")) << matchup.status;
        ASSERT_EQ(backend.professionals.size(), 4 + 2 * game) << "the next game has its players";
    }
    const auto players = userPlayerStats(finished(api->fetch(GraphSchema::UserPlayerStatsQuery{
                                             .period = GraphSchema::AllowedTimePeriods::allTime})))
                             .value();
    // Ann's two matchups were on different entries, yet the statistics have to show one person.
    EXPECT_EQ(players.size(), 1);
}

}  // namespace corvane
