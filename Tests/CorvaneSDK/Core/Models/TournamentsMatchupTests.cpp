/*
 * Checks how tournaments and featured tiles are built from backend JSON, stored and read back, and
 * shown to a player. Small helpers glue JSON text together: matchup() lays given members over a
 * minimal matchup, row() and user() make leaderboard entries, tier() makes rewards, and rewarded()
 * turns tiers into a finished tournament. The mapping tests look at what happens to missing,
 * unknown and repeated data. The later ones build tournaments directly and check their state,
 * summary, medals and texts.
 */
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "GeneratedAPI/FeaturedGamesPageItemsQuery.hpp"
#include "GeneratedAPI/GetRecommendedPoolTournamentsQuery.hpp"
#include "GeneratedAPI/MatchupFragment.hpp"
#include "GeneratedAPI/TournamentMatchupFragment.hpp"
#include "Platform/Values/Coding.hpp"

using namespace corvane;
using namespace testing;
using Tournament = TournamentsMatchup;
using RewardType = Tournament::RewardType;
using State = Tournament::TournamentState;

namespace {

JSON object(const std::string& members) {
    return JSON::parse("{" + members + "}");
}

// The least that the backend sends of a matchup, with some members in place of the usual ones.
template <class Fragment = GraphSchema::MatchupFragment>
Fragment matchup(const std::string& members) {
    // The given members are added after the usual ones, so a name that occurs twice, such as
    // status, stands in the list twice and the tests count on the later value.
    std::vector<JSON::Field> fields;
    const JSON usual = JSON::parse(R"({"id":"m1","status":"OPEN","subtype":"POOL_N_WINNER",
        "type":"POOL_TOURNAMENT","leaderboard":[],"currentUserPlace":[],"pool_tournament_rewards":[],
        "participant_groups":[],"participant_groups_aggregate":{}})");
    const JSON given = object(members);
    for (const JSON& each : {usual, given})
        for (const auto& [name, value] : each.members()) fields.emplace_back(name.text(), value);
    return GraphSchema::read<Fragment>(JSON::object(fields));
}

// The members must not be empty, as a comma follows them; users is a list of user() results joined
// by commas.
std::string row(const std::string& members, const std::string& users) {
    return "{" + members + R"(,"participant_group":{"participants":[)" + users + "]}}";
}

std::string user(const std::string& id) {
    return R"({"user":{"id":")" + id + R"("}})";
}

// The place and the totals are pasted in as raw JSON. The totals may be empty, which gives a tier
// without amounts, and the value is the same for each tier.
std::string tier(const std::string& place, const std::string& totals) {
    return R"({"matchup_id":"m1","place":)" + place + R"(,"value":12.345,"tournament_totals":{)" + totals +
           "}}";
}

Tournament rewarded(const std::string& tiers) {
    return Tournament::from(matchup(R"("pool_tournament_rewards":[)" + tiers + "]"));
}

}  // namespace

TEST(TournamentMappingTest, BlankWhereTheBackendHasNothing) {
    const auto tournament = Tournament::from(matchup(""));
    // The whole tournament is compared, so a field that gained a value without any data for it
    // would fail here. The extra parentheses keep the macro from splitting the braces at their
    // commas.
    EXPECT_EQ(tournament, (Tournament{.id = "m1",
                                      .title = "",
                                      .description = "",
                                      .status = "OPEN",
                                      .matchupStatus = CorvaneMatchupStatus::open}));
}

