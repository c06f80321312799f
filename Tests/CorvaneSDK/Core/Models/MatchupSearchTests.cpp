/*
 * Checks which matchups a typed text finds, and by which of their names. The fixture's constructor
 * fills one list with six matchups whose ids hint at what each is about, and found() runs
 * filterMatchups over that list and joins the ids it gets back. The expected strings therefore
 * depend on the matches as well as on the order of the list.
 */
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

namespace corvane {

class MatchupSearchTest : public SignedInTest {
 protected:
    MatchupSearchTest() {
        Team mets{.id = "t",
                  .fullName = "New York Mets",
                  .name = "Mets",
                  .sport = Sport::baseball,
                  .abbreviation = "NYM"};
        // The participant has the id of the signed-in player, so each matchup built on this group
        // has a side of their own.
        CorvaneMatchupGroup side{.id = "g", .participants = {{.user = {.id = "me"}}}};

        CorvaneMatchup onTeam{.id = "team", .participantGroups = {side}};
        onTeam.participantGroups[0].professionalTeamDetails = {
            .createdAt = {}, .schedule = {.id = "s", .date = {}, .sport = Sport::baseball}, .team = mets};
        onTeam.tournamentDetails = TournamentsMatchup{.id = "x", .title = "Zebra cup"};

        CorvaneMatchup onPlayer{.id = "player", .participantGroups = {side}};
        onPlayer.participantGroups[0].professionalPlayerDetails = {.createdAt = {},
                                                                   .player = {.id = "p",
                                                                              .firstName = "Pete",
                                                                              .lastName = "Alvarez",
                                                                              .sport = Sport::baseball,
                                                                              .team = mets}};

        CorvaneMatchup onGame{.id = "game"};
        onGame.recreationGameExtension = {
            .gameId = "d", .buyInAmount = 5, .game = {.id = "d", .name = "Darts"}};
        CorvaneMatchup tournament{.id = "tournament"};
        tournament.tournamentDetails = TournamentsMatchup{.id = "x", .title = "Derby night"};

        // The empty GamesMatchup and the nameless one have no name to find. If either slipped
        // through, its id and a space would show up in the joined string and fail the comparison.
        matchups = {onTeam, onPlayer, onGame, GamesMatchup{}, tournament, CorvaneMatchup{.id = "nameless"}};
    }
    std::string found(const std::string& searchText) {
        std::string ids;
        for (const MatchupType& matchup : filterMatchups(searchText, matchups)) ids += matchup.id() + " ";
        return ids;
    }
    std::vector<MatchupType> matchups;
};

TEST_F(MatchupSearchTest, FindsWhatBeginsLikeTheText) {
    // Case is ignored, and a name has to begin with the text: "alv" finds Alvarez, "varez" does
    // not. "NYM" finds the matchup on the team but not the one on its player, although the team's
    // full name finds both.
    const std::pair<const char*, const char*> searches[] = {
        {"new york", "team player "},
        {"NYM", "team "},
        {"alv", "player "},
        {"D", "game tournament "},
        {"varez", ""},
        {"zebra", ""},  // the player's own team is what counts there
    };
    for (const auto& [text, ids] : searches) EXPECT_EQ(found(text), ids) << text;
}

}  // namespace corvane
