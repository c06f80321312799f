#pragma once

#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"

namespace corvane {

// Texts over the whole width. The line below the chosen one slides to the next.
struct UnderlinedSegmentControl : Component<UnderlinedSegmentControl> {
    Segments segments;

    View body(Context& context) const;
};

}  // namespace corvane