TEST(TournamentMappingTest, KeepsEveryCentOfItsDetails) {
    const auto tournament = Tournament::from(matchup(
        R"("reward_type":"POOL_TOURNAMENT_NO_REWARD","max_participants":10,"pool_tournament_details":{"title":"Home runs",
        "type":"SCORE","fee":"0.10","buy_in_amount":"4503599627370497.01","matchup_id":"m1","metadata":{"a":[1]},"max_attempts":3,
        "terms":{"terms_rows":[{"title":"Fair play"},{"description":"No bots"}]}})"));
    // This amount lies just above 2 to the power of 52, where neighbouring doubles are 1 apart, so
    // the cent would be lost if it passed through a double on the way.
    EXPECT_EQ(tournament.buyInAmount, 4503599627370497.01_decimal);
    EXPECT_EQ(tournament.fee, 0.1_decimal);
    // The type comes from the matchup's reward_type and not from the "type" inside the details,
    // which is SCORE here.
    EXPECT_EQ(tournament.type, "POOL_TOURNAMENT_NO_REWARD");
    EXPECT_EQ(tournament.rewardType, RewardType::noReward);
    // The metadata is kept as JSON text and not taken apart.
    EXPECT_EQ(tournament.metadata, R"({"a":[1]})");
    EXPECT_EQ(tournament.maxParticipants, 10);
    ASSERT_TRUE(tournament.terms);
    EXPECT_THAT(*tournament.terms, ElementsAre(Tournament::Terms{.title = "Fair play"},
                                               Tournament::Terms{.description = "No bots"}));
}

TEST(TournamentMappingTest, UnknownWordsOfTheBackendStayReadable) {
    const auto tournament = Tournament::from(matchup(R"("status":"ON_HOLD","reward_type":"POINTS")"));
    // The backend's own word is kept beside the enum, so it can still be shown when the enum has
    // no match for it.
    EXPECT_EQ(tournament.status, "ON_HOLD");
    EXPECT_EQ(tournament.matchupStatus, CorvaneMatchupStatus::unknown);
    EXPECT_EQ(tournament.type, "POINTS");
    EXPECT_EQ(tournament.rewardType, RewardType::unknown);
}

TEST(TournamentMappingTest, ListsEachPlayerOnce) {
    // The first row holds two players who share place 1, the second has a place but no group and
    // so adds nobody, and the third is marked as a tie.
    const std::string leaderboard =
        R"("leaderboard":[)" + row(R"("place":1,"reward_value":0.125)", user("ann") + "," + user("bo")) +
        R"(,{"place":2},)" + row(R"("place":3,"is_tie_result":true)", user("cy")) + "]";
    const auto players = [&](const std::string& currentUser) {
        return Tournament::from(matchup(leaderboard + R"(,"currentUserPlace":[)" +
                                        row(R"("place":120)", user(currentUser)) + "]"))
            .participants;
    };
    const auto is = [](const char* id, int64_t place) {
        return AllOf(Field(&Tournament::Participant::id, id), Field(&Tournament::Participant::place, place));
    };
    // The current user's own row says place 120, but bo is already on the leaderboard, so the
    // entry there with place 1 stays and no second one is added.
    EXPECT_THAT(players("bo"), ElementsAre(is("ann", 1), is("bo", 1), is("cy", 3)));
    // A player who is not on the leaderboard is added at the end with the place from their own
    // row.
    EXPECT_THAT(players("me"), ElementsAre(is("ann", 1), is("bo", 1), is("cy", 3), is("me", 120)));
    // The reward of a shared row goes to its second player too, and it is rounded to cents: 0.125
    // becomes 0.13.
    EXPECT_EQ(players("me")[1].rewardValue, 0.13_decimal);
    EXPECT_TRUE(players("me")[2].isUserTied);
}

TEST(TournamentMappingTest, TakesThePotFromTheFirstTier) {
    const auto tournament =
        rewarded(tier("1", R"("reward_tier_net_amount":"90.5","reward_tier_total_amount":100)") + "," +
                 tier("2", R"("reward_tier_net_amount":40)"));
    // The 40 of the second tier is not added in; the pot is what the first tier says.
    EXPECT_EQ(tournament.potNetAmount, 90.5_decimal);
    EXPECT_EQ(tournament.potTotal, 100);
    // Unlike an amount of money, the value of a tier keeps its third decimal.
    EXPECT_EQ(tournament.rewardStructure[1].value, 12.345_decimal);
}

