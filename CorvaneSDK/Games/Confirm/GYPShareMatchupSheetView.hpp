#pragma once

#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The matchup is there, and the others are invited to it.
struct GYPShareMatchupSheetView : Component<GYPShareMatchupSheetView> {
    std::shared_ptr<GYPConfirmGameFlowViewModel> viewModel;
    Closure<void(const std::string& matchupId)> done;

    View body(Context& context) const;
};

}  // namespace corvane
