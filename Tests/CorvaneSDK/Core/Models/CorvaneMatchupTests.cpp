/*
 * Checks what a matchup tells the signed-in player, whose id is "me": which side is theirs, what
 * they can do, who leads and when it starts. Small builders assemble groups, attach a professional
 * player's statistics and set the status, and the tests compare the resulting texts and states.
 * The rest covers sorting, reading the backend's JSON and the models' own coding. Times depend on
 * the clock, which stands still unless a test sets it or restarts the process.
 */
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Models/ContestOrder.hpp"
#include "GeneratedAPI/FullUser.hpp"
#include "GeneratedAPI/MatchupFragment.hpp"
#include "Platform/Values/Coding.hpp"
#include "Platform/Values/Region.hpp"
#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

using namespace corvane;
using namespace testing;
using Status = CorvaneMatchup::MatchupStatus;
using ActionState = MatchupUserActionState;
using Comparison = Metric::ComparisonType;

namespace {

// The name given serves as both id and username, so expected names can be read from the arguments.
CorvaneMatchupGroup group(const std::string& id, const std::vector<std::string>& users) {
    CorvaneMatchupGroup group{.id = id};
    for (const std::string& user : users)
        group.participants.push_back({.user = {.id = user, .username = user}});
    return group;
}

// Ann has created it.
CorvaneMatchup matchup(std::vector<CorvaneMatchupGroup> groups, Status status = Status::open) {
    return {.id = "m1",
            .createdAt = Date::now(),
            .creatorId = "ann",
            .creator = {.id = "ann"},
            .participantGroups = std::move(groups),
            .status = status};
}

// Lets the tables write "none" where nobody is found.
template <class T>
std::string idOf(const Found<T>& found) {
    return found ? found->id : "none";
}

// Puts a hockey player behind the group. The start and status go into that player's schedule, the
// value into the statistics; comparison says which direction wins.
CorvaneMatchupGroup backing(CorvaneMatchupGroup group, Decimal value, Decimal spread, Comparison comparison,
                            Date start = Date::now(),
                            Schedule::Status status = Schedule::Status::notStarted) {
    const Schedule schedule{.id = "s", .date = start, .status = status, .sport = Sport::hockey};
    group.professionalPlayerDetails = {
        .createdAt = start,
        .metric = {.shortName = "pts", .comparisonType = comparison},
        .player = {.id = "p", .firstName = "", .lastName = "", .sport = Sport::hockey, .schedule = schedule},
        .spread = spread,
        .stats = {.value = value},
    };
    return group;
}

struct CorvaneMatchupTest : SignedInTest {
    // My 10 points against theirs.
    static CorvaneMatchup against(Decimal value, Decimal spread, Comparison mine,
                                  std::optional<Comparison> theirs = {}) {
        // Ann's side has the given value and no spread, mine has 10 and the spread. Unless told
        // otherwise both compare in the same direction.
        return matchup({backing(group("A", {"ann"}), value, 0, theirs.value_or(mine)),
                        backing(group("B", {"me"}), 10, spread, mine)},
                       Status::locked);
    }
    // Takes the two starts in seconds from now. The status applies to the first side only; the
    // second has not started.
    static std::string starts(double first, double second,
                              Schedule::Status status = Schedule::Status::notStarted) {
        // Read once, so both starts are measured from the same moment.
        const Date now = Date::now();
        return matchup({backing(group("A", {"ann"}), 0, 0, Comparison::greaterThan, now + first, status),
                        backing(group("B", {"me"}), 0, 0, Comparison::greaterThan, now + second)})
            .startsText();
    }
};

}  // namespace

TEST_F(CorvaneMatchupTest, HasTwoSidesForWhoeverLooks) {
    // Someone outside the matchup is shown the creator's side as the opponent: in case 0 Ann is in
    // A, so B counts as own. For a participant their own group decides, and they are named even
    // when listed last, as in case 2. With three groups the first other one is the opponent: A in
    // case 4, although the creator is in C.
    const struct {
        std::vector<CorvaneMatchupGroup> groups;
        std::string own, other, user, opponent;
        bool participant;
    } cases[] = {
        {{group("A", {"ann"}), group("B", {"bo"})}, "B", "A", "bo", "ann", false},
        {{group("A", {"ann"}), group("B", {"bo", "me"})}, "B", "A", "me", "ann", true},
        {{group("A", {"bo", "ann", "me"}), group("B", {})}, "A", "B", "me", "none", true},
        {{group("A", {"ann"})}, "none", "A", "none", "ann", false},
        {{group("A", {"bo"}), group("B", {"me"}), group("C", {"ann"})}, "B", "A", "me", "bo", true},
        {{}, "none", "none", "none", "none", false},
    };
    for (const auto& each : cases) {
        const CorvaneMatchup seen = matchup(each.groups);
        // The difference of the addresses is the index of the case, printed when it fails.
        EXPECT_EQ(idOf(seen.currentUserGroup()), each.own) << &each - cases;
        EXPECT_EQ(idOf(seen.opponentGroup()), each.other) << &each - cases;
        EXPECT_EQ(idOf(seen.currentUser()), each.user) << &each - cases;
        EXPECT_EQ(idOf(seen.opponentUser()), each.opponent) << &each - cases;
        EXPECT_EQ(seen.isCurrentUserParticipant(), each.participant) << &each - cases;
    }
    const CorvaneMatchup seen = matchup({group("A", {"ann"}), group("B", {"bo", "me"})});
    // true puts "You" in place of the player's own name; the order within the group stays.
    EXPECT_EQ(seen.participantNames(MatchupSide::currentUser, true), "bo, You");
    EXPECT_EQ(seen.participantNames(MatchupSide::currentUser, false), "bo, me");
}

