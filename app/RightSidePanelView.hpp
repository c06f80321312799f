#pragma once

#include "Platform/UI/Component.hpp"
#include "app/GameStatsViewModel.hpp"

namespace diamondel {

// Beside the game while it counts in tournaments: where the player stands in each, and what they have done so far.
struct RightSidePanelView : platform::Component<RightSidePanelView> {
    std::shared_ptr<GameStatsViewModel> viewModel = GameStatsViewModel::shared();

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
