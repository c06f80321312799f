#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace simulation {

// An evening of the demonstration game on one phone, with everything that can go wrong. The seed decides all of it.
// Gives what should not have happened; with a trace it tells everything on the way, on the standard error stream.
std::vector<std::string> playEvening(std::uint64_t seed, bool withTrace = false);

}  // namespace simulation
