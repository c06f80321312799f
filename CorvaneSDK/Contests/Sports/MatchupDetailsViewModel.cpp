/*
 * Keeps a matchup current from live updates, reacts when its status changes and sends the
 * creator's cancellation. init starts the flow; matchupChanged then closes a confirmation that no
 * longer applies and, on a new status, tells decision and refreshes the user. A cancellation after
 * a dispute is announced from there, the creator's own through decision in cancelMatchup.
 */
#include "CorvaneSDK/Contests/Sports/MatchupDetailsViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Async/Results.hpp"

namespace corvane {

void MatchupDetailsViewModel::init() {
    // Both handlers go in before the refresh, so the first answer already finds them.
    matchup.onFailure(
        LoggedFailure{.log = "Failed to load matchup by id with error: ", .player = "No matchup found."});
    matchup.onSet([this](const auto& before) { matchupChanged(before); });
    matchup.refresh();
}

// What is known of it stays when it's gone.
Publisher<Update<MatchupByIdFiringQuery>> MatchupDetailsViewModel::updates() const {
    const MatchupByIdFiringQuery query{.id = matchupId, .currentUserId = user->userId()};
    return mapResultSuccess(corvane::updates(api, query),
                            [this](const auto& latest) { return latest ? latest : matchup(); });
}

void MatchupDetailsViewModel::matchupChanged(const std::optional<CorvaneMatchup>& before) {
    using enum CorvaneMatchupStatus;
    if (matchup() && !isOnSports()) {
        matchup.stop();  // its own details follow it
        return;
    }
    if (!isWaiting()) showCancelMatchupConfirmation = false;
    // The first load has nothing to compare with, and an update from open to open moves no stakes;
    // both end here.
    if (!before || !matchup() || before->status == matchup()->status) return;
    if (matchup()->status == canceledDispute)
        events->event.send(Event{.kind = Event::Kind::sportsMatchupCanceled, .id = matchupId});
    decision.matchupChanged();
    user->refresh();  // stakes may have come back, or a pot
}

bool MatchupDetailsViewModel::isOnTeams() const {
    return matchup() && matchup()->type == CorvaneMatchupType::professionalSportsTeamStat;
}

// False also while nothing is loaded, so matchupChanged tests matchup() first; otherwise an empty
// result would stop the updates.
bool MatchupDetailsViewModel::isOnSports() const {
    using enum CorvaneMatchupType;
    return matchup() && matchup()->type != recreationalGame && matchup()->type != tournament;
}

// --- What its creator does ---

bool MatchupDetailsViewModel::isWaiting() const {
    return matchup() && matchup()->userActionState() == MatchupUserActionState::creatorOpen;
}

void MatchupDetailsViewModel::cancelMatchup() {
    if (!isWaiting()) return;
    cancelling.start([this] {
        return decision.carryOut(
            requestCancellation(),
            {{CorvaneMatchupStatus::canceledByOwner, Event::Kind::sportsMatchupCanceled}},
            {.log = "Failed to cancel matchup with error: "});
    });
}

// A refusal comes back as false and is turned into an exception, so the submission fails instead
// of succeeding with false.
Async<bool> MatchupDetailsViewModel::requestCancellation() const {
    const bool isCancelled = isOnTeams() ? co_await api->mutation(CancelTvTMatchupMutation{matchupId})
                                         : co_await api->mutation(CancelPvPMatchupMutation{matchupId});
    if (!isCancelled) throw APIError("Failed to cancel matchup. Please try again later.");
    co_return true;
}

}  // namespace corvane
