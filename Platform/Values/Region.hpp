#pragma once

#include <string>
#include <utility>

namespace platform {

// Language and time zone of the person at the device. They come from the system; a test sets its own.
struct Region {
    Region();
    Region(std::string locale, std::string timeZone)
        : locale(std::move(locale)), timeZone(std::move(timeZone)) {}

    std::string locale;    // "en_US"
    std::string timeZone;  // "America/New_York"
};

Region& region();

// The person may have travelled: reads the system's time zone again. One that was set here stays until that one changes.
void followTimeZone();

}  // namespace platform
