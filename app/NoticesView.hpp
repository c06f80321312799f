#pragma once

#include "Platform/UI/Component.hpp"

namespace diamondel {

// In front of the whole window, when there is something to tell: the banner at its top, and the alert.
struct NoticesView : platform::Component<NoticesView> {
    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
