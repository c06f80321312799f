/*
 * Sends the event for a matchup that was created or joined, either at once or when the AttemptBook
 * reports that the attempt is done.
 */
#include "CorvaneSDK/Core/Components/Matchups/SendAndAnnounce.hpp"

#include "CorvaneSDK/Core/Services/EventService.hpp"

namespace corvane {

void announce(Event::Kind kind, const MoneyTrace& trace, const std::string& rowID, double secondsAgo) {
    const bool isNew = trace.place == MoneyTrace::Place::ownMatchups;
    container().resolve<EventService>()->event.send(
        Event{.kind = kind, .id = isNew ? rowID : trace.matchupId, .secondsAgo = secondsAgo});
}

void announceOnceKnown(Event::Kind kind, const MoneyTrace& trace, const std::string& attemptID,
                       double sentAt) {
    // Captured by copy, since the caller's references may be gone when the news comes. Sent at 100
    // and known at 160 gives 60 seconds ago.
    Task([=]() -> Async<> {
        const auto ending = co_await container().resolve<AttemptBook>()->newsAbout(attemptID);
        if (ending && ending->result == MoneyResult::done)
            announce(kind, trace, ending->rowID, mainQueue().now() - sentAt);
    });
}

}  // namespace corvane
