#pragma once

#include <array>
#include <optional>
#include <string>
#include <variant>

#include "CorvaneSDK/Core/Models/Promotion.hpp"
#include "Platform/Values/URL.hpp"

namespace corvane {

using namespace platform;

// A player invites others, often to a contest. Whoever follows the link comes to that contest.
struct ReferralDeeplink {
    std::optional<std::string> code = {};  // the player's id
    std::optional<std::string> referredByDisplayName = {};
    std::optional<std::string> contestId = {};
    std::optional<std::string> gamesMatchupId = {};
    std::optional<std::string> teamId = {};  // the side that others are invited to
    std::optional<std::string> groupId = {};
    bool isInfluencer = false;

    bool operator==(const ReferralDeeplink&) const = default;
};

struct PromotionDeeplink {
    Promotion promotion;

    bool operator==(const PromotionDeeplink&) const = default;
};

// The places that a link can name, in any case of letters.
enum class ScreenName : uint8_t {
    contestDetailsSports,
    contestDetailsGames,
    createContestSports,
    createContestGames,
    myContests,
    addFunds,
    withdrawFunds,
    transactions,
    gypChooseGame,
    profile,
    signInPhone,
    rewards,
};
constexpr auto rawValues(ScreenName) {
    return std::array<std::string_view, 12>{
        "ContestDetailsSports", "ContestDetailsGames",
        "CreateContestSports",  "CreateContestGames",
        "MyContests",           "AddFunds",
        "WithdrawFunds",        "Transactions",
        "ChooseGame",           "Profile",
        "SignInPhone",          "Rewards",
    };
}

struct NavigateDeeplink {
    ScreenName screen;
    std::string contestId = {};  // of the screens with details

    bool operator==(const NavigateDeeplink&) const = default;
};

using DeeplinkType = std::variant<ReferralDeeplink, PromotionDeeplink, NavigateDeeplink>;

// Reads path and query only; whose link it is, is for the caller to check.
std::optional<DeeplinkType> deeplink(const URL& url);

// The link on the service's web site.
URL webLink(const DeeplinkType& link, const std::string& webHost);

}  // namespace corvane
