#pragma once

#include <array>
#include <string_view>

#include "Platform/Async/Published.hpp"
#include "Platform/Device/ProductServices.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

class AuthenticationService;
class LoggingService;
class UserService;
struct CorvaneUser;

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
    FeatureFlagService();
    void init();

    Published<bool> isWaitingForUser{this, true};

    bool isEnabledNow(FeatureFlag flag) const;
    // Waits until the switches are those of the player. When that fails, those for everybody hold.
    Async<bool> isEnabled(FeatureFlag flag);

 private:
    Async<> start();
    Async<> update(CorvaneUser user);

    const std::shared_ptr<AuthenticationService> authService;
    const std::shared_ptr<UserService> userService;
    const std::shared_ptr<LoggingService> log;
    const std::shared_ptr<FeatureFlagClient> client;
};

}  // namespace corvane
