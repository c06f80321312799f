#pragma once

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

// Stands in for a screen whose feature isn't there yet.
Screen placeToCome(const std::string& id, const std::string& name);

}  // namespace corvane
