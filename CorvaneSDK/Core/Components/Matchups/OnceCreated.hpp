#pragma once

#include "Platform/Async/Published.hpp"

namespace corvane {

// For those who go on with a matchup that they create. When its answer was lost, its player hears from the AttemptBook
// what has become of it; they go on then, wherever their screen is, unless they know of another one already:
//
//     if (outcome.ending() == MoneyEnding::notKnownYet)
//         onceCreated(attempt.id(), createdMatchupId, [this](const std::string& id) { created(id); });
void onceCreated(const std::string& attemptID, const platform::Published<std::optional<std::string>>& known,
                 std::function<void(const std::string& matchupId)> goOn);

}  // namespace corvane
