#include "CorvaneSDK/Core/Services/FundsService.hpp"

#include "CorvaneSDK/Core/Services/Deposits.hpp"
#include "CorvaneSDK/Core/Services/EncryptCard.hpp"
#include "StandIn/CardGateway.hpp"
#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

namespace {

struct FundsServiceTest : PlayingTest {
    FundsService& funds() { return *container().resolve<FundsService>(); }
    std::string defaultMethod() {
        const auto& method = funds().defaultDepositMethod();
        return method ? method->title() : "none";
    }
    void open() {
        signIn(ann);
        funds().subscribeToPaymentMethods();
        advance(5);
    }
    static void advance(double seconds) { mainQueue().advance(seconds); }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .creditCards = {standin::storedCard("a", "1111")},
                                              .bankAccounts = {standin::linkedAccount("My bank", "6789")}});
};

}  // namespace

TEST_F(FundsServiceTest, TheDefaultIsTheFirstThatAnybodyHasChosen) {
    const struct {
        bool card, sheet, account, paypal;
        const char* chosen;
    } cases[] = {
        {true, true, true, true, "PayPal"},  // on this device
        {true, true, true, false, "Visa - 1111"}, {false, true, true, false, "Apple Pay"},
        {false, false, true, false, "My bank"},   {false, false, false, false, "none"},
    };
    // Each row marks some methods as chosen and expects the first in the order PayPal, card, Apple
    // Pay, bank account. For false, true, true, false the card drops out and Apple Pay wins over
    // the bank.
    for (const auto& [card, sheet, account, paypal, chosen] : cases) {
        ann.creditCards[0]["default_card"] = card;
        ann.bankAccounts[0]["default_account"] = account;
        settings().merchantID = sheet ? std::optional<std::string>("merchant") : std::nullopt;
        userDefaults().set("isPayPalDefault", paypal);
        open();
        EXPECT_EQ(defaultMethod(), chosen);
        finished(auth()->signOut());
    }
}

TEST_F(FundsServiceTest, TheDefaultFollowsTheBackendAndGoesWithItsMethod) {
    ann.creditCards.push_back(standin::storedCard("b", "2222"));
    ann.creditCards[1]["default_card"] = false;
    open();
    // The cards come before the bank accounts, so index 1 is the card ending in 2222.
    const DepositMethod second = funds().depositMethods()[1];
    world.backend.disturb("SetDefaultCreditCard", {.refusal = JSON::object({})});
    EXPECT_THROW(finished(funds().setDefault(second)), APIError);
    // The refusal was used up by the first attempt, so the same call now goes through.
    finished(funds().setDefault(second));
    advance(1);
    EXPECT_EQ(defaultMethod(), "Visa - 2222");
    EXPECT_TRUE(funds().defaultDepositMethod()->card->defaultCard) << "as the backend says now";

    const auto row = ann.creditCards[1];
    // Taken away behind the service's back, so the backend finds nothing to delete and the service
    // must keep its list and default.
    ann.creditCards.pop_back();
    EXPECT_THROW(finished(funds().remove(second)), APIError);
    EXPECT_EQ(defaultMethod(), "Visa - 2222") << "nothing was deleted";
    ann.creditCards.push_back(row);
    finished(funds().remove(second));
    EXPECT_EQ(defaultMethod(), "Visa - 1111");

    ann.creditCards.clear();  // on another device
    world.backend.publish();
    advance(1);
    EXPECT_EQ(defaultMethod(), "none");
    EXPECT_THROW(finished(funds().remove(DepositMethod::Kind::paypal)), APIError);
}

TEST_F(FundsServiceTest, NobodyPaysByWhatSomebodyElseHasChosenOnThisDevice) {
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    open();
    finished(funds().setDefault(DepositMethod::Kind::paypal));
    // The choice is kept per player: bob does not inherit PayPal, and ann finds it again after
    // him.
    for (const auto& [player, method] : {std::pair{&bob, "none"}, {&ann, "PayPal"}}) {
        finished(auth()->signOut());
        signIn(*player);
        funds().subscribeToPaymentMethods();
        advance(5);
        EXPECT_EQ(defaultMethod(), method) << player->username;
    }
}

