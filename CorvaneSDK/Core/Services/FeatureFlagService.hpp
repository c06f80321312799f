/*
 * Declares the switches that the app can ask about and the service that answers. init comes first;
 * from then on isEnabledNow answers at once from what the client has, while isEnabled holds its
 * caller as long as isWaitingForUser is set, up to a limit.
 */
#pragma once

#include <array>
#include <string_view>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Providers/FeatureFlags.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

enum class FeatureFlag : uint8_t {
    convertToCredit,
    releaseNuveiWithdrawals,
    releaseNuveiDeposits,
    experimentTournamentUI,
    spreadsEnabled,
    newGypFlow,
    featuredGamesPageMainGame,
    gypFtpEnabled,
    showCacButton,
};
// Names go by position, so both lists must keep the same order: showCacButton is 8 and takes the
// last, show_cac_button. A name too many doesn't compile, but one too few leaves an empty name at
// the end.
constexpr auto rawValues(FeatureFlag) {
    return std::array<std::string_view, 9>{
        "convert_to_credit",
        "release_nuvei_withdrawals",
        "release_nuvei_deposits",
        "experiment_tournament_ui",
        "spreads_enabled",
        "new_gyp_flow",
        "featured_games_page_main_game",
        "gyp_ftp_enabled",
        "show_cac_button",
    };
}

// Which features are switched on, for everybody or for the player who is signed in.
class FeatureFlagService : public ObservableObject {
 public:
    void init();

    // Set from the beginning, so that a question before the first player waits too.
    Published<bool> isWaitingForUser{this, true};

    bool isEnabledNow(FeatureFlag flag) const;
    // Waits a while for the switches of the player. Without a player, those for everybody hold.
    Async<bool> isEnabled(FeatureFlag flag);

 private:
    Async<> start();
    void follow(const std::string& userId, const std::optional<std::string>& tenantId);
    Async<> update(FeatureFlagUser user);

    Injected<AuthenticationService> authService;
    Injected<UserService> userService;
    Injected<LoggingService> log;
    Injected<FeatureFlagClient> client;
    AnyCancellable player;
    Task<> updating;
    std::vector<Continuation<>> waitingForUser;
};

}  // namespace corvane
