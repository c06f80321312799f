#pragma once

#include "CorvaneSDK/Contests/PublicFeed/FeedFilters.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Narrows a feed to a sport or a game, and a game to one of its teams or players.
struct CorvaneSportsFilterSheet : Component<CorvaneSportsFilterSheet> {
    Closure<void(const FeedFilters& chosen)> selectedFilters;

    View body(Context& context) const;
};

}  // namespace corvane
