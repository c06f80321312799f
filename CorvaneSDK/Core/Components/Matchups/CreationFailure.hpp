#pragma once

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"

namespace corvane {

// What players read when their new matchup doesn't exist, or when nobody knows yet.
inline AlertOverlay creationFailure(const std::exception& error) {
    const bool isDoubtful = dynamic_cast<const NotKnownYet*>(&error);
    return {.message = isDoubtful ? "Matchup Not Confirmed Yet" : "Error Creating Matchup",
            .subtitle = error.what(),
            .actionTitle = "DONE"};
}

}  // namespace corvane
