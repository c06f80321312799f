#pragma once

#include "Tests/Support/ScreenTest.hpp"

namespace platform {

using Log = std::vector<std::string>;

// Notes what touches bring about.
struct TouchTest : ScreenTest {
    Log log;
    Action note(const std::string& what) {
        return [this, what] { log.push_back(what); };
    }
    // What has happened since the last question.
    Log heard() { return std::exchange(log, {}); }
};

}  // namespace platform
