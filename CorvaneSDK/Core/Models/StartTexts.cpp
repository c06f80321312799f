/*
 * Words how long it is until a contest starts or can no longer be accepted, counted in seconds on
 * the clock of backendsTime(). startsText chooses which of the two applies; if no time is left its
 * text stays empty and becomes "Starts soon".
 */
#include "CorvaneSDK/Core/Models/StartTexts.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Perspective.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Duration.hpp"

namespace corvane {

namespace {

constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;

std::string inWholeUnits(double seconds) {
    // The casts drop the remainder: 119 seconds count as 1 minute, 7199 as 1 hour.
    if (seconds < minute) return durationText(int(seconds), CalendarUnit::second);
    if (seconds < hour) return durationText(int(seconds / minute), CalendarUnit::minute);
    return durationText(int(seconds / hour), CalendarUnit::hour);
}

}  // namespace

std::string startsText(const Schedule& first, const Schedule& second, Date contestCreatedAt) {
    std::string remaining;
    // One running game is enough, even if the other is days away.
    if (first.isInProgress() || second.isInProgress()) {
        const double minutes = container().resolve<Perspective>()->liveContestMaxAcceptMinutes();
        const double left = contestCreatedAt + minutes * minute - backendsTime();
        if (left > 0) remaining = inWholeUnits(left);
    } else {
        const Date start = std::min(first.date, second.date);
        if (start > backendsTime()) remaining = timeUntilStartText(start);
    }
    return remaining.empty() ? "Starts soon" : "Starts " + remaining;
}

std::string timeUntilStartText(Date start) {
    const double left = start - backendsTime();
    // The clock is read again here, so a start that was just ahead in startsText may have passed.
    if (left < 0) return durationText(0.0);
    if (left < day) return inWholeUnits(left);
    // The day on which the clocks go back is longer than 24 hours.
    return durationText(std::max(1, Calendar::current().wholeDays(backendsTime(), start)) * day);
}

}  // namespace corvane
