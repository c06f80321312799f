/*
 * Holds the requests that invite people to a matchup or change who can see it. Each builds its
 * mutation from its members and later judges the answer against them or by a flag, so result()
 * belongs on the same object that made the operation.
 */
#pragma once

#include "CorvaneSDK/Core/Models/ShareItem.hpp"
#include "GeneratedAPI/SetContestToPublicMutation.hpp"
#include "GeneratedAPI/ShareContestMutation.hpp"
#include "GeneratedAPI/UpdatePvPMatchupMutation.hpp"
#include "GeneratedAPI/UpdateTvTMatchupMutation.hpp"

// What makes a matchup known to others. Each tells whether that has worked.
namespace corvane {

// Invites others to a game among friends.
struct ShareContest {
    std::optional<std::string> matchupId;
    std::vector<ShareItem> items;

    GraphSchema::ShareContestMutation operation() const;
    bool result(const GraphSchema::ShareContestMutation::Data& data) const {
        const auto stored = data.insertSocialShares();
        // All or nothing: with three items and two stored rows this is false, although two
        // invitations exist. With no items, zero rows count as success.
        return stored && stored->affectedRows() == std::ssize(items);
    }
};

struct SetContestToPublic {
    std::string contestId;

    GraphSchema::SetContestToPublicMutation operation() const { return {.contestId = contestId}; }
    bool result(const GraphSchema::SetContestToPublicMutation::Data& data) const {
        const auto contest = data.updateContestsByPk();
        // The returned contest has to carry the id that was asked for; a missing one gives false.
        return contest && contest->id() == contestId;
    }
};

struct UpdateTvTMatchupMutation {
    std::string matchupId;
    // Goes both ways: false makes the matchup private again.
    bool isPublic;

    GraphSchema::UpdateTvTMatchupMutation operation() const {
        return {.params = {.isPublic = isPublic, .matchupId = matchupId}};
    }
    bool result(const GraphSchema::UpdateTvTMatchupMutation::Data& data) const {
        return data.updateMatchup_ProfessionalTeamStat().success();
    }
};

struct UpdatePvPMatchupMutation {
    std::string matchupId;
    bool isPublic;

    GraphSchema::UpdatePvPMatchupMutation operation() const {
        return {.params = {.isPublic = isPublic, .matchupId = matchupId}};
    }
    // The answer is always there for this mutation, so only its flag is read, as for teams.
    bool result(const GraphSchema::UpdatePvPMatchupMutation::Data& data) const {
        return data.updateMatchup_ProfessionalPlayerStat().success();
    }
};

}  // namespace corvane
