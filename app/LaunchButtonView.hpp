#pragma once

#include "Platform/UI/Component.hpp"
#include "app/GameStatsViewModel.hpp"

namespace diamondel {

// The trophy beside the game, which opens the competitions. It makes room for the game's own menu.
struct LaunchButtonView : platform::Component<LaunchButtonView> {
    std::shared_ptr<GameStatsViewModel> viewModel = GameStatsViewModel::shared();

    platform::View body(platform::Context& context) const;
    void press() const;
};

}  // namespace diamondel