TEST_F(FundsServiceTest, WhatIsGoneIsNotSaidToBeThereBecauseTheAnswerWasLost) {
    open();
    // The deletion is carried out but its answer is lost. remove() still ends without an error,
    // because the card is really gone.
    world.backend.disturb("DeleteCreditCard", {.cut = true});
    finished(funds().remove(funds().depositMethods()[0]));
    EXPECT_EQ(funds().depositMethods()[0].title(), "My bank");

    // This handler answers without deleting, so after the lost reply the account is still there
    // and the caller has to get the error.
    world.backend.on({"DeleteAerosyncBankAccount"}, [](const standin::Call&) { return JSON::object({}); });
    world.backend.disturb("DeleteAerosyncBankAccount", {.cut = true});
    EXPECT_THROW(finished(funds().remove(funds().depositMethods()[0])), APIError);

    // Nobody waits until there is a connection again.
    world.backend.disturb("DeleteAerosyncBankAccount", {.delay = 5});
    // Scheduled before the removal, so that the connection drops one second into the five-second
    // delay and leaves no way to ask what became of the account.
    mainQueue().after(1, [this] { world.network->goOffline(); });
    EXPECT_THROW(finished(funds().remove(funds().depositMethods()[0])), APIError);
}

// --- What the card gateway gets ---

TEST(EncryptCardTest, OnlyTheGatewayReadsWhatIsTyped) {
    const standin::CardGateway gateway;
    const EncryptCard encryption(gateway.keyText());
    const CreditCard card{
        .cardNumber = SecretText("4111111111111111"), .expirationDate = "12/2027", .cvv = SecretText("123")};
    EXPECT_EQ(gateway.open(encryption.encrypt(card, true)),
              "ccnumber=4111111111111111&ccexp=12/2027&cvv=123");
    // Passing false leaves the cvv field out altogether instead of sending it empty.
    EXPECT_EQ(gateway.open(encryption.encrypt(card, false)), "ccnumber=4111111111111111&ccexp=12/2027");
    // The same card encrypted twice must differ, so equal cards cannot be recognised by equal
    // output.
    EXPECT_NE(encryption.encrypt(card, true), encryption.encrypt(card, true));
}

TEST(EncryptCardTest, KeysThatAreNoneAreRefused) {
    // The constructor itself refuses, so a malformed key is found before there is a card to
    // encrypt.
    for (const char* key : {"", "***", "******", "key", "***id|!!***", "***id***", "***id|AAAA***"})
        EXPECT_THROW(EncryptCard{key}, EncryptCard::Error) << key;
}

// --- What the pay sheet tells ---

TEST_F(FundsServiceTest, EveryFractionOfACentAddsOne) {
    const auto config = container().resolve<ConfigurationService>();
    config->supportedCardIssuers = {CardIssuer::visa, CardIssuer::amex, CardIssuer::unknown};
    const auto lines = [&](const DepositPrice& price) {
        std::string text;
        for (const auto& [label, amount] : paySheetRequest(*config, price, "merchant").summaryItems)
            text += label + " " + amount.toString() + "; ";
        return text;
    };
    // 10.004 goes up to 10.01, where rounding to the nearest cent would give 10.
    EXPECT_EQ(lines({.amount = 10.004_decimal}), "Deposit To Wallet To Play Matchups 10.01; Corvane 10.01; ");
    // 10 times 0.029 is 0.29, and with the fixed 1 the total in the last line comes to 11.29.
    EXPECT_EQ(
        lines({.amount = 10, .feeRate = 0.029_decimal, .feeFixed = 1}),
        "Deposit To Wallet To Play Matchups 10; 2.9% Service Fee 0.29; Fixed Service Fee 1; Corvane 11.29; ");
    // The unknown issuer set above has no network to name, so it drops out and two remain.
    EXPECT_EQ(paySheetRequest(*config, {.amount = 1}, "m").supportedNetworks,
              (std::vector<std::string>{"Visa", "American Express"}));
}

}  // namespace corvane
