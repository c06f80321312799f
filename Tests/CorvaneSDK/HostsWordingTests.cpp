/*
 * Checks that a host can replace the fixed texts of the screens. For each preview named in the
 * table, the English texts are mapped to marked ones in LocalizedTexts, the preview is shown, and
 * the marked texts have to appear in it. A count at the end makes sure that each row of the table
 * met its preview.
 */
#include <map>

#include "Platform/Async/Process.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Preview.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

// Whatever stands fixed in a screen, also what passes through a helper before it is shown.
TEST_F(PlayingScreenTest, AHostWordsWhatTheScreensSay) {
    // Keys are preview names and values are the English texts as the lookup knows them, so both
    // must match to the letter: "BUY IN" and "Buy in" are two different texts. Whoever rewords a
    // screen or renames a preview has to change the row here too.
    const std::map<std::string, std::vector<std::string>> words{
        {"About the payout", {"Tournament fee"}},
        {"Account blocked", {"Your account is blocked."}},
        {"Account setup", {"ACCOUNT SETUP", "Your Zip Code"}},
        {"Add card", {"Zip Code"}},
        {"All games, failed", {"The games can't be loaded. Please try again."}},
        {"Create matchup, insufficient funds", {"Add Funds"}},
        {"Create matchup, invitation", {"Text Message", "Copy Link"}},
        {"Create matchup, payout explained", {"(Buy in x number of players)"}},
        {"Create matchup, terms", {"Game format", "How to win", "Payout structure"}},
        {"Tournament progress", {"Now Playing", "Tournament Has Ended"}},
        {"ID scan, incomplete", {"ID Scanning is not complete, do you want to quit?", "Quit Scanning"}},
        {"Head-to-head", {"WIN / LOSS / TIE", "EARNINGS"}},
        {"Matchup, results due", {"I Lost", "Tied", "I Won!"}},
        {"Matchup, to join", {"Results", "Payout", "Buy in", "Be the first"}},
        {"Matchup, won", {"Game", "Winner", "Date"}},
        {"Player or team, players", {"Players", "Teams"}},
        {"Share a matchup", {"Invite your opponent!"}},
        {"Sign in", {"Challenge your friends, compete, and win!"}},
        {"Sports matchup, waiting for somebody", {"CREATE SIMILAR"}},
        {"Sports matchup, to accept", {"ACCEPT MATCHUP"}},
        {"Statistics", {"WINS", "YOUR TOP OPPONENTS"}},
        {"Team up", {"2. Add Opponent(s)"}},
        {"Tournament", {"BUY IN", "PLAYERS", "ENDS"}},
        {"Tournament terms", {"TERMS", "Automated Scores Tracking"}},
    };
    std::size_t seen = 0;
    for (const Preview* preview : Preview::all()) {
        const auto expected = words.find(preview->name);
        if (expected == words.end()) continue;
        ++seen;
        std::vector<JSON::Field> wording;
        // "Results" becomes "Host's Results", which a screen can show only if it went through the
        // lookup.
        for (const std::string& one : expected->second) wording.push_back({one, "Host's " + one});
        // Set before the view is built, so that texts looked up during building are caught as
        // well. It replaces the whole table, so nothing of the previous preview's wording remains.
        process().part<LocalizedTexts>().byEnglish = JSON::object(std::move(wording));
        show(preview->view());
        advance(1);
        for (const std::string& one : expected->second)
            EXPECT_TRUE(shows("Host's " + one)) << preview->name << ": " << one;
    }
    // A renamed preview would otherwise be skipped in silence and its texts go unchecked. Two
    // previews of one name would upset the count too.
    EXPECT_EQ(seen, words.size());

    // What they ask the backend waits for a player, and keeps them until then.
    signIn(world.backend.add({.username = "ann", .phoneNumber = "+15551234567"}));
    // Lets the work that the sign-in has released proceed before the test ends.
    advance(1);
}

}  // namespace corvane
