#include "CorvaneSDK/Contests/Sports/MatchupDetailsViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/LostDecision.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ShowLatest.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Async/Results.hpp"

namespace corvane {

void MatchupDetailsViewModel::init() {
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
    if (!before || !matchup() || before->status == matchup()->status) return;
    if (matchup()->status == canceledDispute) sendMatchupCanceledEvent();
    if (matchup()->status == canceledByOwner) tellOwnCancellation();
    user->refresh();  // stakes may have come back, or a pot
}

void MatchupDetailsViewModel::sendMatchupCanceledEvent() const {
    events->event.send(Event{.kind = Event::Kind::sportsMatchupCanceled, .id = matchupId});
}

// Once, as soon as anything shows that it is done: the answer may be lost.
void MatchupDetailsViewModel::tellOwnCancellation() {
    if (std::exchange(isCancellationUntold, false)) sendMatchupCanceledEvent();
}

bool MatchupDetailsViewModel::isOnTeams() const {
    return matchup() && matchup()->type == CorvaneMatchupType::professionalSportsTeamStat;
}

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
    cancelling.start([this]() -> Async<> {
        isCancellationUntold = true;
        bool isCancelled = false;
        std::string refusal = "Failed to cancel matchup. Please try again later.";
        try {
            isCancelled = co_await requestCancellation();
        } catch (const APIError& error) {
            log->error("Failed to cancel matchup with error: " + error.underlyingError(), "Corvane");
            if (answerWasLost(error)) {
                matchup.refresh();
                throw std::runtime_error(lostDecision);
            }
            refusal = error.errorDescription();
        }
        if (isCancelled) tellOwnCancellation();
        co_await showLatest(matchup, api, matchupId);  // somebody may have accepted it
        if (isCancelled || matchup()->status == CorvaneMatchupStatus::canceledByOwner) co_return;
        if (!isWaiting()) throw ChangedMeanwhile("The matchup has");
        throw std::runtime_error(refusal);
    });
}

Async<bool> MatchupDetailsViewModel::requestCancellation() const {
    if (isOnTeams()) return api->mutation(CancelTvTMatchupMutation{matchupId});
    return api->mutation(CancelPvPMatchupMutation{matchupId});
}

}  // namespace corvane
