#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// From a chosen game to a matchup that others are invited to. Stands at the lower edge of what it covers.
struct GYPConfirmGameFlow : Component<GYPConfirmGameFlow> {
    std::string gameId;
    std::optional<Decimal> atStakeAmount = {};
    Closure<void(const std::string& matchupId)> onMatchupCreated;  // and everybody is invited

    View body(Context& context) const;
};

}  // namespace corvane