TEST_F(CorvaneMatchupTest, KnowsWhatThePlayerCanDoNow) {
    const std::vector mine{group("A", {"ann"}), group("B", {"me"})},
        others{group("A", {"ann"}), group("B", {})};
    const struct {
        // A reference, so the two lists above must outlive the table.
        const std::vector<CorvaneMatchupGroup>& groups;
        Status status;
        ActionState participant, creator;
    } cases[] = {
        {mine, Status::canceledTimeout, ActionState::canceled, ActionState::canceled},
        {mine, Status::open, ActionState::waiting, ActionState::creatorOpen},
        {others, Status::open, ActionState::canJoin, ActionState::creatorOpen},
        {others, Status::closed, ActionState::canJoin, ActionState::canJoin},
        {mine, Status::closedTie, ActionState::noAction, ActionState::noAction},
        {mine, Status::pendingOutcomes, ActionState::waiting, ActionState::creatorPendingOutcomes},
        {mine, Status::locked, ActionState::noAction, ActionState::noAction},
    };
    for (const auto& each : cases) {
        CorvaneMatchup seen = matchup(each.groups, each.status);
        EXPECT_EQ(seen.userActionState(), each.participant) << &each - cases;
        // The same matchup is asked again with me as its creator. That changes the answer only
        // while it is open or its outcomes are pending.
        seen.creatorId = "me";
        EXPECT_EQ(seen.userActionState(), each.creator) << &each - cases;
    }
}

TEST_F(CorvaneMatchupTest, TellsWhoIsAhead) {
    // The spread is added to my 10 before comparing: 10 + 1.5 is 11.5 against 11, a lead of 0.5,
    // or a deficit of 0.5 where less is better. In the third case 10 against 11 wins by 1 because
    // less is better. A spread of 1 makes it 11 against 11, a tie. Sides that compare in different
    // directions are also called tied.
    const struct {
        CorvaneMatchup matchup;
        std::string text;
    } cases[] = {
        {against(11, 1.5_decimal, Comparison::greaterThan), "You are winning by 0.5."},
        {against(11, 1.5_decimal, Comparison::lessThan), "You are losing by 0.5."},
        {against(11, 0, Comparison::lessThanAgainstItself), "You are winning by 1."},
        {against(11, 1, Comparison::greaterThan), "You are tied."},
        {against(11, 0, Comparison::greaterThanAgainstItself), "You are tied."},
        {against(11, 0, Comparison::greaterThan, Comparison::lessThan), "You are tied."},
    };
    for (const auto& each : cases) EXPECT_EQ(each.matchup.standingText(), each.text) << &each - cases;

    // A team is measured against a player like anybody else.
    CorvaneMatchup mixed = against(11, 1.5_decimal, Comparison::greaterThan);
    const CorvaneMatchupProfessionalPlayerDetails theirs =
        *mixed.participantGroups[0].professionalPlayerDetails;
    // The team gets the metric and schedule of the player and the same 11, so 11.5 against 11
    // gives 0.5 once more.
    mixed.participantGroups[0].professionalTeamDetails = {
        .createdAt = theirs.createdAt,
        .metric = theirs.metric,
        .schedule = *theirs.player.schedule,
        .team = {.id = "t", .sport = Sport::hockey},
        .stats = {.value = 11},
    };
    EXPECT_EQ(mixed.standingText(), "You are winning by 0.5.");

    CorvaneMatchup decided = against(11, 0, Comparison::greaterThan);
    decided.participantGroups[1].outcome = WinState::win;
    EXPECT_EQ(decided.standingText(), "You are winning by 1.");
    // Once closed there is no standing left to tell, and neither is there one without statistics,
    // as the next check shows.
    decided.status = Status::closed;
    EXPECT_EQ(decided.standingText(), std::nullopt);
    EXPECT_EQ(matchup({group("A", {"ann"}), group("B", {"me"})}, Status::locked).standingText(),
              std::nullopt);
    // The value can still be shown after closing, with the metric's "pts" in capitals.
    EXPECT_EQ(decided.statText(MatchupSide::opponent), "11 PTS");
}

