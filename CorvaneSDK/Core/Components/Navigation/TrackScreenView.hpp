#pragma once

#include <string>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Records each time that the screen appears: screen.apply(trackScreenView, "SignInPhone")
View trackScreenView(const View& screen, const std::string& name);

}  // namespace corvane
