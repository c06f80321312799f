#pragma once

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Models/Sports.hpp"

namespace corvane {

// What is added to the figure of the creator's side, in steps of a half. A tap on it lets them type, where it's about a
// player.
struct SpreadSelector : Component<SpreadSelector> {
    Binding<Decimal> amount;
    DecimalRange range;
    std::optional<Player> ownerPlayer = {};
    std::optional<Metric> metric = {};

    View body(Context& context) const;
};

struct CACSetSpreadSheet : Component<CACSetSpreadSheet> {
    DecimalRange range;
    Player player;
    Metric metric;
    Binding<Decimal> spread;
    Binding<bool> isPresented;

    View body(Context& context) const;
};

}  // namespace corvane
