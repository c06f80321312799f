#pragma once

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"

namespace corvane {

// An amount chosen by dragging. It goes in whole steps counted from zero, and to both ends.
struct CorvaneSlider : Component<CorvaneSlider> {
    Binding<Decimal> value;
    DecimalRange range;
    Decimal step;
    double trackHeight;
    double thumbSize;

    View body(Context& context) const;

 private:
    View track(double width) const;
    void drag(double part) const;
};

}  // namespace corvane
