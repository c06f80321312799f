#pragma once

#include <variant>

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

using SportsSides = std::variant<PlayerVsPlayerDTO, TeamVsTeamDTO>;

// The last step of a new sports matchup: with which spread, and for which of the host's rewards.
class SYWSetTermsViewModel : public ObservableObject {
 public:
    SYWSetTermsViewModel(SportsSides sides, Decimal spread)
        : sides(this, std::move(sides)), spread(this, spread) {}
    void init();

    Published<SportsSides> sides;
    const PlayerVsPlayerDTO* players() const { return std::get_if<PlayerVsPlayerDTO>(&sides()); }
    const TeamVsTeamDTO* teams() const { return std::get_if<TeamVsTeamDTO>(&sides()); }

    // By which a game of these teams is decided; players are set against each other by one that is chosen.
    Loaded<std::optional<std::string>> teamMetric{this, [this] { return fetchTeamMetric(); }};

    Published<Decimal> spread;  // is added to the figure of the player's side
    DecimalRange limits() const;
    // Empty when no sentence can tell the terms; then there is no such matchup.
    std::string statement() const;

    Loaded<std::vector<CorvaneReward>> rewards{this, [this] { return fetchRewards(); }};
    Published<std::optional<CorvaneReward>> selectedReward{this};

    void createMatchup();
    Submission creating{this};
    MoneyListener listener;
    Published<std::optional<AlertOverlay>> alertOverlay{this};
    Published<std::optional<FirstStep>> firstStep{this};
    Published<bool> showPermissionsPopup{this, false};
    Published<std::optional<std::string>> createdMatchupId{this};

 private:
    Async<std::vector<CorvaneReward>> fetchRewards();
    Async<std::optional<std::string>> fetchTeamMetric() const;
    Async<> requireNoneHasBegunUnseen();
    template <class Operation>
    Async<> create(Operation matchup);

    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
    Injected<MoneyService> money;
    Injected<RewardsService> rewardsService;
};

}  // namespace corvane
