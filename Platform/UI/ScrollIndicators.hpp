#pragma once

namespace platform {

// For everything that scrolls within a view: screen.environment(ScrollIndicators{.shown = false})
struct ScrollIndicators {
    bool shown = true;
    bool operator==(const ScrollIndicators&) const = default;
};

}  // namespace platform
