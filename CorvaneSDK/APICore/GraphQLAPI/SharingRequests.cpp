/*
 * Builds one row of shares for each invited person, so that a single mutation invites them all.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/SharingRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/TableInputs.hpp"

namespace corvane {

GraphSchema::ShareContestMutation ShareContest::operation() const {
    using Row = GraphSchema::Social_shares_insert_input;
    const auto row = [this](const ShareItem& item) {
        const auto* anybody = std::get_if<ShareItem::User>(&item.target);
        const auto* member = std::get_if<ShareItem::TeamUser>(&item.target);
        // Both kinds of target carry a user, but only a TeamUser has a team. A User therefore gets
        // a null team id, and any other target gets null for the receiver too.
        const CorvaneUser* receiver = anybody ? &anybody->user : member ? &member->user : nullptr;
        Row share;
        share.set(Row::Fields::gamesMatchupId, orNull(matchupId));
        share.set(Row::Fields::receivingUserId, receiver ? NullableInput(receiver->id) : nullptr);
        share.set(Row::Fields::gamesMatchupTeamId, member ? NullableInput(member->teamId) : nullptr);
        share.set(Row::Fields::type, "GAMES_MATCHUP");
        return share;
    };
    return {.shares = mapped(items, row)};
}

}  // namespace corvane
