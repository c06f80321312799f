/*
 * Checks how links become flows and deeplinks, and how deeplinks become links again. An incoming
 * link leads to a flow only when it matches the web host in the settings, so the fixture sets that
 * host first. Outgoing links are built for the same host and then handed to a provider that the
 * host program registers.
 */
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

namespace {

struct DeeplinkServiceTest : FreshProgram {
    DeeplinkServiceTest() { settings().webHost = "play.example.org"; }

    std::string flow(const std::string& link) {
        // The space is added even when the matchup id is empty, so "Add Funds " is a flow without
        // an id, while an empty string means no flow.
        auto flow = deeplinks.navigation(URL::parse(link).value());
        return flow ? flow->displayName() + " " + flow->matchupId : "";
    }

    DeeplinkService deeplinks;
};

TEST_F(DeeplinkServiceTest, LinksLeadToFlows) {
    const std::string site = "https://play.example.org";
    // contestId wins over gamesMatchupId, a trailing slash changes nothing, and a leading app is
    // skipped while app/en is not. The contest details paths match in lower case too, whereas
    // /Referral with a capital does not.
    const std::pair<std::string, std::string> cases[] = {
        {"/referral?contestId=7&gamesMatchupId=8", "Matchup Details 7"},
        {"/referral/?gamesMatchupId=8", "GYP Matchup Details 8"},
        {"/referral", ""},
        {"/Referral?contestId=7", ""},
        {"/promotion?code=X", ""},
        {"/contestdetailssports?contestId=7", "SYW Matchup Details 7"},
        {"/ContestDetailsSports/AddFunds", ""},
        {"/ContestDetailsGames?gamesMatchupId=8", "GYP Matchup Details 8"},
        {"/app/AddFunds", "Add Funds "},
        {"/app/en/AddFunds", ""},
        {"/AddFunds/MyContests", "Add Funds "},
        {"/WithdrawFunds", "Withdraw Funds "},
        {"/CreateContestGames", "Create Games Matchup "},
        {"/Rewards", "Profile "},
        {"/Profile", ""},
        {"/", ""},
    };
    for (const auto& [path, expected] : cases) EXPECT_EQ(flow(site + path), expected) << path;

    EXPECT_EQ(flow("HTTPS://Play.Example.ORG/AddFunds"), "Add Funds ");
    for (const char* foreign :
         {"http://play.example.org/AddFunds", "https://play.example.org.evil.example/AddFunds",
          "https://play.example.org@evil.example/AddFunds", "https://other.example/AddFunds"})
        EXPECT_EQ(flow(foreign), "") << foreign;
    settings().webHost = "";
    EXPECT_EQ(flow("https://evil.example/AddFunds"), "") << "without a site there are no links";
}

TEST_F(DeeplinkServiceTest, WhatIsSharedReadsBackTheSame) {
    // The name contains characters with a meaning of their own in a query, so it survives only if
    // writing escapes them and reading undoes it.
    const ReferralDeeplink referral{
        .code = "ann", .referredByDisplayName = "Ann & Bob = 100%+", .contestId = "7", .isInfluencer = true};
    EXPECT_EQ(deeplink(webLink(referral, "play.example.org")), DeeplinkType(referral));
    const Promotion spring{
        .id = "X", .updatedAt = Date::now(), .code = "X", .name = "X", .description = "a b c d"};
    EXPECT_EQ(deeplink(URL::parse("https://x.example/promotion?code=X&description=a+b%2Bc%20d").value()),
              DeeplinkType(PromotionDeeplink{spring}));
    EXPECT_EQ(deeplink(URL::parse("https://x.example/promotion?code").value()), std::nullopt);
}

TEST_F(DeeplinkServiceTest, TheHostMakesTheLinkThatIsShared) {
    auto shared = [&]() -> std::string {
        try {
            return finished(deeplinks.makeDeeplink(ReferralDeeplink{.contestId = "7"}));
        } catch (const DeeplinkProviderError& error) {
            return error.what();
        }
    };
    EXPECT_EQ(shared(), "CorvaneClient registerDeeplinkProvider must be set to use this feature.");
    deeplinks.deeplinkProvider = [](std::string link) -> Async<std::string> { co_return "short:" + link; };
    EXPECT_EQ(shared(), "short:https://play.example.org/referral?contestId=7&isInfluencer=false");
    deeplinks.deeplinkProvider = [](std::string) -> Async<std::string> {
        // shared() catches nothing but DeeplinkProviderError, so the service has to turn what a
        // provider throws into that type and keep the message.
        throw std::runtime_error("no links today");
        // Not reached, but it makes the lambda a coroutine, so that the throw belongs to the Async
        // and not to a plain function call.
        co_return "";
    };
    EXPECT_EQ(shared(), "no links today");
    settings().webHost = "";
    EXPECT_EQ(shared(), "There is no web site to link to.");
}

}  // namespace

}  // namespace corvane
