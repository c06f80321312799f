#pragma once

#include <optional>

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"

namespace corvane {

// What players read when their new matchup doesn't exist, or when nobody knows yet. Whoever has cancelled it knows.
inline std::optional<AlertOverlay> creationFailure(const std::exception& error) {
    if (dynamic_cast<const PaymentCancelled*>(&error)) return std::nullopt;
    const bool isDoubtful = dynamic_cast<const NotKnownYet*>(&error);
    return AlertOverlay{.message = isDoubtful ? "Matchup Not Confirmed Yet" : "Error Creating Matchup",
                        .subtitle = error.what(),
                        .actionTitle = "DONE"};
}

}  // namespace corvane
