/*
 * Translates between links and deeplink values. deeplink() recognises referrals and promotions by
 * their exact path and hands other links to navigation(), which looks for a screen name in the
 * path. webLink() goes the other way with the same path constants and table of query names, so a
 * change to these alters both what is read and what is written.
 */
#include "CorvaneSDK/Core/Models/Deeplink.hpp"

#include <algorithm>

#include "Platform/Values/Enumeration.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

constexpr auto referralPath = "/referral";
constexpr auto promotionPath = "/promotion";

// One list for both ways.
constexpr std::pair<const char*, std::optional<std::string> ReferralDeeplink::*> referralTexts[] = {
    {"code", &ReferralDeeplink::code},
    {"referredByDisplayName", &ReferralDeeplink::referredByDisplayName},
    {"contestId", &ReferralDeeplink::contestId},
    {"gamesMatchupId", &ReferralDeeplink::gamesMatchupId},
    {"teamId", &ReferralDeeplink::teamId},
    {"groupId", &ReferralDeeplink::groupId},
};

std::optional<ScreenName> screenNamed(const std::string& text) {
    auto found = std::ranges::find_if(
        allCases<ScreenName>, [&](ScreenName name) { return equalsIgnoringCase(rawValue(name), text); });
    return found == allCases<ScreenName>.end() ? std::nullopt : std::optional(*found);
}

std::optional<DeeplinkType> navigation(const URL& url) {
    const auto components = url.pathComponents();
    std::optional<ScreenName> screen;
    // The first match among the first two components wins, and a later one isn't looked at.
    // Components "app" and "MyContests" give myContests on the second pass.
    for (size_t i = 0; i < std::min<size_t>(components.size(), 2) && !screen; i++)
        screen = screenNamed(components[i]);
    if (!screen) return std::nullopt;

    switch (*screen) {
        // These names are recognised but can't be opened by a link, so they end like an unknown
        // name.
        case ScreenName::gypChooseGame:
        case ScreenName::profile:
        case ScreenName::signInPhone:
            return std::nullopt;
        case ScreenName::contestDetailsSports:
        case ScreenName::contestDetailsGames: {
            // A details screen needs its contest, so a link without the id is refused as a whole.
            // Both ids land in contestId: ContestDetailsGames with gamesMatchupId=7 gives
            // contestId "7".
            auto id = url.query(screen == ScreenName::contestDetailsSports ? "contestId" : "gamesMatchupId");
            if (!id) return std::nullopt;
            return NavigateDeeplink{*screen, *id};
        }
        default:
            return NavigateDeeplink{*screen};
    }
}

}  // namespace

std::optional<DeeplinkType> deeplink(const URL& url) {
    if (url.path() == referralPath) {
        ReferralDeeplink referral;
        // Parameters that are absent leave their fields empty, and the link still counts as a
        // referral.
        for (auto [name, field] : referralTexts) referral.*field = url.query(name);
        referral.isInfluencer = url.query("isInfluencer") == "true";
        return referral;
    }
    // A promotion without a code falls through to navigation(), which finds no screen of that name
    // and returns nothing.
    if (auto code = url.query("code"); code && url.path() == promotionPath) {
        // The link carries no id or name, so the code stands in for both.
        Promotion promotion{
            .id = *code,
            .updatedAt = Date::now(),
            .code = *code,
            .name = *code,
            .description = url.query("description").value_or(""),
            .imageUrl = url.query("imageUrl"),
        };
        // "Win+more" becomes "Win more"; the code keeps its plus signs.
        std::ranges::replace(promotion.description, '+', ' ');
        return PromotionDeeplink{std::move(promotion)};
    }
    return navigation(url);
}

URL webLink(const DeeplinkType& link, const std::string& webHost) {
    URL::Query query;
    if (auto* referral = std::get_if<ReferralDeeplink>(&link)) {
        // Absent values are left out, so that deeplink() reads them as absent again.
        for (auto [name, field] : referralTexts)
            if (auto& value = referral->*field) query.emplace_back(name, *value);
        query.emplace_back("isInfluencer", referral->isInfluencer ? "true" : "false");
        return URL::https(webHost, referralPath, query);
    }
    if (auto* offer = std::get_if<PromotionDeeplink>(&link)) {
        const Promotion& promotion = offer->promotion;
        // Id and name aren't written, since deeplink() fills them from the code.
        query = {{"code", promotion.code}, {"description", promotion.description}};
        if (promotion.imageUrl) query.emplace_back("imageUrl", *promotion.imageUrl);
        return URL::https(webHost, promotionPath, query);
    }
    // A navigation link leads to the site's front page, and its screen and contest are dropped.
    return URL::https(webHost, "/");
}

}  // namespace corvane
