#include "StandIn/World.hpp"

#include <gmock/gmock.h>

#include "GeneratedAPI/BraintreePayPalDepositMutation.hpp"
#include "GeneratedAPI/CreateC2CWithdrawalMutation.hpp"
#include "GeneratedAPI/CreateCardDepositMutation.hpp"
#include "GeneratedAPI/EnterRecreationalMatchupOutcomeMutation.hpp"
#include "GeneratedAPI/GetRecommendedPoolTournamentsQuery.hpp"
#include "GeneratedAPI/LocationsQuery.hpp"
#include "GeneratedAPI/MatchupJoinPoolTournamentMutation.hpp"
#include "GeneratedAPI/PreloadGetTransactionsQuery.hpp"
#include "GeneratedAPI/PreloadGetUserQuery.hpp"
#include "GeneratedAPI/UpdateRecreationalMatchupMutation.hpp"
#include "GeneratedAPI/UpdateUserAndVerifyUserIdComplyMutation.hpp"
#include "GeneratedAPI/UpdateUserScoreMutation.hpp"
#include "GeneratedAPI/UpdateUsernameMutation.hpp"
#include "Platform/Network/Network.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace standin;
using namespace GraphSchema;

namespace {

struct WorldTest : FreshProgram {
    // The data of the answer; throws the message of an error.
    template <class Operation>
    typename Operation::Data ask(const Operation& operation, const std::string& token = "") {
        HTTPRequest request{.url = address + "/v1/graphql",
                            .method = "POST",
                            .headers = {},
                            .body = GraphSchema::request(operation).toString()};
        if (!token.empty()) request.headers["Authorization"] = "Bearer " + token;
        JSON answer = JSON::parse(finished(network().send(request)).body);
        // Errors are looked at before the data, since a refused operation need not have any. Only
        // the message of the first one is passed on.
        if (!answer["errors"].isNull())
            throw std::runtime_error(answer["errors"][0]["message"].string().value());
        return GraphSchema::read<typename Operation::Data>(answer["data"]);
    }
    // An empty text means that the operation was accepted. It has then really been carried out, so
    // a join that is checked this way also costs the buy-in.
    template <class Operation>
    std::string refusalOf(const Operation& operation, const std::string& token = "") {
        try {
            ask(operation, token);
        } catch (const std::runtime_error& refusal) {
            return refusal.what();
        }
        return "";
    }
    // Returns the answer as it is and doesn't throw on a refusal, so the caller looks for either a
    // token or an error in it.
    JSON login(const std::string& path, const JSON& asked) {
        return JSON::parse(
            finished(network().send({.url = address + path, .method = "POST", .body = asked.toString()}))
                .body);
    }

    // Sends a score of ann in the derby. With finished the attempt is over, and another one needs
    // a new buy-in.
    UpdateUserScoreMutation score(int64_t score, bool finished = false) {
        return {.params = {.attemptFinished = finished,
                           .geoPacket = packet,
                           .matchupId = derby.id,
                           .score = score},
                .currentUserId = ann.id};
    }
    // Writes the leaderboard as one line with a space after each row, such as "1:bob=3 -:ann=- ".
    // A dash stands for a missing place or score.
    std::string standings(const std::string& token) {
        GetRecommendedPoolTournamentsQuery query{.params = {.limit = 10}, .currentUserId = ann.id};
        auto tournaments = ask(query, token).getRecommendedPoolTournaments();
        std::string text;
        for (auto& tournament : tournaments.value())
            for (auto& row : tournament->matchup()->leaderboard())
                text += (row.place() ? row.place()->toString() : "-") + ":" +
                        row.participantGroup()->participants().at(0).user().username().value() + "=" +
                        row.userScore().value_or("-") + " ";
        return text;
    }

