#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Where a player reads the terms of a game among friends, and joins one of its sides.
struct GYPAcceptMatchupView : Component<GYPAcceptMatchupView> {
    CorvaneMatchup matchup;               // as it is now
    std::shared_ptr<MoneyScreen> screen;  // stays when live updates show who is in before the answer does
    Action decline;
    Action answered;  // whatever has come of it, the matchup may be another one now

    View body(Context& context) const;
};

}  // namespace corvane
