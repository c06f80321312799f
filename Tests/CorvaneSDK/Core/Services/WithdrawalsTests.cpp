/*
 * Drives withdrawals and credit conversions through MoneyService against a simulated backend, and
 * compares what the player is told with what the wallet holds afterwards. The fixture signs in a
 * player with 100. Each operation is confirmed, sent and reduced to a single string, so a test can
 * compare success and failure texts alike. Balances are read from the backend's own record of the
 * player, not from the client.
 */
#include "CorvaneSDK/Core/Services/Withdrawals.hpp"

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "StandIn/WillingOwner.hpp"
#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

namespace {

struct WithdrawalTest : PlayingTest {
    WithdrawalTest() {
        // Registered before anything is resolved, so that the services created later find this
        // AuthenticationContext.
        container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        enterPlayingGround();
        container().resolve<UserService>();
        signIn(ann);
        mainQueue().advance(5);
    }
    // What the player is told in the end.
    template <class Operation>
    std::string outcomeOf(Operation operation) {
        // Confirming and sending run to their end here, so an exception from either one leaves
        // this helper instead of becoming a string.
        const auto outcome = finished(container().resolve<MoneyService>()->confirm(operation).send());
        mainQueue().advance(5);
        return outcome.ending() == MoneyEnding::done ? "done" : outcome.problem();
    }

    static Withdrawal withdrawal(const Decimal& amount, const WithdrawalMethod& method) {
        const auto config = container().resolve<ConfigurationService>();
        // The conditions come from the current configuration and the kind of method, so each
        // withdrawal agrees to the terms in force when it is built.
        return {.amount = amount,
                .method = method,
                .conditions = WithdrawalConditions::of(*config, typeOf(method))};
    }

    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 100});
};

TEST_F(WithdrawalTest, EveryWayTakesWhatWasConfirmedOutOfTheWallet) {
    const ACHAccount savings{.accountNumber = SecretText("1234567"),
                             .routingNumber = "021000021",
                             .accountType = ACHAccount::ACHAccountType::savings};
    int left = 100;
    for (const WithdrawalMethod& method :
         std::initializer_list<WithdrawalMethod>{savings, Check{}, PayPalWithdrawal{}, VenmoWithdrawal{}}) {
        EXPECT_EQ(outcomeOf(withdrawal(10, method)), "done");
        // The expected balance falls with each pass: 90, 80, 70 and finally 60.
        EXPECT_EQ(ann.balance, Decimal(left -= 10));
    }
    EXPECT_EQ(world.backend.callsOf("CreateACHWithdrawal")[0]["account_type"], "SAVINGS");

    CreditWithdrawal offer{.id = standin::newId(), .title = "Arcade", .convertedAmount = 1000};
    offer.metaData = std::map<std::string, std::string>{{"campaign", "summer"}};
    EXPECT_EQ(outcomeOf(CreditConversion{.amount = 10, .offer = offer}), "done");
    // The conversion takes its 10 from the 60 that the four withdrawals left.
    EXPECT_EQ(ann.balance, Decimal(50));
    EXPECT_EQ(world.backend.callsOf("CreateC2CWithdrawal")[0]["conversionMetadata"],
              R"({"campaign":"summer"})");
    // One more than the 50 that remain, which throws and so yields no outcome text.
    EXPECT_THROW(outcomeOf(withdrawal(51, Check{})), UserStateError);
}

TEST_F(WithdrawalTest, AnAnswerThatSaysNoIsNoSuccess) {
    // The request succeeds but the answer is an empty object, so success has to be read from the
    // content of the answer.
    for (const char* operation : {"PayPalWithdraw", "VenmoWithdraw"})
        world.backend.on({operation}, [](const standin::Call&) { return JSON::object({}); });
    EXPECT_EQ(outcomeOf(withdrawal(10, PayPalWithdrawal{})),
              "PayPal didn't take the money. Nothing was withdrawn.");
    EXPECT_EQ(outcomeOf(withdrawal(10, VenmoWithdrawal{})),
              "Venmo didn't take the money. Nothing was withdrawn.");
}

}  // namespace

}  // namespace corvane
