#pragma once

#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The middle of a card that offers a matchup: both players, and between them the time that is left to take it.
struct TakeEmCardHeadshotsContainer : Component<TakeEmCardHeadshotsContainer> {
    RecommendedMatchup matchup;
    double headshotImageSize;

    View body(Context& context) const;
};

}  // namespace corvane
