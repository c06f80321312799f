/*
 * Words durations in the region's language through ICU. One overload words a single count of a
 * unit; the other splits seconds into calendar units and calls the first for each part that isn't
 * zero.
 */
#include "Platform/Values/Duration.hpp"

#include <unicode/measfmt.h>
#include <unicode/measunit.h>
#include <unicode/measure.h>

#include <stdexcept>
#include <vector>

#include "Platform/Values/ICUText.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

namespace {

icu::MeasureUnit measureUnit(CalendarUnit unit) {
    switch (unit) {
        case CalendarUnit::year:
            return icu::MeasureUnit::getYear();
        case CalendarUnit::month:
            return icu::MeasureUnit::getMonth();
        case CalendarUnit::week:
            return icu::MeasureUnit::getWeek();
        case CalendarUnit::day:
            return icu::MeasureUnit::getDay();
        case CalendarUnit::hour:
            return icu::MeasureUnit::getHour();
        case CalendarUnit::minute:
            return icu::MeasureUnit::getMinute();
        case CalendarUnit::second:
            return icu::MeasureUnit::getSecond();
    }
    // Reached only by a value outside the enumeration.
    return icu::MeasureUnit::getSecond();
}

}  // namespace

std::string durationText(int count, CalendarUnit unit, DurationStyle style) {
    // The language data shortens minutes and months alike.
    if (style == DurationStyle::narrow && unit == CalendarUnit::month && region().locale.starts_with("en")) {
        return std::to_string(count) + "mo";
    }
    UErrorCode status = U_ZERO_ERROR;
    auto width = style == DurationStyle::brief ? UMEASFMT_WIDTH_SHORT : UMEASFMT_WIDTH_NARROW;
    icu::MeasureFormat format(icu::Locale(region().locale.c_str()), width, status);
    // The Measure takes ownership of the new unit and deletes it.
    icu::Measure measure(icu::Formattable(count), new icu::MeasureUnit(measureUnit(unit)), status);
    icu::UnicodeString text;
    icu::FieldPosition ignored;
    format.formatMeasures(&measure, 1, text, ignored, status);
    // One check is enough, since ICU calls do nothing once the status holds a failure and pass it
    // on.
    if (U_FAILURE(status))
        throw std::runtime_error("no text for a duration: " + std::string(u_errorName(status)));
    return utf8(text);
}

// In UTC no day is shortened or lengthened by summer time, so 90061 seconds split into 1 day, 1
// hour, 1 minute and 1 second, joined by commas in the brief style and by spaces in the narrow
// one.
std::string durationText(double seconds, DurationStyle style) {
    using enum CalendarUnit;
    // Counted from a fixed moment, so that the same duration always has the same months.
    auto parts =
        Calendar("UTC").difference(Date(), Date() + seconds, {year, month, week, day, hour, minute, second});
    std::string text;
    for (auto [count, unit] : parts) {
        if (count == 0) continue;
        if (!text.empty()) text += style == DurationStyle::brief ? ", " : " ";
        text += durationText(count, unit, style);
    }
    // Also covers durations of less than a second, where no unit has a count.
    return text.empty() ? durationText(0, second, style) : text;
}

}  // namespace platform
