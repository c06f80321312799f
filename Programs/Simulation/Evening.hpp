#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace simulation {

struct Report {
    std::string trace;
    std::vector<std::string> faults;
};

// An evening of the demonstration game on one phone, with everything that can go wrong. The seed decides all of it.
Report playEvening(std::uint64_t seed);

}  // namespace simulation
