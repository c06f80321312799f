#pragma once

#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Models/ShareItem.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// Those who have played a game play it again: for the same stake, with everybody on the side where they stood.
class GYPRematchSheetViewModel : public ObservableObject {
 public:
    explicit GYPRematchSheetViewModel(CorvaneMatchup former) : former(std::move(former)) {}
    void init();

    const CorvaneMatchup former;

    // --- What is at stake ---

    bool isForReward() const { return former.creatorTenantReward().has_value(); }
    Decimal buyIn() const;
    // The host's. The same as before is chosen already, as long as there is any left.
    Loaded<std::vector<CorvaneReward>> rewards{this, [this] { return fetchRewards(); }};
    Published<std::optional<CorvaneReward>> selectedReward{this};

    // Creates the matchup, or opens what has to come first.
    void rematchTapped();
    Submission creating{this};
    MoneyListener listener;
    Published<std::optional<FirstStep>> firstStep{this};
    Published<std::optional<AlertOverlay>> alertOverlay{this};

    // --- The others ---

    Published<std::optional<std::string>> createdMatchupId{this};
    void inviteFormerPlayers();
    Submission inviting{this};
    Published<bool> areInvited{this, false};

 private:
    Async<std::vector<CorvaneReward>> fetchRewards() const;
    Async<> shareWithFormerPlayers(std::string matchupId);
    std::vector<ShareItem> invitations(const CorvaneMatchup& rematch) const;

    Injected<GraphQLAPI> api;
    Injected<LoggingService> log;
    Injected<MoneyService> money;
    Injected<RewardsService> rewardsService;
    Injected<UserService> user;
};

}  // namespace corvane
