#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The top of a panel: what it is about, and the way out.
struct SheetHeader : Component<SheetHeader> {
    std::string title;
    Action close;

    View body(Context& context) const;
};

}  // namespace corvane
