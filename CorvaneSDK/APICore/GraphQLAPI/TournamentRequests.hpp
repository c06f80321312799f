#pragma once

#include <map>

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "CorvaneSDK/Core/Models/TournamentAttempt.hpp"
#include "GeneratedAPI/FeaturedGamesPageItemsQuery.hpp"
#include "GeneratedAPI/GetPrivateTournamentByCodeQuery.hpp"
#include "GeneratedAPI/GetRecommendedPoolTournamentsQuery.hpp"
#include "GeneratedAPI/GetTenantConfigurationDataQuery.hpp"
#include "GeneratedAPI/GetTournamentAttemptCompletedDataQuery.hpp"
#include "GeneratedAPI/MarkScoreAsViewedMutation.hpp"
#include "GeneratedAPI/MatchupJoinPoolTournamentMutation.hpp"
#include "GeneratedAPI/UpdateUserScoreMutation.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Device/Location.hpp"

// What the SDK asks about tournaments, and how the answers read.
namespace corvane {

class GraphQLAPI;

// Reports a player's score; gives the tournament as it stands then.
struct UpdateUserScore {
    bool attemptFinished;
    std::string geoPacket;
    std::string matchupId;
    std::map<std::string, std::string> metadata;
    int64_t score;
    std::optional<std::string> currentUserId;

    GraphSchema::UpdateUserScoreMutation operation() const;
    std::optional<TournamentsMatchup> result(const GraphSchema::UpdateUserScoreMutation::Data& data) const;
};

// Gives the id of the matchup that the player has joined.
struct MatchupJoinPoolTournament {
    std::string matchupId;
    std::optional<std::string> geoPacket;
    std::optional<Coordinate> place;

    GraphSchema::MatchupJoinPoolTournamentMutation operation() const;
    std::optional<std::string> result(const GraphSchema::MatchupJoinPoolTournamentMutation::Data& data) const;
};

struct MarkScoreAsViewed {
    int64_t attempt;
    std::string matchupId;

    GraphSchema::MarkScoreAsViewedMutation operation() const;
    bool result(const GraphSchema::MarkScoreAsViewedMutation::Data& data) const;
};

std::optional<TournamentAttempt> tournamentAttempt(
    const GraphSchema::GetTournamentAttemptCompletedDataQuery::Data& data);

std::vector<TournamentsMatchup> recommendedTournaments(
    const GraphSchema::GetRecommendedPoolTournamentsQuery::Data& data);
// As many as there are, up to the limit. The backend gives some at a time.
Async<std::vector<TournamentsMatchup>> fetchRecommendedTournaments(std::shared_ptr<GraphQLAPI> api,
                                                                   bool includeClosed, int64_t limit,
                                                                   std::optional<std::string> currentUserId);
std::optional<TournamentsMatchup> privateTournament(
    const GraphSchema::GetPrivateTournamentByCodeQuery::Data& data);

TournamentsMatchup::TournamentPositionIconType positionIconType(
    const std::optional<GraphSchema::SchemaEnumValue<GraphSchema::TournamentPositionIconType>>& value);

// --- The games page ---

GraphSchema::FeaturedGamesPageItemsQuery makeFeaturedGamesPageItemsQuery(
    bool includeClosedTournaments, const std::optional<std::string>& locationId,
    const std::optional<std::string>& currentUserId);
std::vector<FeaturedGamePageItem> featuredGamePageItems(
    const GraphSchema::FeaturedGamesPageItemsQuery::Data& data);
// The address of the logo that the tenant has put into its brand, if there is one.
std::optional<std::string> tenantLogoURL(const GraphSchema::GetTenantConfigurationDataQuery::Data& data);

}  // namespace corvane
