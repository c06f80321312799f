#pragma once

#include "Platform/UI/Closure.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// A word about what stands above it, and the way to the rest.
View learnMore(const char* about, const Action& action);

}  // namespace corvane