TEST_F(CorvaneMatchupTest, TellsWhenItStarts) {
    // The earlier of the two starts counts: 45 seconds, not 1000.
    EXPECT_EQ(starts(45, 1000), "Starts 45 sec");
    // Here the second side is earlier. Its 90 minutes are cut down to whole hours, not rounded up.
    EXPECT_EQ(starts(100000, 90 * 60), "Starts 1 hr");
    EXPECT_EQ(starts(3 * 86400, 9 * 86400), "Starts 3 days");
    // The start has passed but the game is not reported as running, so no number is given.
    EXPECT_EQ(starts(-1, 1000), "Starts soon");
    // For a running game the time left to accept is shown instead: 20.5 minutes are cut to 20.
    // Counted from the start 100 seconds ago it would be 18.
    configuration().liveContestMaxAcceptMinutes = 20.5;
    EXPECT_EQ(starts(-100, 1000, Schedule::Status::inProgress), "Starts 20 min");
    // With no time to accept, the text falls back to "soon".
    configuration().liveContestMaxAcceptMinutes = 0;
    EXPECT_EQ(starts(-100, 1000, Schedule::Status::inProgress), "Starts soon");
    // Without anybody's schedule there is nothing to tell, and the text is empty.
    EXPECT_EQ(matchup({group("A", {"ann"}), group("B", {"me"})}).startsText(), "");
}

TEST_F(CorvaneMatchupTest, StartsByTheBackendsClock) {
    mainQueue().useTestClock(Date::parse("2025-06-14T12:00:00Z")->since1970());
    // The backend says 11:00 while the device says 12:00. The start is at 11:30, past for the
    // device but still ahead for the backend.
    learnBackendsTime({.headers = {{"Date", "Sat, 14 Jun 2025 11:00:00 GMT"}}}, 0);
    EXPECT_EQ(starts(-30 * 60, 9 * 86400), "Starts 29 min") << "by the device's it has begun";
}

TEST_F(CorvaneMatchupTest, IsADayAwayAlsoWhenTheClocksGoBack) {
    region() = {"en_US", "America/New_York"};
    // On this night New York's day has 25 hours. 24.5 hours after 00:10 is 23:40 on the same date,
    // so counting dates would give no day at all; 24 hours have to count as one.
    mainQueue().useTestClock(Date::parse("2025-11-02T00:10:00-04:00")->since1970());
    EXPECT_EQ(starts(24.5 * 3600, 9 * 86400), "Starts 1 day");
}

TEST_F(CorvaneMatchupTest, KeepsItsPlaceAmongThoseOnTheSameGame) {
    world.network->abandonProgram();
    restartProcess();  // now time passes by itself
    startSDK();
    // One start for all, so neither order has a reason to move anything. A comparison that read
    // the moving clock anew each time could still tell equal starts apart.
    const Date start = Date::now() + 7200;
    std::vector<MatchupType> contests;
    std::vector<std::string> ids;
    // Long enough for an unstable sort to show itself; a short list might keep its order by luck.
    for (int i = 0; i < 200; ++i) {
        CorvaneMatchup one = matchup({backing(group("A", {"ann"}), 0, 0, Comparison::greaterThan, start),
                                      backing(group("B", {"bo"}), 0, 0, Comparison::greaterThan, start)});
        one.id = std::to_string(i);
        // Replaces the time set by the builder, which would differ from one matchup to the next
        // now that the clock runs.
        one.createdAt = start - 86400;
        ids.push_back(one.id);
        contests.push_back(one);
    }
    // Both orders have to leave equals where they were.
    for (const auto& sorted : {earliestStartFirst(contests), freshInvitationsFirst(contests)}) {
        std::vector<std::string> found;
        for (const auto& one : sorted) found.push_back(one.id());
        EXPECT_EQ(found, ids);
    }
}

