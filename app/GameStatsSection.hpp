#pragma once

#include "Platform/UI/Component.hpp"
#include "app/GameStatsViewModel.hpp"

namespace diamondel {

// What the player has done in this game, as the tournaments count it.
struct GameStatsSection : platform::Component<GameStatsSection> {
    std::shared_ptr<GameStatsViewModel> viewModel;

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
