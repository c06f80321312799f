/*
 * Checks that the sentence describing a bet, the standing during the game and the result after it
 * mean the same, for many spreads and scores. One agree() builds the series of cases; the other
 * plays a single case in the simulated backend, fetches the matchup before and after settlement
 * through the real API code, and compares the texts with the outcome that the backend has set. Ann
 * has the first group throughout.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"
#include "Tests/CorvaneSDK/Core/Models/ReadStatement.hpp"

namespace corvane {

// What a player reads before, while and after the professionals play has to be one and the same bet.
struct SportsSettlementTest : ContestsTest {
    using Side = standin::Matchup::Group;

    SportsSettlementTest() {
        container().resolve<UserService>();
        advance(5);  // until the account is there
    }

    // Asks on ann's behalf, so that the texts built from the answer are written from her side. It
    // returns a snapshot: fetch again after settling to see the result.
    std::shared_ptr<CorvaneMatchup> fetched(const std::string& id) {
        return std::make_shared<CorvaneMatchup>(*finished(fetchMatchup(api, id, ann.id)));
    }

    // Plays one case. Both figures are stored under the metric of the first side, so the two sides
    // must share it.
    void agree(const Side& own, const Side& other, const Decimal& ownFigure, const Decimal& otherFigure) {
        auto& backend = world.backend;
        auto& game = backend.professionalGames[0];
        game.status = "IN_PROGRESS";
        backend.professionals[0].figures[own.metric] = ownFigure;
        backend.professionals[1].figures[own.metric] = otherFigure;
        // With the earlier cases gone, the settlement below deals with this matchup alone.
        backend.matchups.clear();
        auto& matchup = backend.matchups.emplace_back(
            standin::Matchup{.creatorId = ann.id, .status = "LOCKED", .groups = {own, other}});
        matchup.groups[0].playerIds = {ann.id};
        matchup.groups[1].playerIds = {bob.id};

        const auto live = fetched(matchup.id);
        const std::string sentence = statement(*live), standing = MatchupCardViewModel{live}.statusText();
        CorvaneMatchup turned = *live;
        // Exchanging just the participants puts ann on the rival's side of the same bet, so
        // statement() yields the sentence that bob would read.
        std::swap(turned.participantGroups[0].participants, turned.participantGroups[1].participants);
        const std::string rivalsSentence = statement(turned);

        // The live texts are read before this point, as settling changes the matchup. The game has
        // to be complete before the settlement runs.
        game.status = "COMPLETE";
        game.startsAt = longAgo;
        standin::settleOnProfessionals(backend);
        const std::string result = MatchupCardViewModel{fetched(matchup.id)}.statusText();
        const std::string& outcome = matchup.groups[0].outcome;

        const std::string about = sentence + " " + ownFigure.toString() + " : " + otherFigure.toString();
        // A sentence must come true exactly when its reader wins. In a tie both sentences are
        // false, which is why the rival's is compared with "LOSS" and not with the negation of the
        // first.
        EXPECT_EQ(comesTrue(sentence, ownFigure, otherFigure), outcome == "WIN") << about;
        EXPECT_EQ(comesTrue(rivalsSentence, otherFigure, ownFigure), outcome == "LOSS") << rivalsSentence;
        const auto says = [](const std::string& text, const char* words) {
            return text.find(words) != std::string::npos;
        };
        EXPECT_TRUE(says(standing, outcome == "WIN"    ? "winning by"
                                   : outcome == "LOSS" ? "losing by"
                                                       : "tied"))
            << about << " " << standing;
        EXPECT_TRUE(says(result, outcome == "WIN"    ? "YOU WON BY"
                                 : outcome == "LOSS" ? "YOU LOST BY"
                                                     : "YOU TIED"))
            << about << " " << result;
    }

    // With every spread, and every result near the one that decides.
    void agree(const std::function<Side(int number, const Decimal& spread)>& side) {
        const Decimal own = 7;
        // Half steps give both spreads that can tie and spreads that cannot. Decimal adds 0.5
        // exactly, so the loop does reach 3.
        for (Decimal spread = -3; spread <= 3; spread += 0.5_decimal) {
            // The highest whole figure with which the other side does not yet win. With a spread
            // of 2 it is 9, and the figures 8 to 11 give a win, a tie and two losses; with -2.5 it
            // is 4, and 3 to 6 give two wins and two losses.
            const Decimal even = (own + spread).rounded(0, Rounding::down);
            for (Decimal other = even - 1; other <= even + 2; other += 1)
                agree(side(0, spread), side(1, -spread), own, other);
        }
    }

    const std::shared_ptr<GraphQLAPI> api = container().resolve<GraphQLAPI>();
};

TEST_F(SportsSettlementTest, TheSentenceTheStandingAndTheOutcomeAgreeForPlayers) {
    for (const auto& measure : standin::measures())
        agree([&](int number, const Decimal& spread) {
            return Side{.professionalId = world.backend.professionals[std::size_t(number)].id,
                        .metric = measure.id,
                        .spread = spread};
        });
}

// The figures still go to the first two professionals, so this relies on the teams' runs being
// summed from them, the first playing for the home team and the second for the away team.
TEST_F(SportsSettlementTest, TheSentenceTheStandingAndTheOutcomeAgreeForTeams) {
    const auto& game = world.backend.professionalGames[0];
    agree([&](int number, const Decimal& spread) {
        return Side{.team = number == 0 ? game.homeTeam : game.awayTeam,
                    .teamGameId = game.id,
                    .metric = "RUNS",
                    .spread = spread};
    });
}

}  // namespace corvane
