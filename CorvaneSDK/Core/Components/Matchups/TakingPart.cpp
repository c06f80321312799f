/*
 * Tells of a matchup that was created or joined, at once or when a doubtful attempt turns out to
 * be done, and words the alert for a creation that failed.
 */
#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"

#include "CorvaneSDK/Core/Services/EventService.hpp"

namespace corvane {

void announce(Event::Kind kind, const MoneyTrace& trace, const std::string& rowID) {
    const bool isNew = trace.place == MoneyTrace::Place::ownMatchups;
    container().resolve<EventService>()->event.send(
        Event{.kind = kind, .id = isNew ? rowID : trace.matchupId});
}

void announceOnceKnown(Event::Kind kind, const MoneyTrace& trace, const std::string& attemptID,
                       const std::function<void(const std::string& rowID)>& found) {
    // The copies outlive the caller, whose screen may have closed. The event goes out before found
    // runs, and found may be empty.
    Task([=]() -> Async<> {
        const auto ending = co_await container().resolve<AttemptBook>()->newsAbout(attemptID);
        if (!ending || ending->result != MoneyResult::done) co_return;
        announce(kind, trace, ending->rowID);
        if (found) found(ending->rowID);
    });
}

std::optional<AlertOverlay> creationFailure(const std::exception& error) {
    // A cancelled payment gives no alert. For other errors only the title depends on the type; the
    // subtitle is the error's own text.
    if (dynamic_cast<const PaymentCancelled*>(&error)) return std::nullopt;
    const bool isDoubtful = dynamic_cast<const NotKnownYet*>(&error);
    return AlertOverlay{.message = isDoubtful ? "Matchup Not Confirmed Yet" : "Error Creating Matchup",
                        .subtitle = error.what(),
                        .actionTitle = "DONE"};
}

}  // namespace corvane