TEST(TournamentMappingTest, TellsWhetherTheFirstPlaceWinsMoreThanOneHundred) {
    // The tiers themselves have places 5 and 2, so a true result can come only from the place
    // inside the totals.
    const auto over = [](const std::string& totals) {
        return rewarded(tier("5", "") + "," + tier("2", totals))
            .rewardStructure[0]
            .isFirstPlaceOverOneHundred;
    };
    EXPECT_TRUE(over(R"("place":1,"reward_tier_net_amount":100.01)"));
    // Exactly 100 is not over.
    EXPECT_FALSE(over(R"("place":1,"reward_tier_net_amount":100)"));
    // The override outranks the place in both directions: it can make a tier the first place, and
    // in the next line it takes that away in spite of place 1.
    EXPECT_TRUE(over(R"("place":2,"place_override":1,"reward_tier_net_amount":120)"));
    EXPECT_FALSE(over(R"("place":1,"place_override":2,"reward_tier_net_amount":120)"));
    // Without an amount there is nothing to compare, and the answer is false.
    EXPECT_FALSE(over(R"("place":1)"));
}

TEST(TournamentMappingTest, FeaturedTournamentsTakeThePotFromTheLeaderboard) {
    using Fragment = GraphSchema::TournamentMatchupFragment;
    const GYPGame game{.id = "darts", .name = "Darts"};
    // The leaderboard and the tier offer different amounts, 450 and 1.005, so it shows which of
    // them the pot is taken from.
    const auto featured = Tournament::featured(
        matchup<Fragment>(
            R"("leaderboard":[{"pool_total_amount":500,"pool_net_amount":450}],"pool_tournament_rewards":[)" +
            tier("1", R"("reward_tier_net_amount":1.005)") + "]"),
        game);
    EXPECT_EQ(featured.potNetAmount, 450);
    // Rounding is done on the decimal value. As a double 1.005 is slightly less than that and
    // would round to 1.00.
    EXPECT_EQ(featured.rewardStructure[0].tierNetAmount, 1.01_decimal);
    EXPECT_EQ(featured.game, game);
    // The JSON has the id m1, but a featured tournament made from this fragment leaves its id
    // blank.
    EXPECT_EQ(featured.id, "");
    // A missing matchup still gives a tournament, with an unknown status.
    EXPECT_EQ(Tournament::featured(std::nullopt, game).matchupStatus, CorvaneMatchupStatus::unknown);
}

TEST(TournamentMappingTest, RecommendationsWithoutATournamentAreSkipped) {
    const auto recommended = [](const std::string& list) {
        using Query = GraphSchema::GetRecommendedPoolTournamentsQuery;
        return recommendedTournaments(
            GraphSchema::read<Query::Data>(object(R"("get_recommended_pool_tournaments":)" + list)));
    };
    EXPECT_THAT(recommended("null"), IsEmpty());
    // Writes the fragment back as JSON text, so that it can be placed inside the list below.
    const std::string good = matchup("").data().toString();
    // Of the three entries one is null and one has no matchup; both are left out without an error,
    // and the complete one remains.
    EXPECT_THAT(
        recommended(
            R"([null,{"matchupId":"m0","isUserPresent":false},{"matchupId":"m1","isUserPresent":true,"matchup":)" +
            good + "}]"),
        ElementsAre(Field(&Tournament::id, "m1")));
}

TEST(FeaturedGamesTest, TilesCallThePlayerBack) {
    const auto items =
        featuredGamePageItems(GraphSchema::read<GraphSchema::FeaturedGamesPageItemsQuery::Data>(object(
            R"("featured_games_page_items":[null,{"groupOrder":1,"itemOrder":2,"type":"BIG","reminderCards":[
            {"matchupId":"m1","description":"You are second","iconType":"SECOND_PLACE"},{"iconType":"LAST_PLACE"}]}])")));
    ASSERT_EQ(items.size(), 1);
    // The card's id is the matchup id followed directly by the description, so two cards about one
    // matchup differ as long as their descriptions do.
    EXPECT_EQ(items[0].reminderCards[0].id, "m1You are second");
    EXPECT_EQ(items[0].reminderCards[0].iconType, Tournament::TournamentPositionIconType::secondPlace);
    // LAST_PLACE has no icon of its own name and becomes the one for a position without a reward.
    EXPECT_EQ(items[0].reminderCards[1].iconType,
              Tournament::TournamentPositionIconType::positionWithoutReward);
    EXPECT_EQ(items[0].game, std::nullopt);
    // The tile came without a matchup, yet its tournament exists with blank fields, while the game
    // next to it is missing.
    EXPECT_EQ(items[0].tournament->title, "");
    // A response without the list counts as an empty one.
    EXPECT_EQ(
        featuredGamePageItems(GraphSchema::read<GraphSchema::FeaturedGamesPageItemsQuery::Data>(object("")))
            .size(),
        0);
}

