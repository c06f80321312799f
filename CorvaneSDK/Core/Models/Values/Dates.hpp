#pragma once

#include <optional>
#include <string>

#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// Writes dates in one fixed way, in the player's language and time zone: DateFormatter::weekDay(date) is
// "Sat, 6/14".
struct DateFormatter {
    const char* pattern;  // of Unicode's date patterns; "long" and the like are the language's own styles
    const char* language = "";  // the player's own

    std::string operator()(Date date) const;
    // The moment in the player's time zone; nothing when the text doesn't follow the pattern.
    std::optional<Date> parse(const std::string& text) const;

    static const DateFormatter shortDate, mediumDate, longDate, longDateMediumTime;
    static const DateFormatter hourMinuteMeridian;  // 7:05 PM
    static const DateFormatter weekDay;             // Sat, 6/14
    static const DateFormatter monthDay;            // 6/14
    static const DateFormatter monthDayYear;        // 6/14/2025
    static const DateFormatter monthDayYearDashed;  // 06-14-2025
    static const DateFormatter yearMonthDay;        // 2025-06-14
    static const DateFormatter monthYear;           // 6/25
    static const DateFormatter year;                // 2025
    static const DateFormatter yearMonthDayHourMinuteSecondMillisecond;
    // These two are English whatever the player speaks.
    static const DateFormatter dateAndTime;       // Jun 14, 2025 7:05 PM
    static const DateFormatter monthDayYearText;  // Jun 14, 2025
};

// "2025-06-14T19:05:00+02:00"
std::string clientTime(Date date);

// How far away, into the past or the future: "5h", "2d 5h".
std::string timeFromNow(Date date);
// "now", "5m ago", "2d ago"
std::string elapsedInterval(Date date);

// Days and months are those of the Gregorian calendar in the player's time zone.
struct CalendarDay {
    int year = 1;
    int month = 1;
    int day = 1;

    bool operator==(const CalendarDay&) const = default;

    static CalendarDay of(Date date);
    static CalendarDay today() { return of(Date::now()); }
    Date start() const;
};

// What isn't given is today's.
Date startOfDay(std::optional<int> day, std::optional<int> month, std::optional<int> year);
bool isToday(Date date);
bool isLeapYear(int year);
// February has 29 days while the year isn't known.
int daysInMonth(int month, int year = 2020);

// At the same time of day. 31 January and a month is the last day of February.
Date addDays(Date date, int days);
Date addMonths(Date date, int months);
Date addYears(Date date, int years);

}  // namespace corvane
