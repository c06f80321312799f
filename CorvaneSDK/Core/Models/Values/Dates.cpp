#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <map>
#include <memory>
#include <string_view>

namespace corvane {

constexpr DateFormatter DateFormatter::shortDate{"short"}, DateFormatter::mediumDate{"medium"};
constexpr DateFormatter DateFormatter::longDate{"long"}, DateFormatter::longDateMediumTime{"long medium"};
constexpr DateFormatter DateFormatter::hourMinuteMeridian{"h:mm a"}, DateFormatter::weekDay{"EEE, M/d"};
constexpr DateFormatter DateFormatter::monthDay{"M/d"}, DateFormatter::monthDayYear{"M/d/yyyy"};
constexpr DateFormatter DateFormatter::monthDayYearDashed{"MM-dd-yyyy"},
    DateFormatter::yearMonthDay{"yyyy-MM-dd"};
constexpr DateFormatter DateFormatter::monthYear{"M/yy"}, DateFormatter::year{"yyyy"};
constexpr DateFormatter DateFormatter::yearMonthDayHourMinuteSecondMillisecond{"y-MM-dd H:mm:ss.SSSSSS"};
constexpr DateFormatter DateFormatter::dateAndTime{"MMM d, yyyy h:mm a", "en_US_POSIX"};
constexpr DateFormatter DateFormatter::monthDayYearText{"MMM d, yyyy", "en_US_POSIX"};

static std::unique_ptr<icu::GregorianCalendar> calendar(Date date) {
    UErrorCode status = U_ZERO_ERROR;
    auto calendar = std::make_unique<icu::GregorianCalendar>(status);
    calendar->setTime(date.since1970() * 1000, status);
    return calendar;
}

static Date dateOf(const icu::Calendar& calendar) {
    UErrorCode status = U_ZERO_ERROR;
    return Date::since1970(calendar.getTime(status) / 1000);
}

// Making one takes far longer than using it.
static icu::DateFormat& format(const DateFormatter& formatter) {
    using icu::DateFormat;
    icu::Locale locale = formatter.language ? icu::Locale(formatter.language) : icu::Locale::getDefault();
    std::string_view pattern = formatter.pattern;
    static std::map<std::pair<std::string, std::string>, std::unique_ptr<DateFormat>> made;
    auto& format = made[{formatter.pattern, locale.getName()}];
    if (format) {
        format->adoptTimeZone(icu::TimeZone::createDefault());
        return *format;
    }
    if (pattern == "short") format.reset(DateFormat::createDateInstance(DateFormat::kShort, locale));
    if (pattern == "medium") format.reset(DateFormat::createDateInstance(DateFormat::kMedium, locale));
    if (pattern == "long") format.reset(DateFormat::createDateInstance(DateFormat::kLong, locale));
    if (pattern == "long medium")
        format.reset(DateFormat::createDateTimeInstance(DateFormat::kLong, DateFormat::kMedium, locale));
    if (!format) {
        UErrorCode status = U_ZERO_ERROR;
        format =
            std::make_unique<icu::SimpleDateFormat>(icu::UnicodeString(formatter.pattern), locale, status);
    }
    format->adoptCalendar(calendar({}).release());
    format->setLenient(false);
    return *format;
}

std::string DateFormatter::operator()(Date date) const {
    icu::UnicodeString text;
    std::string result;
    return format(*this).format(date.since1970() * 1000, text).toUTF8String(result);
}

std::optional<Date> DateFormatter::parse(const std::string& text) const {
    auto unicode = icu::UnicodeString::fromUTF8(text);
    icu::ParsePosition end(0);
    UDate milliseconds = format(*this).parse(unicode, end);
    if (end.getIndex() == 0 || end.getIndex() != unicode.length()) return {};
    return Date::since1970(milliseconds / 1000);
}

std::string clientTime(Date date) {
    UErrorCode status = U_ZERO_ERROR;
    auto now = calendar(date);
    int milliseconds = now->get(UCAL_ZONE_OFFSET, status) + now->get(UCAL_DST_OFFSET, status);
    return date.toISO8601(SecondFraction::none, milliseconds / 1000);
}

std::string timeFromNow(Date date) {
    auto hours = std::abs(std::int64_t(date - Date::now())) / 3600;
    std::string text = std::to_string(hours % 24) + "h";
    return hours < 24 ? text : std::to_string(hours / 24) + "d " + text;
}

std::string elapsedInterval(Date date) {
    if (date - Date::now() > -300) return "now";
    static constexpr std::array<std::pair<UCalendarDateFields, const char*>, 5> units{{
        {UCAL_YEAR, "y"},
        {UCAL_MONTH, "mo"},
        {UCAL_DATE, "d"},
        {UCAL_HOUR_OF_DAY, "h"},
        {UCAL_MINUTE, "m"},
    }};
    UErrorCode status = U_ZERO_ERROR;
    auto from = calendar(date);
    for (const auto& [field, unit] : units)
        if (int amount = from->fieldDifference(Date::now().since1970() * 1000, field, status))
            return std::to_string(amount) + unit + " ago";
    return "now";
}

CalendarDay CalendarDay::of(Date date) {
    UErrorCode status = U_ZERO_ERROR;
    auto fields = calendar(date);
    return {fields->get(UCAL_EXTENDED_YEAR, status), fields->get(UCAL_MONTH, status) + 1,
            fields->get(UCAL_DATE, status)};
}

Date CalendarDay::start() const {
    auto fields = calendar({});
    fields->clear();
    fields->set(year, month - 1, day);
    return dateOf(*fields);
}

Date startOfDay(std::optional<int> day, std::optional<int> month, std::optional<int> year) {
    CalendarDay today = CalendarDay::today();
    return CalendarDay{year.value_or(today.year), month.value_or(today.month), day.value_or(today.day)}
        .start();
}

bool isToday(Date date) {
    return CalendarDay::of(date) == CalendarDay::today();
}

bool isLeapYear(int year) {
    return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0;
}

int daysInMonth(int month, int year) {
    if (month == 2) return isLeapYear(year) ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

static Date add(Date date, UCalendarDateFields unit, int amount) {
    UErrorCode status = U_ZERO_ERROR;
    auto moved = calendar(date);
    moved->add(unit, amount, status);
    return dateOf(*moved);
}

Date addDays(Date date, int days) {
    return add(date, UCAL_DATE, days);
}
Date addMonths(Date date, int months) {
    return add(date, UCAL_MONTH, months);
}
Date addYears(Date date, int years) {
    return add(date, UCAL_YEAR, years);
}

}  // namespace corvane
