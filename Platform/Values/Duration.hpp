#pragma once

#include <string>

#include "Platform/Values/Calendar.hpp"

namespace platform {

enum class DurationStyle {
    brief,   // "5 min", "3 days"
    narrow,  // "5m", "3d", "1mo"
};

std::string durationText(int count, CalendarUnit unit, DurationStyle style = DurationStyle::brief);

// All units that aren't zero: "1 wk, 3 days". Nothing left reads "0 sec".
std::string durationText(double seconds, DurationStyle style = DurationStyle::brief);

}  // namespace platform