    // Has to come before the members below, which are made from it. Several are references into
    // its lists, and some tests add players while they hold them, so those lists must not move
    // their elements.
    World world;
    const std::string address = std::string("https://") + World::host;
    const std::string packet = world.backend.goodGeoPacket;
    Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15555550100", .balance = 20});
    Player& bob = world.backend.add({.username = "bob"});
    // A buy-in pays for one attempt, and two are allowed. The score of bob gives ann something to
    // beat.
    Tournament& derby = world.backend.add(Tournament{
        .title = "Derby", .buyIn = 5, .maxAttempts = 2, .entries = {{.playerId = bob.id, .score = 3}}});
    // Belongs to ann and lasts less than the time that ItRefusesWhatTheBackendWouldRefuse lets
    // pass.
    std::string token = world.backend.issueToken(ann);
};

TEST_F(WorldTest, FromSignInToAPlaceOnTheLeaderboard) {
    JSON credentials = login(
        "/oauth/token", JSON::object({{"grant_type", "http://auth0.com/oauth/grant-type/passwordless/otp"},
                                      {"username", ann.phoneNumber},
                                      {"otp", world.identity.phoneCode}}));
    // Hides the token of the fixture, so the rest of this test relies on the sign-in alone.
    std::string token = credentials["id_token"].string().value();
    MatchupJoinPoolTournamentMutation join{.params = {.geoPacket = packet, .matchupId = derby.id}};
    EXPECT_EQ(ask(join, token).matchupJoinPoolTournament()->id(), derby.id);
    EXPECT_EQ(ann.balance, Decimal(15));
    // Whoever has joined without a score yet is listed, but has no place.
    EXPECT_EQ(standings(token), "1:bob=3 -:ann=- ");
    ask(score(3), token);
    // Both have 3 points and share the first place. Which of them is listed first is left open, so
    // only the places are checked.
    EXPECT_EQ(standings(token).substr(0, 2), "1:");
    EXPECT_THAT(standings(token), testing::HasSubstr("1:ann=3"));
    ask(score(5, true), token);
    EXPECT_EQ(standings(token), "1:ann=5 2:bob=3 ");
    // The one transaction is the buy-in. Scores don't appear in the history.
    EXPECT_EQ(ask(PreloadGetTransactionsQuery{}, token).transactions().size(), 1u);
}

TEST_F(WorldTest, WhoHasProvenWhoTheyAreIsKnownByTheirFirstName) {
    // The players ann and bob exist already, so Carla is the third and her name is free. The next
    // newcomer is the fourth, and as "ann" is taken, the name becomes "player4".
    const std::pair<const char*, const char*> cases[] = {{"Carla", "carla"}, {"Ann", "player4"}};
    for (const auto& [firstName, username] : cases) {
        // The number of players makes the last digit, so it ends in 2 the first time and in 3 the
        // second, and nobody has it yet.
        const std::string number = "202555010" + std::to_string(world.backend.players.size());
        login("/oauth/token",
              JSON::object({{"grant_type", "http://auth0.com/oauth/grant-type/password-realm"},
                            {"username", number + "@example.org"},
                            {"password", world.identity.phoneCode}}));
        // Signing in with an unknown number creates the player, who is added at the end of the
        // list.
        const Player& newcomer = world.backend.players.back();
        EXPECT_EQ(newcomer.phoneNumber, "+1" + number);
        const UpdateUserAndVerifyUserIdComplyMutation proof{
            .updateUsersPrivateInput = {.firstName = firstName},
            .dobDay = 1,
            .dobMonth = 1,
            .dobYear = 1990,
            .where = {.id = Comparison_Where_Eq_UUID{newcomer.id}}};
        // The newcomer proves their identity with a token of their own, as the data they change is
        // theirs.
        ask(proof, world.backend.issueToken(newcomer));
        EXPECT_EQ(newcomer.username, username) << "no two have the same";
    }
}

TEST_F(WorldTest, ItPlaysForNobodyWhoSignsIn) {
    // Has an email address to sign in with, unlike bob, and enough money for the buy-in, so a lack
    // of funds can't be what keeps the guest out.
    Player& guest = world.backend.add({.username = "guest", .email = "guest@example.org", .balance = 20});
    world.backend.letRivalsPlay();
    mainQueue().advance(600);
    EXPECT_FALSE(derby.entryOf(guest.id));
    EXPECT_EQ(guest.balance, Decimal(20));
}

TEST_F(WorldTest, ItRefusesWhatTheBackendWouldRefuse) {
    // From here on each step breaks one condition and mends it again before the next, so that a
    // refusal has a single cause. The steps build on each other and can't be put in another order.
    MatchupJoinPoolTournamentMutation join{.params = {.geoPacket = packet, .matchupId = derby.id}};
    EXPECT_EQ(refusalOf(join), "Only signed-in players may do this");
    EXPECT_EQ(refusalOf(join, "forged"), "Could not verify JWT: JWSInvalidSignature");
    EXPECT_EQ(refusalOf(score(1), token), "Join the tournament first");
    EXPECT_EQ(refusalOf(UpdateUsernameMutation{.id = bob.id, .username = "x"}, token),
              "This belongs to somebody else");

    auto elsewhere = join;
    elsewhere.params.geoPacket = "Paris";
    EXPECT_EQ(refusalOf(elsewhere, token), "You can't play where you are");
    ann.balance = 4;
    EXPECT_EQ(refusalOf(join, token), "Insufficient funds.");
    ann.balance = 20;
    // The exclusion ends by itself after 60 seconds, so moving the clock on by 61 is enough to
    // lift it.
    ann.excludedUntil = Date::now() + 60;
    EXPECT_EQ(refusalOf(join, token), "You have excluded yourself from playing");
    mainQueue().advance(61);
    ann.accountStatus = "BLOCKED";
    EXPECT_EQ(refusalOf(join, token), "This account can't play");
    ann.accountStatus = "VERIFIED";
    // With everything mended the same join is accepted, and the buy-in of 5 leaves 15.
    EXPECT_EQ(refusalOf(join, token), "");
    EXPECT_EQ(ann.balance, Decimal(15));

    ask(score(7), token);
    // Within an attempt a score may not fall. The same 7 sent again with the end of the attempt is
    // accepted below.
    EXPECT_EQ(refusalOf(score(6), token), "A better score is known already");
    // A new buy-in is possible only after the attempt has been finished.
    EXPECT_EQ(refusalOf(join, token), "You have joined this tournament already");
    ask(score(7, true), token);
    EXPECT_EQ(refusalOf(score(1), token), "Buy in again to play another round");
    ask(join, token);
    EXPECT_EQ(ann.balance, Decimal(10));
    // The second attempt begins afresh, so a score of 1 is accepted although 7 was reached before.
    ask(score(1, true), token);
    EXPECT_EQ(refusalOf(score(9), token), "You have no attempts left");
    mainQueue().advance(3600);
    // The very request that was refused for lack of attempts is now refused for its token, so the
    // token is looked at first.
    EXPECT_EQ(refusalOf(score(9), token), "Could not verify JWT: JWTExpired");
}

TEST_F(WorldTest, TheWholePotIsPaidOut) {
    // Four players have paid 2.50 each, so each pot is 10. Scores and prizes are listed by player,
    // and shares are percentages by place. In the first case the 9 gets 50 percent, the 5 gets 30
    // and the 3 gets 20, hence 2, 5, 3.
    const struct {
        std::vector<std::optional<int64_t>> scores;
        std::vector<int64_t> shares;
        std::vector<Decimal> prizes;
    } cases[] = {
        {{3, 9, 5, {}}, {50, 30, 20}, {2, 5, 3, 0}},
        {{9, 9, 5, {}}, {50, 30, 20}, {4, 4, 2, 0}},
        {{7, 7, 7, {}}, {100}, {3.34_decimal, 3.33_decimal, 3.33_decimal, 0}},
        {{{}, 4, {}, {}}, {60, 40}, {0, 10, 0, 0}},
        {{{}, {}, {}, {}}, {60, 40}, {2.5_decimal, 2.5_decimal, 2.5_decimal, 2.5_decimal}},
    };
    // Those who tie share the money of their places: two nines get (5 + 3) / 2 = 4 each. A cent
    // that can't be divided goes to the first, hence 3.34. A share without a winner goes to those
    // who have a score, so the only one gets 10, and if nobody has one, each gets their 2.50 back.
    for (const auto& [scores, shares, prizes] : cases) {
        standin::Tournament cup{.title = "Cup", .shares = shares};
        // The players are called "0", "1" and so on after their position, so the prizes can be
        // looked up by index below.
        for (auto& score : scores)
            cup.entries.push_back(
                {.playerId = std::to_string(cup.entries.size()), .score = score, .paid = 2.5_decimal});
        const auto won = cup.prizes();
        for (std::size_t i = 0; i < prizes.size(); ++i)
            EXPECT_EQ(won.at(std::to_string(i)), prizes[i]) << i << ", " << shares.size() << " places";
    }
}

TEST_F(WorldTest, MoneyGoesNowhereThatItShouldnt) {
    auto deposit = [&](Decimal amount) {
        return refusalOf(CreateCardDepositMutation{.amount = amount, .geoPacket = packet, .token = "card"},
                         token);
    };
    // A negative deposit would take money from the account, so the amount is checked before
    // anything is booked.
    EXPECT_EQ(deposit(-5), "The amount has to be from $1 to $500");
    ann.accountStatus = "UNVERIFIED";
    EXPECT_EQ(deposit(5), "Verify your identity to play for money");
    ann.accountStatus = "VERIFIED";
    ann.excludedUntil = Date::now() + 60;
    EXPECT_EQ(deposit(5), "You have excluded yourself from playing");
    const CreateC2CWithdrawalMutation conversion{.geoPacket = packet,
                                                 .amount = 10,
                                                 .convertedAmount = 100,
                                                 .convertedAmountDisplay = "100 points",
                                                 .intentId = newId(),
                                                 .conversionTitle = "Points"};
    // Throws if it is refused, which fails the test.
    ask(conversion, token);
    // None of the deposits went through, so 20 less the amount of 10 remains. The 100 points are
    // what the player gets for it and don't touch the balance.
    EXPECT_EQ(ann.balance, 10) << "who has excluded themselves gets their money out";
}

TEST_F(WorldTest, TheHistoryTellsWhatHasBecomeOfAnAttempt) {
    world.backend.configure("DEPOSIT_BONUS_MULTIPLIER", "0.5");
    // Half of the deposit of 20 would be 10, but only 2 of the bonus are left, so 2 is what the
    // history shows.
    ann.depositBonus = 2;
    ann.creditCards = {storedCard("card")};
    // Returns the rows that are newer than the newest one of the call before. That time is kept
    // within the lambda, which is why it is mutable; the first call has none and returns
    // everything.
    auto news = [&, newest = std::optional<Date>()]() mutable {
        std::string news;
        const auto history = ask(PreloadGetTransactionsQuery{}, token).transactions();
        for (const auto& row : history)
            if (!newest || row.createdAt() > *newest)
                news += row.type().rawValue() + " " + row.method()->rawValue() + " " +
                        row.amount().toString() + " " + row.status().rawValue() + "\n";
        // Relies on the history beginning with the newest row.
        newest = history.at(0).createdAt();
        return news;
    };
    ask(CreateCardDepositMutation{.amount = 20, .geoPacket = packet, .token = "card"}, token);
    // The bonus comes first because it was booked after the deposit it belongs to.
    EXPECT_EQ(news(), "DEPOSIT DEPOSIT_BONUS 2 COMPLETED\nDEPOSIT CARD 20 COMPLETED\n");
    ask(CreateC2CWithdrawalMutation{.geoPacket = packet,
                                    .amount = 10,
                                    .convertedAmount = 100,
                                    .convertedAmountDisplay = "100 points",
                                    .intentId = newId(),
                                    .conversionTitle = "Points"},
        token);
    // The clock stands still between the two operations, yet the rows need different times, or
    // this one would not count as newer and the news would be empty.
    EXPECT_EQ(news(), "WITHDRAWAL C2C_WITHDRAWAL 10 COMPLETED\n") << "although no time has passed";
}

TEST_F(WorldTest, WhatAPaymentCompanyHasAgreedToPaysOnceAndOnlyThat) {
    // Pays with the same consent each time and returns the refusal, or an empty text.
    const auto deposit = [&](double amount) {
        return refusalOf(BraintreePayPalDepositMutation{{.amount = amount,
                                                         .deviceData = "",
                                                         .geoPacket = packet,
                                                         .nonce = "consent",
                                                         .providerUserId = ""}},
                         token);
    };
    const std::string unknown = "Payment method nonce not found or already used.";
    EXPECT_EQ(deposit(5), unknown);
    // Enters what the payment company has agreed to, as an amount for the consent.
    world.backend.nonces["consent"] = 5;
    EXPECT_EQ(deposit(50), "The payment was authorized for another amount.");
    // Entered anew, so the next step doesn't depend on whether the refused attempt has used it up.
    world.backend.nonces["consent"] = 5;
    EXPECT_EQ(deposit(5), "");
    // The consent has been spent by the payment before, so it is unknown again.
    EXPECT_EQ(deposit(5), unknown);
    // Four attempts were made and one went through: 20 + 5.
    EXPECT_EQ(ann.balance, 25);

    bob.creditCards = {storedCard("card of bob")};
    // The card exists, but the token is that of ann, so knowing the name of a card isn't enough to
    // pay with it.
    const CreateCardDepositMutation theft{.amount = 5, .geoPacket = packet, .token = "card of bob"};
    EXPECT_EQ(refusalOf(theft, token), "This card isn't yours.");
}

TEST_F(WorldTest, OnlyThoseWhoHavePaidShareAPot) {
    // Put straight into the backend, so no stake is taken from the balance of ann, which stays at
    // 20 until the pot is paid.
    Matchup& darts = world.backend.matchups.emplace_back(
        Matchup{.creatorId = ann.id,
                .stake = 5,
                .status = "CONFIRMED",
                .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
    const auto side = [&](int number, const std::string& player) {
        return UpdateParticipantGroupsInput{
            .groupId = darts.groups[number].id,
            .participants = std::vector{UpdateParticipantUsersInput{.userId = player}}};
    };
    // Puts one player on each side. The groups and the players must stay the same; only who stands
    // where may change.
    const auto move = [&](const std::string& first, const std::string& second) {
        const std::vector groups{side(0, first), side(1, second)};
        return refusalOf(
            UpdateRecreationalMatchupMutation{{.matchupId = darts.id, .participantGroups = groups}}, token);
    };
    EXPECT_EQ(move(ann.id, "nobody"), "Players can only change sides or leave");
    // With ann on both sides, bob would be out although he has a share in the pot, and ann would
    // win either way.
    EXPECT_EQ(move(ann.id, ann.id), "Players can only change sides or leave");
    EXPECT_EQ(move(bob.id, ann.id), "");
    // Set directly, so that the test needn't wait for the matchup to be played.
    darts.status = "PENDING_OUTCOMES";
    EnterRecreationalMatchupOutcomeMutation outcome{
        .params = {.matchupId = darts.id, .winnerGroupId = "none"}};
    EXPECT_EQ(refusalOf(outcome, token), "There is no such group");
    // After the change of sides ann is in the second group, so this lets her win.
    outcome.params.winnerGroupId = darts.groups[1].id;
    ask(outcome, token);
    // The pot holds two stakes of 5, so 20 becomes 30.
    EXPECT_EQ(ann.balance, 30);
}

TEST_F(WorldTest, OnlyTheExactTextOfAKnownOperationCounts) {
    JSON body = GraphSchema::request(LocationsQuery{});
    std::string text = body.toString();
    // Puts a space before the first letter. The meaning of the query stays the same, but its text
    // no longer matches, and that is what has to be noticed.
    text.replace(text.find("locations"), 1, " l");
    finished(network().send({.url = address + "/v1/graphql", .method = "POST", .body = text}));
    EXPECT_THAT(world.backend.misunderstandings, testing::ElementsAre("Locations has another text"));
    // The unchanged text is still answered, here with an empty list.
    EXPECT_TRUE(ask(LocationsQuery{}).locations().empty());

    // Declared before the socket, because the callback writes to it.
    std::string end;
    auto socket = network().open({.url = std::string("wss://") + World::host, .protocol = "graphql-ws"},
                                 {.ended = [&](auto& reason) { end = reason; }});
    socket->send("{");
    mainQueue().advance(1);
    EXPECT_EQ(end, "Not JSON");
    // One entry is the changed query above, the other the broken message, so the socket reports to
    // the same list.
    EXPECT_EQ(world.backend.misunderstandings.size(), 2u);
}

TEST_F(WorldTest, WhoHasNoPasswordYetSignsInWithTheCode) {
    // No password was ever set for this address, so the code of the identity service is accepted
    // in its place, while anything else is refused.
    auto signIn = [&](const std::string& password) {
        return login("/oauth/token",
                     JSON::object({{"grant_type", "http://auth0.com/oauth/grant-type/password-realm"},
                                   {"username", "2125550123@players.example.org"},
                                   {"password", password}}));
    };
    EXPECT_EQ(signIn("a guess")["error"].text(), "invalid_grant");
    EXPECT_FALSE(signIn(world.identity.phoneCode)["id_token"].text().empty());
}

TEST_F(WorldTest, TokensAreRenewedUntilTheyAreRevoked) {
    // The password is kept under the address, and the next line gives ann that address, so the
    // sign-in leads to her and not to a new player.
    world.identity.passwords["ann@example.org"] = "secret";
    ann.email = "ann@example.org";
    JSON asked = JSON::object({{"grant_type", "http://auth0.com/oauth/grant-type/password-realm"},
                               {"username", ann.email},
                               {"password", "secret"}});
    std::string refreshToken = login("/oauth/token", asked)["refresh_token"].string().value();
    // The same request is sent twice, before and after the token is revoked, so the second refusal
    // can only come from that.
    JSON renewal = JSON::object({{"grant_type", "refresh_token"}, {"refresh_token", refreshToken}});
    std::string renewed = login("/oauth/token", renewal)["id_token"].string().value();
    // The renewed token still stands for ann.
    EXPECT_EQ(ask(PreloadGetUserQuery{.id = ann.id}, renewed).usersByPk()->username(), "ann");
    login("/oauth/revoke", JSON::object({{"token", refreshToken}}));
    EXPECT_EQ(login("/oauth/token", renewal)["error"].text(), "invalid_grant");
}

}  // namespace
