/*
 * Holds the two lists that the small feed shows, each tied to the coroutine that loads it.
 * Constructing it only stores the player IDs; init must run for the subscriptions and first loads
 * to begin.
 */
#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

class MiniPublicFeedViewModel : public ObservableObject {
 public:
    using PlayerIDs = std::optional<std::vector<std::string>>;

    explicit MiniPublicFeedViewModel(PlayerIDs playerIDs) : playerIDs(std::move(playerIDs)) {}
    void init();

    // The loaders capture this, so the model must stay at its address while they can run.
    Loaded<std::vector<MatchupType>> contests{this, [this] { return newest(); }};
    Loaded<std::vector<RecommendedMatchup>> recommendedMatchups{this, [this] { return recommended(); }};

 private:
    Async<std::vector<MatchupType>> newest();
    Async<std::vector<RecommendedMatchup>> recommended();

    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> config;
    Injected<LoggingService> log;
    // Fixed for the model's life. No value and an empty list stay distinct in newest, while
    // recommended treats them alike.
    const PlayerIDs playerIDs;
};

}  // namespace corvane
