#pragma once

#include "CorvaneSDK/Core/Models/TournamentAttempt.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Tells a player step by step how their round has ended.
struct TournamentResultOverlay : Component<TournamentResultOverlay> {
    TournamentAttempt attempt;
    Action onAppearAction;

    View body(Context& context) const;
};

}  // namespace corvane
