#pragma once

#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What each player puts up.
struct GYPSetBuyInAmountView : Component<GYPSetBuyInAmountView> {
    std::shared_ptr<GYPConfirmGameFlowViewModel> viewModel;

    View body(Context& context) const;
};

}  // namespace corvane
