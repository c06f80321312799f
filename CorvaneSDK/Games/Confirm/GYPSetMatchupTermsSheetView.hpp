#pragma once

#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// How the game is played, won and paid.
struct GYPSetMatchupTermsSheetView : Component<GYPSetMatchupTermsSheetView> {
    std::shared_ptr<GYPConfirmGameFlowViewModel> viewModel;

    View body(Context& context) const;
};

}  // namespace corvane
