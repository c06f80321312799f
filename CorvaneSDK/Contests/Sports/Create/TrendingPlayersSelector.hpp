#pragma once

#include <optional>
#include <vector>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A grid of professional players, to choose one who can be played on.
struct TrendingPlayersSelector : Component<TrendingPlayersSelector> {
    std::vector<Player> players;
    std::optional<Metric> selectedMetric = {};  // whose figures the cards tell
    Binding<std::optional<Player>> selectedPlayer;
    bool isLoading = false;  // shows others in their place
    bool showStats = true;
    bool isNewCardVersion = true;  // which tells the team, too

    View body(Context& context) const;
};

}  // namespace corvane
