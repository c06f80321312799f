#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/Event.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// What creators read who have decided something about their matchup, when the answer to it was lost.
constexpr auto lostDecision =
    "We don't know yet whether this went through. The matchup shows it as soon as we do.";

// What a creator decides about the matchup that they look at:
//
//     co_await decision.carryOut(api->mutation(GYPCancelMatchup{matchupId}), {{canceledByOwner, gamesMatchupCanceled}},
//                                {.log = "Failed to cancel matchup: "});
class CreatorsDecision {
 public:
    struct Aim {
        CorvaneMatchupStatus status;  // of the matchup, once it is done
        Event::Kind news;             // for the host
    };

    CreatorsDecision(std::string matchupId, Loaded<std::optional<CorvaneMatchup>>& matchup)
        : matchupId(std::move(matchupId)), matchup(matchup) {}

    // Throws what the player has to know when it isn't done. Their own phone may have been faster.
    Async<> carryOut(Async<bool> request, std::optional<Aim> aim, LoggedFailure failure);
    // The host hears once, as soon as anything shows that it is done: the answer may be lost.
    void matchupChanged();

 private:
    Async<> showLatest();
    void tell();

    const std::string matchupId;
    Loaded<std::optional<CorvaneMatchup>>& matchup;
    std::optional<Aim> untold;
    Injected<GraphQLAPI> api;  // of the creator, who may have left when an answer comes
};

}  // namespace corvane
