#pragma once

#include <exception>
#include <optional>
#include <string>

#include "Platform/UI/Closure.hpp"

namespace corvane {

// A question or a piece of news that must be answered. A view model publishes it; the screen shows it and
// takes it away again after the action of the button that was tapped.
struct AlertOverlay {
    std::string message;
    std::optional<std::string> subtitle = {};
    std::string actionTitle;
    platform::Action action = {};
    std::optional<std::string> secondaryActionTitle = {};
    platform::Action secondaryAction = {};
    std::exception_ptr error = nullptr;  // what it tells of
};

}  // namespace corvane
