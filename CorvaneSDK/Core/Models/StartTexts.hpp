#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/Sports.hpp"

namespace corvane {

// When a contest on two games starts: "Starts 20 min", "Starts 3 days", "Starts soon". Once a game has begun,
// the contest can be accepted for a while: then this is the time that is left.
std::string startsText(const Schedule& first, const Schedule& second, Date contestCreatedAt);

std::string timeUntilStartText(Date start);  // "20 min"

}  // namespace corvane
