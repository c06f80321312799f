#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A field whose value is chosen elsewhere, such as on a wheel: a tap runs the action.
struct CorvaneDropDownField : Component<CorvaneDropDownField> {
    std::optional<std::string> label = {};
    std::string placeholder = {};  // until there is a value
    std::string value;
    bool showError = false;
    Action action;

    View body(Context& context) const;
};

}  // namespace corvane