TEST(FeaturedGamesTest, TilesComeBackFromTheirJSON) {
    FeaturedGamePageItem tile = FeaturedGamePageItem::placeholders()[0][0];
    tile.tournament = Tournament{.id = "cup", .title = "Cup"};
    const JSON written = encoded(tile);
    EXPECT_EQ(decoded<FeaturedGamePageItem>(written), tile);
    // The icon is stored under the model's own name for it and not in the backend's spelling.
    EXPECT_EQ(written["reminderCards"][0]["iconType"], "firstPlace");
    // An optional without a value is left out of the JSON, and a missing name is read back as no
    // value.
    EXPECT_FALSE(written.find("tenantId"));
    EXPECT_EQ(decoded<FeaturedGamePageItem>(
                  JSON::parse(R"({"id":"1","groupOrder":0,"itemOrder":2,"reminderCards":[]})"))
                  .title,
              std::nullopt);
    // The list of reminder cards is required: it may be empty, but leaving it out is an error.
    EXPECT_THROW(decoded<FeaturedGamePageItem>(JSON::parse(R"({"id":"1","groupOrder":0,"itemOrder":2})")),
                 DecodingError);
}

TEST(TournamentTest, ComesBackFromItsJSON) {
    auto tournament = rewarded(tier("1", R"("reward_tier_net_amount":90.5)"));
    // The half second shows that a date is not cut to whole seconds when it is stored.
    tournament.startsAt = Date(0.5);
    tournament.game = GYPGame{.id = "darts", .name = "Darts"};
    EXPECT_EQ(decoded<Tournament>(encoded(tournament)), tournament);
    EXPECT_FALSE(encoded(tournament).find("expiresAt"));
}

TEST(TournamentTest, StandsDifferentlyForEachPlayer) {
    const CorvaneUser ann{.id = "ann"}, bo{.id = "bo"};
    // A minute on either side leaves room for the test to run without a date passing from future
    // to past.
    const Date now = Date::now(), before = now - 60, after = now + 60;
    struct Case {
        std::optional<Date> startsAt, expiresAt;
        State joined, notJoined;
        CorvaneMatchupStatus status = CorvaneMatchupStatus::open;
    };
    // The status is looked at before the dates: a closed tournament is complete although it starts
    // later, and a cancelled one is cancelled although it is running. Among open ones a missing
    // start counts as started, while a missing end counts as complete.
    const Case cases[] = {
        {after, after + 60, State::joinedNotStarted, State::notJoinedNotStarted},
        {before, after, State::joinedInProgress, State::notJoinedStarted},
        {{}, after, State::joinedInProgress, State::notJoinedStarted},
        {before, {}, State::tournamentComplete, State::tournamentComplete},
        {before, before, State::tournamentComplete, State::tournamentComplete},
        {after, after, State::tournamentComplete, State::tournamentComplete, CorvaneMatchupStatus::closed},
        {before, after, State::tournamentComplete, State::tournamentComplete,
         CorvaneMatchupStatus::closedTie},
        {before, after, State::cancelled, State::cancelled, CorvaneMatchupStatus::canceledByOwner},
        {before, after, State::cancelled, State::cancelled, CorvaneMatchupStatus::canceledThroughApi},
        {before, after, State::cancelled, State::cancelled, CorvaneMatchupStatus::canceledTimeout},
    };
    for (const Case& each : cases) {
        Tournament tournament{.id = "m1",
                              .title = "",
                              .participants = {{.id = "ann", .username = "Ann"}},
                              .expiresAt = each.expiresAt,
                              .startsAt = each.startsAt,
                              .matchupStatus = each.status};
        EXPECT_EQ(tournament.state(ann), each.joined) << &each - cases;
        EXPECT_EQ(tournament.state(bo), each.notJoined) << &each - cases;
        // With nobody signed in, the state is that of a player who has not joined.
        EXPECT_EQ(tournament.state(std::nullopt), each.notJoined) << &each - cases;
        // Ann alone now fills the tournament. Her own state must not change, since the limit
        // concerns those who are still outside.
        tournament.maxParticipants = 1;
        EXPECT_EQ(tournament.state(ann), each.joined) << &each - cases;
        // For an open tournament the limit outranks the dates: Bo is told that it is full even in
        // the rows where the end has passed or is missing. The closed and cancelled rows are not
        // checked against the limit.
        if (each.status == CorvaneMatchupStatus::open)
            EXPECT_EQ(tournament.state(bo), State::notJoinedMaxParticipants) << &each - cases;
    }
}

