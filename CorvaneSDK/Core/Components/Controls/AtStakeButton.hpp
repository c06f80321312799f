#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// What is put up in a matchup that is being created. A tap asks for the sheet that changes it.
struct AtStakeButton : Component<AtStakeButton> {
    Binding<Decimal> atStake;
    Binding<bool> showAtStakeSheet;

    View body(Context& context) const;
};

}  // namespace corvane
