/*
 * Reckons dates as the calendar and clock of one time zone show them, with ICU's Gregorian
 * calendar. A calculation gets its own calendar from reckoner(), set to a moment, reads or moves
 * its fields, and hands a moment back through dateOf(). ICU counts milliseconds since 1970 and
 * months from 0, while Date counts seconds and callers count months from 1, so the code converts
 * wherever the two meet.
 */
#include "Platform/Values/Calendar.hpp"

#include <unicode/gregocal.h>

#include <cmath>
#include <stdexcept>

#include "Platform/Values/ICUText.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

namespace {

using Reckoner = icu::GregorianCalendar;

// Hands out a copy, so that callers may move or clear it without spoiling the one kept. Each
// thread keeps its own, for the zone it asked for last.
std::unique_ptr<Reckoner> reckoner(const std::string& timeZone, Date date = {}) {
    // Making one is slow, copying one isn't.
    thread_local std::pair<std::string, std::unique_ptr<Reckoner>> latest;
    UErrorCode status = U_ZERO_ERROR;
    if (!latest.second || latest.first != timeZone) {
        auto zone = icu::TimeZone::createTimeZone(icuText(timeZone));
        // The calendar adopts the zone and deletes it. The US locale fixes how weeks count,
        // whatever the region: they begin on Sunday, and the first is the one with 1 January.
        latest = {timeZone, std::make_unique<Reckoner>(zone, icu::Locale::getUS(), status)};
    }
    std::unique_ptr<Reckoner> copy(latest.second->clone());
    copy->setTime(date.since1970() * 1000, status);
    if (U_FAILURE(status))
        throw std::runtime_error("the calendar doesn't work: " + std::string(u_errorName(status)));
    return copy;
}

Date dateOf(const Reckoner& reckoner) {
    UErrorCode status = U_ZERO_ERROR;
    return Date::since1970(reckoner.getTime(status) / 1000);
}

UCalendarDateFields field(CalendarUnit unit) {
    switch (unit) {
        case CalendarUnit::year:
            return UCAL_YEAR;
        case CalendarUnit::month:
            return UCAL_MONTH;
        case CalendarUnit::week:
            return UCAL_WEEK_OF_YEAR;
        case CalendarUnit::day:
            return UCAL_DATE;
        case CalendarUnit::hour:
            // The hour from 0 to 23; UCAL_HOUR would start again at noon.
            return UCAL_HOUR_OF_DAY;
        case CalendarUnit::minute:
            return UCAL_MINUTE;
        case CalendarUnit::second:
            return UCAL_SECOND;
    }
    return UCAL_SECOND;
}

}  // namespace

Calendar Calendar::current() {
    return Calendar(region().timeZone);
}

int Calendar::get(CalendarUnit unit, Date date) const {
    UErrorCode status = U_ZERO_ERROR;
    int value = reckoner(timeZone, date)->get(field(unit), status);
    return unit == CalendarUnit::month ? value + 1 : value;
}

Date Calendar::add(int count, CalendarUnit unit, Date date) const {
    UErrorCode status = U_ZERO_ERROR;
    auto moving = reckoner(timeZone, date);
    moving->add(field(unit), count, status);
    // The calendar counts milliseconds; what is finer stays as it was.
    double finer = date.since1970() * 1000 - std::floor(date.since1970() * 1000);
    return dateOf(*moving) + finer / 1000;
}

Date Calendar::startOfDay(Date date) const {
    return startOfDay(get(CalendarUnit::year, date), get(CalendarUnit::month, date),
                      get(CalendarUnit::day, date));
}

Date Calendar::startOfDay(int year, int month, int day) const {
    auto midnight = reckoner(timeZone);
    // Without this the time of day that reckoner() set would stay: 19:00 in New York, since the
    // default date is midnight UTC.
    midnight->clear();
    midnight->set(year, month - 1, day);
    return dateOf(*midnight);
}

// Counts calendar days, not spans of 24 hours: 23:00 to 01:00 the next night is 1, and a day of 23
// hours is 1 too.
int Calendar::wholeDays(Date from, Date to) const {
    return difference(startOfDay(from), startOfDay(to), {CalendarUnit::day}).front().first;
}

int Calendar::daysInMonth(int year, int month) const {
    UErrorCode status = U_ZERO_ERROR;
    return reckoner(timeZone, startOfDay(year, month, 1))->getActualMaximum(UCAL_DATE, status);
}

std::vector<std::pair<int, CalendarUnit>> Calendar::difference(Date from, Date to,
                                                               const std::vector<CalendarUnit>& units) const {
    UErrorCode status = U_ZERO_ERROR;
    auto moving = reckoner(timeZone, from);
    std::vector<std::pair<int, CalendarUnit>> parts;
    for (CalendarUnit unit : units) {
        // fieldDifference also moves the calendar on by what it counted, so the next unit measures
        // only the rest. From 10 January to 12 March 2023, month and day give 2 and 2; day before
        // month would give 61 and 0.
        int count = moving->fieldDifference(to.since1970() * 1000, field(unit), status);
        parts.emplace_back(count, unit);
    }
    return parts;
}

int Calendar::offset(Date date) const {
    UErrorCode status = U_ZERO_ERROR;
    auto at = reckoner(timeZone, date);
    // Both parts are milliseconds: in Berlin's summer 3600000 + 3600000 make 7200 seconds.
    return (at->get(UCAL_ZONE_OFFSET, status) + at->get(UCAL_DST_OFFSET, status)) / 1000;
}

}  // namespace platform
