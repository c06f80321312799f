/*
 * Turns dates into text and back, and does the calendar arithmetic, by handing the work to the
 * platform's calendar and date patterns. Two clocks are in use: the texts about how far away a
 * moment is measure from backendsTime(), while the current day comes from the device's clock
 * through CalendarDay::today(). The functions for whole days go through CalendarDay, which drops
 * the time of day.
 */
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

#include <cstdint>
#include <cstdlib>

#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Calendar.hpp"
#include "Platform/Values/DateText.hpp"
#include "Platform/Values/Duration.hpp"

namespace corvane {

// Defined out here because DateFormatter is still incomplete inside its own body. Being constexpr,
// they are ready before any code runs, also for the initializers of other globals.
constexpr DateFormatter DateFormatter::shortDate{"short"}, DateFormatter::mediumDate{"medium"};
constexpr DateFormatter DateFormatter::longDate{"long"}, DateFormatter::longDateMediumTime{"long medium"};
constexpr DateFormatter DateFormatter::hourMinuteMeridian{"h:mm a"}, DateFormatter::weekDay{"EEE, M/d"};
constexpr DateFormatter DateFormatter::monthDay{"M/d"}, DateFormatter::monthDayYear{"M/d/yyyy"};
constexpr DateFormatter DateFormatter::monthDayYearDashed{"MM-dd-yyyy"},
    DateFormatter::yearMonthDay{"yyyy-MM-dd"};
constexpr DateFormatter DateFormatter::monthYear{"M/yy"}, DateFormatter::year{"yyyy"};
constexpr DateFormatter DateFormatter::yearMonthDayHourMinuteSecondMillisecond{"y-MM-dd H:mm:ss.SSSSSS"};
// The fixed language keeps the names of the months English.
constexpr DateFormatter DateFormatter::dateAndTime{"MMM d, yyyy h:mm a", "en_US_POSIX"};
constexpr DateFormatter DateFormatter::monthDayYearText{"MMM d, yyyy", "en_US_POSIX"};

std::string DateFormatter::operator()(Date date) const {
    return dateText(date, pattern, language);
}

std::optional<Date> DateFormatter::parse(const std::string& text) const {
    return dateFromText(text, pattern, language);
}

std::string clientTime(Date date) {
    // Takes the offset that holds at that date, not today's, so a summer date written in winter
    // keeps its summer offset.
    return date.toISO8601(SecondFraction::none, Calendar::current().offset(date));
}

std::string timeFromNow(Date date) {
    // Whole hours, rounded down whichever side of now the date is on: 190,800 seconds are 53
    // hours, which gives "2d 5h", and less than an hour gives "0h".
    auto hours = std::abs(std::int64_t(date - backendsTime())) / 3600;
    std::string text = std::to_string(hours % 24) + "h";
    return hours < 24 ? text : std::to_string(hours / 24) + "d " + text;
}

std::string elapsedInterval(Date date) {
    using enum CalendarUnit;
    // Anything under five minutes old is "now", and so is any date in the future, whose difference
    // is positive.
    if (date - backendsTime() > -300) return localized("now");
    // Only the first unit with a positive count is written and the rest is dropped: 2 days and 5
    // hours are "2d ago".
    for (auto [count, unit] :
         Calendar::current().difference(date, backendsTime(), {year, month, day, hour, minute}))
        if (count > 0) return localized("%@ ago", {durationText(count, unit, DurationStyle::narrow)});
    return localized("now");
}

CalendarDay CalendarDay::of(Date date) {
    auto calendar = Calendar::current();
    return {calendar.get(CalendarUnit::year, date), calendar.get(CalendarUnit::month, date),
            calendar.get(CalendarUnit::day, date)};
}

Date CalendarDay::start() const {
    return Calendar::current().startOfDay(year, month, day);
}

// Each missing part is filled in by itself: with only the day given, as 1, this is the start of
// the current month.
Date startOfDay(std::optional<int> day, std::optional<int> month, std::optional<int> year) {
    CalendarDay today = CalendarDay::today();
    return CalendarDay{year.value_or(today.year), month.value_or(today.month), day.value_or(today.day)}
        .start();
}

bool isToday(Date date) {
    // Compares year, month and day, so two moments minutes apart on either side of midnight
    // differ.
    return CalendarDay::of(date) == CalendarDay::today();
}

bool isLeapYear(int year) {
    return daysInMonth(2, year) == 29;
}

int daysInMonth(int month, int year) {
    return Calendar::current().daysInMonth(year, month);
}

Date addDays(Date date, int days) {
    // Goes through the calendar instead of adding 86,400 seconds, since a day on which the clocks
    // change is an hour shorter or longer.
    return Calendar::current().add(days, CalendarUnit::day, date);
}
Date addMonths(Date date, int months) {
    return Calendar::current().add(months, CalendarUnit::month, date);
}
Date addYears(Date date, int years) {
    return Calendar::current().add(years, CalendarUnit::year, date);
}

}  // namespace corvane
