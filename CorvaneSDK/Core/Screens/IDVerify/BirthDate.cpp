/*
 * Converts between eight typed digits, month first, and a date, and tells who is of age.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDate.hpp"

#include <cstdio>

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

namespace corvane {

std::optional<Date> birthDateFrom(const std::string& digits) {
    if (digits.size() != 8) return {};
    const int number = std::stoi(digits);
    // "06142001" is read as 6142001: the last four digits give 2001, dividing by 1,000,000 gives
    // 6, and 614 modulo 100 gives 14.
    const CalendarDay day{.year = number % 10'000, .month = number / 1'000'000, .day = number / 10'000 % 100};
    // A day that isn't in the calendar would roll over.
    if (day.year < 1900 || CalendarDay::of(day.start()) != day || day.start() > Date::now()) return {};
    return day.start();
}

std::string birthDateDigits(Date date) {
    const CalendarDay day = CalendarDay::of(date);
    char digits[32];
    std::snprintf(digits, sizeof digits, "%02d%02d%04d", day.month, day.day, day.year);
    return digits;
}

bool isAdult(const std::optional<Date>& birthDate) {
    // The eighteenth birthday itself counts.
    return birthDate && addYears(*birthDate, 18) <= Date::now();
}

}  // namespace corvane
