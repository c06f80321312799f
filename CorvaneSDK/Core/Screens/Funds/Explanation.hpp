#pragma once

#include <exception>
#include <string>

namespace corvane {

// Why money didn't move, in words for whoever wanted it to.
std::string explanation(const std::exception& error);

}  // namespace corvane
