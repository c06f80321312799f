#pragma once

#include <string>

namespace corvane {

// What its maker calls the device that the program runs on.
std::string deviceModelName();

// "iPhone14,2" is an "iPhone 13 Pro"; an unknown machine keeps its identifier.
std::string deviceModelName(const std::string& machineIdentifier);

}  // namespace corvane
