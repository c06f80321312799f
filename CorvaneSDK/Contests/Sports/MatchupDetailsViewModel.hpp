#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CreatorsDecision.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Follows a matchup on professional players or teams for as long as its details are open.
class MatchupDetailsViewModel : public ObservableObject {
 public:
    explicit MatchupDetailsViewModel(std::string matchupId) : matchupId(std::move(matchupId)) {}
    void init();

    const std::string matchupId;
    Loaded<std::optional<CorvaneMatchup>> matchup{this, [this] { return updates(); }};

    bool isOnTeams() const;
    bool isOnSports() const;  // a link can name any matchup

    // --- What its creator does, as long as nobody has accepted it ---

    bool isWaiting() const;
    Published<bool> showShareSheet{this, false};
    void cancelMatchup();
    Published<bool> showCancelMatchupConfirmation{this, false};
    Submission cancelling{this};

 private:
    Publisher<Update<MatchupByIdFiringQuery>> updates() const;
    void matchupChanged(const std::optional<CorvaneMatchup>& before);
    Async<bool> requestCancellation() const;

    Injected<EventService> events;
    Injected<GraphQLAPI> api;
    Injected<UserService> user;

    CreatorsDecision decision{matchupId, matchup};
};

}  // namespace corvane
