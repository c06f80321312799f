#pragma once

#include <optional>
#include <string>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// The frame around text fields: textField("", name).apply(CorvaneTextFieldStyle{.label = "First name"})
struct CorvaneTextFieldStyle {
    std::optional<std::string> label = {};
    bool showError = false;
    bool showDropDown = false;  // no typing: a tap runs the action
    Action action = {};
    Action codeScan = {};  // adds a button for it

    View operator()(const View& field) const;
};

}  // namespace corvane
