#pragma once

#include <map>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Async/Stream.hpp"
#include "Platform/Values/Result.hpp"

namespace corvane {

class AnalyticsService;
class AuthenticationService;
class ComplianceService;
class GraphQLAPI;
class LocationService;
class MoneyService;
class UserService;

// Competitions without a screen, for the host's own:
//
//     auto tournaments = co_await client->api()->getRecommendedTournaments(false, 50);
//     co_await client->api()->joinTournament(tournaments.at(0).id);
//     co_await client->api()->submitUserScore(12, tournaments.at(0).id, {{"gameId", "7"}}, false);
//
// Everything throws APIError. Reading may wait for a player to sign in. All else fails at once without one; what is
// played for throws UserStateError or LocationError before anything is sent, NotKnownYet when the answer was lost, and
// Abandoned when its player has left meanwhile: then there is nobody to tell.
class CorvaneAPI : public Object {
 public:
    CorvaneAPI();

    // --- Games among friends ---

    // Nothing when there is no such matchup.
    Async<std::optional<CorvaneMatchup>> matchup(std::string matchupId);
    // The matchup now and after each change.
    AsyncStream<Result<std::optional<CorvaneMatchup>, APIError>> matchupUpdates(std::string matchupId);
    // Both under the names by which hosts of games among friends know them.
    auto getRecreationalGamesMatchup(std::string matchupId) { return matchup(std::move(matchupId)); }
    auto getRecreationalGamesMatchupUpdates(std::string matchupId) {
        return matchupUpdates(std::move(matchupId));
    }

    // Gives the new matchup's id.
    Async<std::string> createRecreationalGame(std::string gameTypeId, RewardType atStake,
                                              PlayStyle playStyle);
    Async<> acceptVersusRecreationalGame(std::string matchupId, std::string groupId);
    Async<> acceptFreeForAllRecreationalGame(std::string matchupId);
    Async<> cancelRecreationalGame(std::string matchupId);

    // --- Tournaments ---

    Async<std::vector<TournamentsMatchup>> getRecommendedTournaments(bool includeClosed, int64_t limit);
    Async<std::optional<TournamentsMatchup>> tournamentsMatchup(std::string id);
    Async<> joinTournament(std::string id);
    // Tournaments begin and end by this clock, whatever the device's shows.
    Date backendsTime() const;
    // Gives the tournament with the player's new place.
    Async<std::optional<TournamentsMatchup>> submitUserScore(int64_t score, std::string tournamentID,
                                                             std::map<std::string, std::string> metadata,
                                                             bool isFinal);

 private:
    Async<std::optional<CorvaneMatchup>> matchupToEnter(std::string matchupId);
    Async<> accept(std::string matchupId, std::optional<std::string> groupId);

    const std::shared_ptr<AnalyticsService> analytics;
    const std::shared_ptr<AuthenticationService> auth;
    const std::shared_ptr<GraphQLAPI> api;
    const std::shared_ptr<GraphQLAPI> noAuthApi;
    const std::shared_ptr<UserService> user;
    const std::shared_ptr<LocationService> location;
    const std::shared_ptr<ComplianceService> compliance;
    const std::shared_ptr<MoneyService> money;
};

}  // namespace corvane
