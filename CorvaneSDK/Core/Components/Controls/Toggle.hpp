#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A switch at the end of its row.
struct Toggle : Component<Toggle> {
    std::string title;
    Binding<bool> isOn;
    Closure<void(bool isOn)> onToggled = {};  // once it is written

    View body(Context& context) const;
};

}  // namespace corvane