TEST(TournamentTest, SumsItselfUpInOneLine) {
    const auto summary = [](RewardType rewardType, Decimal pot, Decimal buyIn) {
        return Tournament{.id = "m1",
                          .title = "",
                          .buyInAmount = buyIn,
                          .potNetAmount = pot,
                          .expiresAt = Date::now() + 60,
                          .rewardType = rewardType}
            .summaryText(std::nullopt);
    };
    // The pot of 500 is not mentioned when there is no reward. An unknown reward type names no
    // amount either, and a buy-in of 0 reads as free entry.
    EXPECT_EQ(summary(RewardType::noReward, 500, 0), "Win Rewards  •  Free entry");
    EXPECT_EQ(summary(RewardType::poolTournamentCashFixedReward, 1250, 5.99_decimal),
              "Pot: $1,250.00  •  $5.99 Entry Fee");
    EXPECT_EQ(summary(RewardType::unknown, 99.99_decimal, 0), "Cash Prize  •  Free entry");
}

TEST(TournamentTest, GivesMedalsToPaidPlaces) {
    const auto medals = [](int64_t tiers) {
        Tournament tournament{.id = "m1", .title = ""};
        for (int64_t place = 1; place <= tiers; ++place)
            tournament.rewardStructure.push_back({.position = place});
        std::string medals;
        // Asks for five places however many tiers there are. A place without a medal adds just its
        // space, which is why the expected strings end in several.
        for (int64_t place = 1; place <= 5; ++place) medals += tournament.medalImageName(place) + " ";
        return medals;
    };
    EXPECT_EQ(medals(0), "     ");
    // Up to three paid places get a medal each. With four, the places after the first share the
    // second medal, and place 5 gets nothing as it is not paid.
    EXPECT_EQ(medals(3), "first second third   ");
    EXPECT_EQ(medals(4), "first second second second  ");
}

TEST(TournamentTest, WritesRewardsAndNames) {
    using Percent = Tournament::RewardStructure;
    // A percentage is shown without decimals, so 33.3 reads as 33%.
    EXPECT_EQ((Percent{.value = 33.3_decimal}.valueText(RewardType::poolTournamentCashPercentageReward)),
              "33%");
    // With the flag set, the same reward type shows the tier's amount in dollars in place of the
    // percentage.
    EXPECT_EQ((Percent{.value = 33, .tierNetAmount = 150, .isFirstPlaceOverOneHundred = true}.valueText(
                  RewardType::poolTournamentCashPercentageReward)),
              "$150.00");
    // A fixed reward without an amount gives an empty text and not $0.00.
    EXPECT_EQ(Percent().valueText(RewardType::poolTournamentCashFixedReward), "");
    // The longer name is cut after four characters and gets three dots, the shorter one stays
    // whole. The é counts as one character although it takes two bytes.
    EXPECT_EQ(
        Tournament::Participant::namesText({{.id = "", .username = "Bo"}, {.id = "", .username = "Zoé-Ann"}}),
        "Bo,  Zoé-...");
}
