#pragma once

#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Offers two professionals as a matchup that only has to be created.
struct RecommendedMatchupHero : Component<RecommendedMatchupHero> {
    RecommendedMatchup matchup;

    View body(Context& context) const;
};

// One such card at a time; a swipe brings the next. Takes no room while nothing is recommended.
struct HeroBanner : Component<HeroBanner> {
    View body(Context& context) const;
};

}  // namespace corvane
