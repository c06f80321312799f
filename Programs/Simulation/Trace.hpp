#pragma once

#include <cstdio>
#include <string>
#include <vector>

#include "Platform/Async/MainQueue.hpp"

namespace simulation {

// What should not have happened in an evening, and, told at once to whoever wants to know, all that happens.
class Trace {
 public:
    explicit Trace(bool isWanted) : isWanted(isWanted) {}

    void note(const std::string& line) const {
        if (isWanted)
            std::fprintf(stderr, "%9.3f  %s\n", platform::mainQueue().wallTime() - start, line.c_str());
    }
    void fault(const std::string& what) {
        note("FAULT " + what);
        faults.push_back(what);
    }

    std::vector<std::string> faults;

 private:
    const bool isWanted;
    const double start = platform::mainQueue().wallTime();
};

}  // namespace simulation
