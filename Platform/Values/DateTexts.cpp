/*
 * Gives Date its texts for display. Most go through a shared DateFormatter, by pattern or by
 * style, and so follow the region; two use English whatever the region. The last two functions
 * measure the distance to now() instead, and so change as time passes.
 */
#include <cmath>

#include "Platform/Values/Calendar.hpp"
#include "Platform/Values/DateFormatter.hpp"
#include "Platform/Values/Duration.hpp"
#include "Platform/Values/Localized.hpp"

namespace platform {

using Style = DateFormatter::Style;

std::string Date::weekDayString() const {
    return string("EEE, M/d");
}
std::string Date::getTimeString() const {
    return string("h:mm a");
}
std::string Date::monthDayYearString() const {
    return string("M/d/yyyy");
}
std::string Date::monthDayString() const {
    return string("M/d");
}
std::string Date::monthDayYearDashedString() const {
    return string("MM-dd-yyyy");
}
// Month and two-digit year, not a day: March 2024 gives "3/24".
std::string Date::monthYearString() const {
    return string("M/yy");
}
std::string Date::shortString() const {
    return DateFormatter::shared(Style::shorter).string(*this);
}
std::string Date::mediumString() const {
    return DateFormatter::shared(Style::medium).string(*this);
}
std::string Date::longString() const {
    return DateFormatter::shared(Style::longer).string(*this);
}
std::string Date::customerServiceCreatedAtFormat() const {
    return DateFormatter::shared(Style::longer, Style::medium).string(*this);
}
std::string Date::string(std::string_view pattern) const {
    return DateFormatter::shared(pattern).string(*this);
}

std::string Date::clientTime() const {
    // The offset is asked for this date, not for the present moment.
    return toISO8601(SecondFraction::none, Calendar::current().offset(*this));
}

std::string Date::dateAndTime() const {
    return DateFormatter::english("MMM d, yyyy h:mm a").string(*this);
}
std::string Date::monthDayStringNoTime() const {
    return DateFormatter::english("MMM d, yyyy").string(*this);
}

std::string Date::timeFromNow() const {
    // The absolute value makes past and future dates read alike, and the cast drops fractions of a
    // second.
    auto seconds = static_cast<int64_t>(std::abs(*this - now()));
    // 93600 seconds give 1 day and 7200 seconds over, so "1d 2h". Less than an hour gives "0h".
    int64_t days = seconds / 86400, hours = seconds % 86400 / 3600;
    return (days > 0 ? std::to_string(days) + "d " : "") + std::to_string(hours) + "h";
}

std::string Date::elapsedInterval() const {
    constexpr double justNow = 300;
    // A date in the future gives a negative difference and so reads "now" too.
    if (now() - *this < justNow) return localized("now");
    using enum CalendarUnit;
    for (auto [count, unit] :
         Calendar::current().difference(*this, now(), {year, month, day, hour, minute})) {
        // Only the first unit with a positive count is shown, so smaller ones after it are left
        // out.
        if (count > 0) return localized("%@ ago", {durationText(count, unit, DurationStyle::narrow)});
    }
    return localized("now");
}

}  // namespace platform
