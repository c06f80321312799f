#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Lies over the card of a matchup that can't be taken any more, and says who was faster.
struct CorvaneMatchupAcceptedOverlay : Component<CorvaneMatchupAcceptedOverlay> {
    std::shared_ptr<const CorvaneMatchup> matchup;

    View body(Context& context) const;
};

}  // namespace corvane
