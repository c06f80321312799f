#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/PublicClient/ConfigurationServiceProxy.hpp"
#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace corvane {

namespace {

struct ConfigurationServiceTest : PlayingTest {
    ConfigurationServiceTest() {
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
    }
    // The listener captures this and writes to log, so it has to go before the fixture's members
    // are destroyed.
    ~ConfigurationServiceTest() override { setLogListener({}); }

    void set(const std::string& name, const std::string& value) {
        world.backend.configure(name, value);
        mainQueue().advance(1);
    }
    std::shared_ptr<ConfigurationService> config() {
        auto service = container().resolve<ConfigurationService>();
        mainQueue().advance(1);
        return service;
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    std::string log;
};

TEST_F(ConfigurationServiceTest, SignedOutOnlyTheFirstGroupComesIn) {
    world.network->goOffline();
    EXPECT_EQ(config()->maxContestAmount(), 500);
    EXPECT_EQ(config()->applePayPrompt(), "Corvane");
    world.network->goOnline();

    set("MIN_AGE_DEFAULT", "21");
    set("SUPPORTED_STATES", "NY, NJ");
    set("MINIMUM_IOS_VERSION", "2");
    set("DEFAULT_MAX_CONTEST_AMOUNT", "250");
    mainQueue().advance(60);
    EXPECT_EQ(config()->minAgeDefault(), 21);
    // The list is split at commas without trimming, so the second state keeps its leading space.
    EXPECT_THAT(config()->supportedStates(), ElementsAre("NY", " NJ"));
    EXPECT_EQ(config()->minimumIOSVersion(), (SemanticVersion{2, 0, 0}));
    // Still the default although the backend says 250, because this key belongs to the group that
    // is read after sign-in.
    EXPECT_EQ(config()->maxContestAmount(), 500);

    signIn(ann);
    EXPECT_EQ(config()->maxContestAmount(), 250);
    finished(auth()->signOut());
    set("MIN_AGE_DEFAULT", "19");
    set("DEFAULT_MAX_CONTEST_AMOUNT", "100");
    EXPECT_EQ(config()->minAgeDefault(), 19);
    EXPECT_EQ(config()->maxContestAmount(), 250) << "the stream of the sign-in has ended";
}

TEST_F(ConfigurationServiceTest, ReadsEachTypeAndKeepsTheLastGoodValue) {
    signIn(ann);
    auto config = this->config();
    set("DEFAULT_MIN_CONTEST_AMOUNT", "2.5");
    set("PPO_ENABLED", "false");
    set("DEPOSIT_BONUS_MULTIPLIER", "0.5");
    set("SUPPORTED_CARD_ISSUERS", "Visa , Amex,visa,Seashells");
    set("SUGGESTED_CONTEST_AMOUNTS", "1,two, 3.5,.5");
    set("REQUIRE_CVC", "true");
    EXPECT_EQ(config->minContestAmount(), 2.5_decimal);
    EXPECT_FALSE(config->addCreditCardEnabled());
    EXPECT_EQ(config->depositBonusMultiplier(), 0.5_decimal);
    // Names are trimmed and matched without regard to case; the second visa is a duplicate and
    // Seashells is unknown, so four entries give two.
    EXPECT_THAT(config->supportedCardIssuers(), ElementsAre(CardIssuer::visa, CardIssuer::amex));
    EXPECT_THAT(config->suggestedContestAmounts(), ElementsAre(1, 3.5_decimal, 0.5_decimal));
    EXPECT_FALSE(config->requireCVC());

    for (const char* wrong : {"\"3\"", "three", "", "true"}) {
        // Cleared so that the message must come from this round's value and not from an earlier
        // one.
        log.clear();
        set("DEFAULT_MIN_CONTEST_AMOUNT", wrong);
        EXPECT_EQ(config->minContestAmount(), 2.5_decimal) << wrong;
        EXPECT_THAT(log, HasSubstr("Cannot convert config value: DEFAULT_MIN_CONTEST_AMOUNT to NSDecimal"));
    }
    set("LIMITS_FEED_ITEMS", "true");
    set("MINIMUM_IOS_VERSION", "soon");
    EXPECT_EQ(config->limitsFeedItems(), 150);
    EXPECT_EQ(config->minimumIOSVersion(), SemanticVersion());
}

TEST_F(ConfigurationServiceTest, TellsAHostThatIsTooOld) {
    using enum CorvaneUpgradeRequiredStatus;
    struct Case {
        const char *version, *minimum, *recommended;
        CorvaneUpgradeRequiredStatus status;
    };
    // 2.3 counts as 2.3.0, a beta comes before its release, beta.10 is above beta.9 because these
    // parts compare as numbers, build metadata such as +77 is ignored, and a host without a
    // version is not judged.
    for (const Case& c : {
             Case{"2.3", "2.3.0", "2.3.0", none},
             Case{"2.3.0-beta.2", "2.3.0", "1", forceUpdate},
             Case{"2.3.0-beta.10", "1", "2.3.0-beta.9", none},
             Case{"1.4.0", "1.0.0", "1.5.0", warning},
             Case{"1.4.0+77", "1.4.0", "1", none},
             Case{"", "9", "9", none},
         }) {
        // A fresh start for each case, since a warning given in one must not silence the next.
        restart();
        describeHost({{"CFBundleShortVersionString", c.version}});
        set("MINIMUM_IOS_VERSION", c.minimum);
        set("MINIMUM_IOS_VERSION_WARNING", c.recommended);
        config();
        auto upgrade = container().resolve<ConfigurationServiceProxy>();
        EXPECT_EQ(upgrade->upgradeStatus(), c.status) << c.version;
        if (c.status != warning) continue;
        set("MINIMUM_IOS_VERSION", "1.1.0");
        // 1.4.0 meets the new minimum and is still below the recommended 1.5.0; only the earlier
        // warning makes the answer none.
        EXPECT_EQ(upgrade->upgradeStatus(), none) << "it warns once";
    }
}

}  // namespace

}  // namespace corvane
