/*
 * Translates between links and places in the app, in both directions. For incoming links,
 * navigation checks the site, parses the link and lets flowOf pick the screen. For outgoing ones,
 * makeDeeplink builds an address on the web site and has the host's provider turn it into the link
 * to share.
 */
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"

#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

namespace {

struct Flow {
    std::optional<CorvaneFlow> operator()(const ReferralDeeplink& referral) const {
        // The contest id wins if a referral carries both ids; with neither, the referral leads
        // nowhere.
        if (referral.contestId) return CorvaneFlow{CorvaneFlow::matchupDetails, *referral.contestId};
        if (referral.gamesMatchupId)
            return CorvaneFlow{CorvaneFlow::gamesMatchupDetails, *referral.gamesMatchupId};
        return std::nullopt;
    }
    std::optional<CorvaneFlow> operator()(const PromotionDeeplink&) const { return std::nullopt; }
    std::optional<CorvaneFlow> operator()(const NavigateDeeplink& link) const {
        switch (link.screen) {
            case ScreenName::contestDetailsSports:
                return CorvaneFlow{CorvaneFlow::sportsContestDetails, link.contestId};
            case ScreenName::contestDetailsGames:
                return CorvaneFlow{CorvaneFlow::gamesMatchupDetails, link.contestId};
            case ScreenName::createContestSports:
                return CorvaneFlow{CorvaneFlow::createSportsMatchup};
            case ScreenName::createContestGames:
                return CorvaneFlow{CorvaneFlow::createGamesMatchup};
            case ScreenName::addFunds:
                return CorvaneFlow{CorvaneFlow::addFunds};
            case ScreenName::withdrawFunds:
                return CorvaneFlow{CorvaneFlow::withdrawFunds};
            // A screen without a case of its own opens the profile, so a navigation link always
            // leads somewhere.
            default:
                return CorvaneFlow{CorvaneFlow::profile};
        }
    }
};

}  // namespace

std::optional<CorvaneFlow> flowOf(const DeeplinkType& link) {
    return std::visit(Flow(), link);
}

std::optional<CorvaneFlow> DeeplinkService::navigation(const URL& url) const {
    const std::string& webHost = settings().webHost;
    // The host is checked first, so without a configured site no link is followed. Links to
    // another origin are ignored as well.
    if (webHost.empty() || !url.hasSameOrigin(URL::https(webHost, "/"))) return std::nullopt;
    const auto link = deeplink(url);
    return link ? flowOf(*link) : std::nullopt;
}

Async<std::string> DeeplinkService::makeDeeplink(DeeplinkType link) const {
    // This copy keeps the call on the same function even if the member is replaced while the
    // answer is awaited.
    const auto provider = deeplinkProvider;
    if (settings().webHost.empty()) throw DeeplinkProviderError("There is no web site to link to.");
    if (!provider)
        throw DeeplinkProviderError(
            "CorvaneClient registerDeeplinkProvider must be set to use this feature.");
    try {
        const std::string address = webLink(link, settings().webHost).toString();
        co_return co_await answerInTime([=] { return provider(address); });
    } catch (const std::exception& error) {
        // Whatever went wrong in building the address or in the provider reaches the caller as one
        // type, with its text kept.
        throw DeeplinkProviderError(error.what());
    }
}

}  // namespace corvane
