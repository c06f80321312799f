#pragma once

#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Offers a matchup that nobody has created yet. A tap leads to its creation.
struct TakeEmCard : Component<TakeEmCard> {
    RecommendedMatchup matchup;

    View body(Context& context) const;
};

}  // namespace corvane
