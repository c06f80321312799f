#pragma once

#include "CorvaneSDK/Core/Models/Event.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

namespace corvane {

// Tells the host of a matchup that its player has created or joined: by its row, when the creation gave it its id.
void announce(Event::Kind kind, const MoneyTrace& trace, const std::string& rowID, double secondsAgo = 0);
void announceOnceKnown(Event::Kind kind, const MoneyTrace& trace, const std::string& attemptID,
                       double sentAt);

// Sends what a player has confirmed, and tells the host once when it is done. The answer may be lost, or the screen has
// closed: then the host hears of it when the player does. What they had got already isn't told again.
//
//     const auto outcome = co_await sendAndAnnounce(money->confirm(game), listener, Event::Kind::gamesMatchupCreated);
template <MovesMoney Operation>
auto sendAndAnnounce(MoneyAttempt<Operation> attempt, MoneyListener listener, Event::Kind kind)
    -> Async<typename MoneyAttempt<Operation>::Outcome> {
    const auto wait = [&] {
        if (attempt.sentAt()) announceOnceKnown(kind, attempt->trace(), attempt.id(), *attempt.sentAt());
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

}  // namespace corvane
