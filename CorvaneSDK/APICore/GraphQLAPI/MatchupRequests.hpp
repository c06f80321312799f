/*
 * Describes the requests about matchups as plain values: the fields are the variables, and the
 * methods build the generated operation and read its data. A mutation has operation() and
 * result(). What can be followed live has subscription() and query() over the same fields, and
 * only the query's data is turned into models by map(). The public feed works in pages instead:
 * publicMatchupsQuery asks for one, and publicMatchups reads it and moves the cursor for the next.
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "GeneratedAPI/AcceptPVPMatchupMutation.hpp"
#include "GeneratedAPI/AcceptRecreationMatchupMutation.hpp"
#include "GeneratedAPI/AcceptTVTMatchupMutation.hpp"
#include "GeneratedAPI/CompletedCorvaneMatchupsQuery.hpp"
#include "GeneratedAPI/CompletedCorvaneMatchupsTriggerSubscription.hpp"
#include "GeneratedAPI/ConfirmedCorvaneMatchupsQuery.hpp"
#include "GeneratedAPI/ConfirmedCorvaneMatchupsTriggerSubscription.hpp"
#include "GeneratedAPI/CreateRecreationalGameMutation.hpp"
#include "GeneratedAPI/EnterRecreationalMatchupOutcomeMutation.hpp"
#include "GeneratedAPI/GYPCancelMatchupMutation.hpp"
#include "GeneratedAPI/GYPDeclineMatchupMutation.hpp"
#include "GeneratedAPI/GetRecommendedMatchupsQuery.hpp"
#include "GeneratedAPI/InProgressCorvaneMatchupsQuery.hpp"
#include "GeneratedAPI/InProgressCorvaneMatchupsTriggerSubscription.hpp"
#include "GeneratedAPI/MatchupByIdQuery.hpp"
#include "GeneratedAPI/MatchupByIdTriggerSubscription.hpp"
#include "GeneratedAPI/PreloadRecommendedMatchupsQuery.hpp"
#include "GeneratedAPI/PublicMatchupsQuery.hpp"
#include "GeneratedAPI/PublicMatchupsTriggerSubscription.hpp"
#include "GeneratedAPI/RecommendedMatchupsSubscription.hpp"
#include "GeneratedAPI/SentCorvaneMatchupInvitesQuery.hpp"
#include "GeneratedAPI/SentCorvaneMatchupInvitesTriggerSubscription.hpp"
#include "GeneratedAPI/UpdateRecreationalMatchupMutation.hpp"
#include "Platform/Device/Location.hpp"

// What the SDK asks about matchups, and how the answers read.
namespace corvane {

// --- Games among friends ---

// Gives the new matchup's id.
struct CreateRecreationalGame {
    std::string gameId;
    // Cash or a tenant's reward. If there is cash, it decides which kind is sent.
    RewardType atStake;
    PlayStyle playStyle;
    Coordinate place;
    // Handed on unread, together with the coordinates of the place.
    std::string geoPacket;
    // Two sides, unless the caller says otherwise. The number isn't checked against the play
    // style.
    int64_t teamsCount = 2;

    GraphSchema::CreateRecreationalGameMutation operation() const;
    std::string result(const GraphSchema::CreateRecreationalGameMutation::Data& data) const;
};

// Whether the player is in now.
struct AcceptRecreationMatchup {
    std::string matchupId;
    std::optional<std::string> groupId;  // none where everybody plays for themselves
    Coordinate place;
    std::string geoPacket;
    // Sent as null when there is none.
    std::optional<CorvaneReward> tenantReward;

    GraphSchema::AcceptRecreationMatchupMutation operation() const;
    bool result(const GraphSchema::AcceptRecreationMatchupMutation::Data& data) const;
};

// Calls off a matchup among friends; the result is the backend's own word on whether that worked.
struct GYPCancelMatchup {
    std::string matchupId;

    GraphSchema::GYPCancelMatchupMutation operation() const;
    bool result(const GraphSchema::GYPCancelMatchupMutation::Data& data) const;
};

struct GYPDeclineMatchup {
    // The id of the share by which the invitation came. A matchup's id doesn't fit here.
    std::string shareId;

    GraphSchema::GYPDeclineMatchupMutation operation() const;
    // Nothing when the backend didn't say whether it worked, which is not the same as false.
    std::optional<bool> result(const GraphSchema::GYPDeclineMatchupMutation::Data& data) const;
};

struct EnterRecreationalMatchupOutcome {
    std::string matchupId;
    bool isTie;
    // None is sent as null, as for a tie. Whether it fits isTie is up to the caller.
    std::optional<std::string> winnerGroupId;

    GraphSchema::EnterRecreationalMatchupOutcomeMutation operation() const;
    bool result(const GraphSchema::EnterRecreationalMatchupOutcomeMutation::Data& data) const;
};

// Moves players between the groups.
struct UpdateRecreationalMatchupGroups {
    std::string matchupId;
    // The id, name and participants of each group go out, and of a participant only the user's id
    // and the reward. Other changes made to these models are not sent.
    std::vector<CorvaneMatchupGroup> groups;

    GraphSchema::UpdateRecreationalMatchupMutation operation() const;
    bool result(const GraphSchema::UpdateRecreationalMatchupMutation::Data& data) const;
};

// Only a cancelled matchup and one that waits for its outcome can be told; all else is open.
struct UpdateRecreationalMatchupStatus {
    std::string matchupId;
    // Sent with every change of status, so it must hold the value that is to stay.
    bool isPublic;
    CorvaneMatchupStatus status;

    GraphSchema::UpdateRecreationalMatchupMutation operation() const;
    bool result(const GraphSchema::UpdateRecreationalMatchupMutation::Data& data) const;
};

// --- Professional sports ---

// Takes a side against its creator; on players or, with another mutation, on teams. Whether the player is in now.
template <class Mutation>
struct AcceptSportsMatchup {
    std::string matchupId;
    // Required, unlike in AcceptRecreationMatchup, because the player always joins a side here.
    std::string groupId;
    Coordinate place;
    std::string geoPacket;
    // Without one, an empty input is sent instead of null.
    std::optional<CorvaneReward> tenantReward;

    Mutation operation() const;
    // Has no general body, only one for each of the two mutations below. An alias for a third
    // compiles, but doesn't link until the source file has a body and an instantiation for it.
    bool result(const typename Mutation::Data& data) const;
};
using AcceptPVPMatchupMutation = AcceptSportsMatchup<GraphSchema::AcceptPVPMatchupMutation>;
using AcceptTVTMatchupMutation = AcceptSportsMatchup<GraphSchema::AcceptTVTMatchupMutation>;

// --- One matchup, once or live ---

struct MatchupByIdFiringQuery {
    std::string id;
    // Used only if it is a UUID. Otherwise each operation gets a random id, and no rows are found
    // as the player's own.
    std::optional<std::string> currentUserId;

    GraphSchema::MatchupByIdTriggerSubscription subscription() const;
    GraphSchema::MatchupByIdQuery query() const;
    // Nothing when there is no matchup with this id.
    std::optional<CorvaneMatchup> map(const GraphSchema::MatchupByIdQuery::Data& data) const;
};

// The same for one that is a tournament.
struct TournamentByIdFiringQuery : MatchupByIdFiringQuery {
    // Hides the map of the base and doesn't override it, as that isn't virtual. Code that holds
    // this as a MatchupByIdFiringQuery gets the whole matchup instead.
    std::optional<TournamentsMatchup> map(const GraphSchema::MatchupByIdQuery::Data& data) const;
};

// One answer, with no updates after it. It asks and reads just as the live query above does.
Async<std::optional<CorvaneMatchup>> fetchMatchup(std::shared_ptr<GraphQLAPI> api, std::string id,
                                                  std::optional<std::string> currentUserId);

// --- A player's matchups, live ---

template <class Query, class Trigger>
struct MatchupsFiringQuery {
    // Holds only while map uses nothing but the data it is given and touches nothing that belongs
    // to the main thread.
    static constexpr bool mapsBesideMainThread = true;

    // Whose matchups are asked for. currentUserId says who is looking, and may be somebody else.
    std::string ownerId;
    std::optional<int64_t> limit = {};  // all of them when there is none
    std::optional<std::string> currentUserId = {};

    // Follows the same owner and limit as the query, so that both speak of the same matchups. The
    // id of the player who looks goes with the query only.
    Trigger subscription() const { return {.ownerId = ownerId, .limit = orNull(limit)}; }
    Query query() const {
        return {
            .ownerId = ownerId, .limit = orNull(limit), .currentUserId = currentUserVariable(currentUserId)};
    }
    std::vector<MatchupType> map(const typename Query::Data& data) const {
        // Kept in a variable so that begin and end come from the same list; two calls could give
        // iterators of two different ones. Each entry becomes a MatchupType as the vector is
        // built.
        const auto matchups = data.matchup();
        return {matchups.begin(), matchups.end()};
    }
};
using InProgressMatchupsFiringQuery =
    MatchupsFiringQuery<GraphSchema::InProgressCorvaneMatchupsQuery,
                        GraphSchema::InProgressCorvaneMatchupsTriggerSubscription>;
using ConfirmedMatchupsFiringQuery =
    MatchupsFiringQuery<GraphSchema::ConfirmedCorvaneMatchupsQuery,
                        GraphSchema::ConfirmedCorvaneMatchupsTriggerSubscription>;
using SentMatchupInvitesFiringQuery =
    MatchupsFiringQuery<GraphSchema::SentCorvaneMatchupInvitesQuery,
                        GraphSchema::SentCorvaneMatchupInvitesTriggerSubscription>;
using CompletedMatchupsFiringQuery =
    MatchupsFiringQuery<GraphSchema::CompletedCorvaneMatchupsQuery,
                        GraphSchema::CompletedCorvaneMatchupsTriggerSubscription>;

// --- Recommendations and the public feed ---

std::vector<RecommendedMatchup> recommendedMatchups(
    const GraphSchema::GetRecommendedMatchupsQuery::Data& data);

// Takes no variables, so neither operation names a player. Recommendations with a part missing are
// left out by map.
struct RecommendedMatchupsFiringQuery {
    static constexpr bool mapsBesideMainThread = true;

    GraphSchema::RecommendedMatchupsSubscription subscription() const { return {}; }
    GraphSchema::PreloadRecommendedMatchupsQuery query() const { return {}; }
    std::vector<RecommendedMatchup> map(const GraphSchema::PreloadRecommendedMatchupsQuery::Data& data) const;
};

// The order matters: the texts below stand in the same one, so startingSoonest, which is 1, has
// its text at index 1.
enum class PublicFeedSortOrder : uint8_t { newestToOldest, startingSoonest };
// The parameter has no name because only its type counts: it picks the overload for this enum. A
// new value needs a text here and a larger array.
constexpr auto rawValues(PublicFeedSortOrder) {
    return std::array<std::string_view, 2>{"Newest to Oldest", "Starting Soonest"};
}

struct PublicFeedPage {
    // Has no default, so each caller has to choose the size of its pages.
    int64_t limit;
    std::optional<std::string> cursor = {};  // where the page before has ended
    PublicFeedSortOrder sortOrder = PublicFeedSortOrder::newestToOldest;
    std::optional<std::string> searchText = {};
    // This filter and the ones below are optional, so that none and an empty list can be told
    // apart.
    std::optional<std::vector<std::string>> sports = {};
    std::optional<std::vector<std::string>> scheduleIds = {};
    std::optional<std::vector<std::string>> teamIds = {};
    std::optional<std::vector<std::string>> playerIds = {};
    std::optional<std::string> currentUserId = {};
};
// To read on, keep the filters and the order as they were and change nothing but the cursor, to
// the one publicMatchups has left. With a limit of 20, the first call has no cursor and the second
// has that of the last entry that gave one. A page without any leaves the old cursor in place, so
// an unchanged cursor means that there was no step forward.
GraphSchema::PublicMatchupsQuery publicMatchupsQuery(const PublicFeedPage& page);
// Tells how these stand, now and after each change.
GraphSchema::PublicMatchupsTriggerSubscription publicMatchupsNews(
    const std::vector<std::string>& ids, const std::optional<std::string>& currentUserId);
// Moves the cursor to the end of this page, if the page says where it is.
std::vector<MatchupType> publicMatchups(const GraphSchema::PublicMatchupsQuery::Data& data,
                                        std::optional<std::string>& cursor);

}  // namespace corvane
