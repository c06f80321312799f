#pragma once

#include <string>

namespace platform {

// Language and time zone of the person at the device. They come from the system; a test sets its own.
struct Region {
    Region();

    std::string locale;    // "en_US"
    std::string timeZone;  // "America/New_York"
};

Region& region();

}  // namespace platform
