#pragma once

#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include "Platform/Async/MainQueue.hpp"

namespace simulation {

// What happened in an evening, line by line, and what should not have happened.
struct Trace {
    std::string text;
    std::vector<std::string> faults;

    void note(std::string_view line) {
        char time[32];
        std::snprintf(time, sizeof time, "%9.3f  ", platform::mainQueue().wallTime() - start);
        text.append(time).append(line).append("\n");
    }
    void fault(const std::string& what) {
        note("FAULT " + what);
        faults.push_back(what);
    }

 private:
    const double start = platform::mainQueue().wallTime();
};

}  // namespace simulation