TEST_F(CorvaneMatchupTest, ReadsWhatTheBackendSends) {
    const auto read = CorvaneMatchup::from(GraphSchema::read<GraphSchema::MatchupFragment>(JSON::parse(R"({
        "id":"m1","status":"ON_HOLD","subtype":"POOL_N_WINNER","type":"RECREATIONAL_GAME","leaderboard":[],"currentUserPlace":[],
        "pool_tournament_rewards":[],"participant_groups_aggregate":{},
        "recreational_game_extension":{"game_id":"darts","buy_in_amount":"0.30","game":{"game_id":"darts","name":"Darts","categories":[],
            "how_to_win_labels":{"id":"1","name":"Win","description":"","instructions":{"steps":[{"step":"1","text":"Throw"}]}}}},
        "participant_groups":[{"id":"A","outcome":"WIN","recreational_game_details":{"score":"180"},"participants":[
            {"user":{"id":"ann","username":"Ann","loyalty_points":500},"cash_wager":{"amount_to_reward":"0.10"}},
            {"user":{"id":"bo","loyalty_points":1.9},"tenant_reward":{"intent_id":"cup","metadata":"{\"size\":\"L\"}"}}]}]})")));
    // "ON_HOLD" is no status known here, and it reads as unknown instead of failing the whole
    // matchup.
    EXPECT_EQ(read.status, Status::unknown);
    EXPECT_EQ(read.subtype, CorvaneMatchup::MatchupSubtype::poolNWinner);
    EXPECT_EQ(read.rewardType, CorvaneMatchup::MatchupRewardType::unknown);
    // The JSON has no creation time, so the present is used. The comparison is exact because the
    // clock stands still.
    EXPECT_EQ(read.createdAt, Date::now());
    // A missing creator becomes an empty user.
    EXPECT_EQ(read.creator, CorvaneUser());
    EXPECT_EQ(read.recreationGameExtension->buyInAmount, 0.3_decimal);
    EXPECT_EQ(read.recreationGameExtension->game.winCriteria->instructions->at(0).text, "Throw");
    const CorvaneMatchupGroup& group = read.participantGroups.at(0);
    EXPECT_EQ(group.outcome, WinState::win);
    // The wager comes from amount_to_reward, given as text, and stays an exact decimal.
    EXPECT_EQ(group.participants[0].wager, 0.1_decimal);
    // The 500 points sent with this participant are not carried over.
    EXPECT_EQ(group.participants[0].user.loyaltyPoints, 0);
    // The metadata arrives as JSON inside a string and is parsed into a map of its own.
    EXPECT_EQ(group.participants[1].tenantReward->metadata->at("size"), "L");
    // The model's own coding is separate from the backend's format and must lose nothing.
    EXPECT_EQ(decoded<CorvaneMatchup>(encoded(read)), read);
}

TEST_F(CorvaneMatchupTest, CostsWhatItCostsAlsoWhenNobodyKnowsItsGameAnyMore) {
    const auto read = CorvaneMatchup::from(GraphSchema::read<GraphSchema::MatchupFragment>(JSON::parse(R"({
        "id":"m1","status":"OPEN","subtype":"FREE_FOR_ALL","type":"RECREATIONAL_GAME","leaderboard":[],"currentUserPlace":[],
        "pool_tournament_rewards":[],"participant_groups_aggregate":{},"participant_groups":[],
        "recreational_game_extension":{"game_id":"darts","buy_in_amount":"5","game":null}})")));
    // The game is null, but the extension has to survive because it holds the price. ASSERT ends
    // the test here rather than letting the next line dereference nothing.
    ASSERT_TRUE(read.recreationGameExtension);
    EXPECT_EQ(read.recreationGameExtension->buyInAmount, 5);
}

TEST_F(CorvaneMatchupTest, ReadsUsersOfEveryKind) {
    const auto user = CorvaneUser::from(GraphSchema::read<GraphSchema::FullUser>(JSON::parse(
        R"({"id":"ann","loyalty_points":-3.5,"testing_overrides":{"disableBiometrics":true},
        "private":{"balance":"10.50","corvane_bucks_balance":4,"account_status":"verified","kyc_failure_code":"ID_SCAN_FAIL"}})")));
    // The fraction is dropped towards zero: -3.5 becomes -3, not -4.
    EXPECT_EQ(user.loyaltyPoints, -3);
    // Both balances are added up, one sent as text and one as a number: 10.50 + 4.
    EXPECT_EQ(user.private_->balance, 14.5_decimal);
    // The lower-case "verified" does not count as verified.
    EXPECT_EQ(user.private_->accountStatus, VerificationStatus::unverified);
    EXPECT_EQ(user.private_->kycFailureCode, KycFailureCode::failure);
    EXPECT_EQ(decoded<CorvaneUser>(encoded(user)).private_, user.private_);
    // Ann has no username here, so her name is empty; the signed-in player gets the word passed in
    // even without one.
    EXPECT_EQ(user.displayName("You"), "");
    EXPECT_EQ(CorvaneUser{.id = "me"}.displayName("You"), "You");
}
