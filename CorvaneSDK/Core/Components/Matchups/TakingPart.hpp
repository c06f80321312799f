#pragma once

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Models/Event.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

namespace corvane {

// Tells the host of a matchup that its player has created or joined: by its row, when the creation gave it its id.
void announce(Event::Kind kind, const MoneyTrace& trace, const std::string& rowID);

void announceOnceKnown(Event::Kind kind, const MoneyTrace& trace, const std::string& attemptID,
                       const std::function<void(const std::string& rowID)>& found);

// Sends what a player has confirmed, and tells the host once when it is done. The answer may be lost, or the screen has
// closed: then the host hears of it when the player does, and so does whoever wants to know what was found. What they had
// got already isn't told again.
//
//     const auto outcome = co_await sendAndAnnounce(money->confirm(game), listener, Event::Kind::gamesMatchupAccepted);
template <MovesMoney Operation>
auto sendAndAnnounce(MoneyAttempt<Operation> attempt, MoneyListener listener, Event::Kind kind,
                     std::function<void(const std::string& rowID)> found = {})
    -> Async<typename MoneyAttempt<Operation>::Outcome> {
    const auto wait = [&] {
        if (attempt.sentAt()) announceOnceKnown(kind, attempt->trace(), attempt.id(), found);
    };
    try {
        const auto outcome = co_await attempt.send(listener);
        if (outcome.ending() == MoneyEnding::notKnownYet) wait();
        if (outcome.ending() == MoneyEnding::done && attempt.sentAt()) {
            std::string created;
            if constexpr (std::convertible_to<decltype(outcome.answer()), std::string>)
                created = outcome.answer();
            announce(kind, attempt->trace(), created);
        }
        co_return outcome;
    } catch (const Abandoned&) {
        wait();
        throw;
    }
}

// Creates a matchup, and goes on with it as soon as its id is known, wherever the screen is by then. Where that comes late,
// the player may know of another one already.
template <MovesMoney Operation>
Async<> createAndGoOn(
    MoneyAttempt<Operation> attempt, MoneyListener listener, Event::Kind kind,
    Published<std::optional<std::string>>& matchupId, std::function<void()> goOn = [] {}) {
    const auto found = [&matchupId, goOn,
                        held = matchupId.object()->shared_from_this()](const std::string& id) {
        if (matchupId()) return;
        matchupId = id;
        goOn();
    };
    const auto outcome = co_await sendAndAnnounce(attempt, listener, kind, found);
    matchupId = outcome.answer();
    goOn();
}

// What players read when their new matchup doesn't exist, or when nobody knows yet. Whoever has cancelled it knows.
std::optional<AlertOverlay> creationFailure(const std::exception& error);

}  // namespace corvane
