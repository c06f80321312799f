/*
 * Carries out what a matchup's creator has decided, then compares the matchup with what was aimed
 * for. The news waits in untold until the request succeeds or a live update shows the status aimed
 * for, whichever comes first.
 */
#include "CorvaneSDK/Core/Components/Matchups/CreatorsDecision.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"

namespace corvane {

Async<> CreatorsDecision::carryOut(Async<bool> request, std::optional<Aim> aim, LoggedFailure failure) {
    const auto status = [this] { return matchup() ? matchup()->status : CorvaneMatchupStatus::unknown; };
    const auto before = status();
    // Set before the request, so that an update arriving during the wait can already tell it.
    untold = aim;
    std::string refusal;
    try {
        if (!co_await request) throw APIError("The backend hasn't done it");
        tell();
    } catch (const APIError& error) {
        refusal = failure(error);
        if (answerWasLost(error)) {
            matchup.refresh();
            // Leaves untold as it is: a later update may still show that the decision went
            // through.
            throw std::runtime_error(lostDecision);
        }
    }
    co_await showLatest();
    // A refusal doesn't count when the matchup has the status aimed for.
    if (refusal.empty() || (aim && status() == aim->status)) co_return;
    if (status() != before) throw ChangedMeanwhile("The matchup has");
    throw std::runtime_error(refusal);
}

// Live updates may be late, and until it shows what was done, another tap would do it again. Where it can't be read now,
// nobody waits for that.
Async<> CreatorsDecision::showLatest() {
    try {
        const auto latest = co_await fetchMatchup(api, matchupId, CorvaneUser::current().id);
        if (latest) matchup = latest;
    } catch (const APIError&) {
        matchup.refresh();
    }
}

void CreatorsDecision::matchupChanged() {
    if (untold && matchup() && matchup()->status == untold->status) tell();
}

void CreatorsDecision::tell() {
    // Emptied as it is read, so that a second call sends nothing.
    if (const auto done = std::exchange(untold, std::nullopt))
        container().resolve<EventService>()->event.send(Event{.kind = done->news, .id = matchupId});
}

}  // namespace corvane
