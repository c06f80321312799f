#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Platform/Values/Date.hpp"

namespace platform {

enum class CalendarUnit { year, month, week, day, hour, minute, second };

// Days, months and years as a person at one place counts them.
class Calendar {
 public:
    static Calendar current();  // of the region's time zone
    explicit Calendar(std::string timeZone) : timeZone(std::move(timeZone)) {}

    int get(CalendarUnit unit, Date date) const;  // months count from 1, weeks are those of the year
    // A month after 31 January is the end of February.
    Date add(int count, CalendarUnit unit, Date date) const;
    Date startOfDay(Date date) const;
    // A part too great rolls over: day 31 of April is 1 May.
    Date startOfDay(int year, int month, int day) const;

    bool isSameDay(Date a, Date b) const { return startOfDay(a) == startOfDay(b); }
    int wholeDays(Date from, Date to) const;  // between the starts of both days, whatever the time of day
    int daysInMonth(int year, int month) const;

    // How many of each unit lie between two moments, the greatest first: "1 month, 2 days".
    std::vector<std::pair<int, CalendarUnit>> difference(Date from, Date to,
                                                         const std::vector<CalendarUnit>& units) const;
    int offset(Date date) const;  // seconds ahead of UTC

 private:
    std::string timeZone;
};

}  // namespace platform
