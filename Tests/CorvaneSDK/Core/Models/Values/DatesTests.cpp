/*
 * Checks how dates are written, how distances in time are put into words, and how the calendar
 * moves by days and months. The region and the clock are both pinned, so each test starts at noon
 * in New York on January 31, 2025 and can expect literal texts. The process is restarted after
 * each test because both settings are shared by the whole program.
 */
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/Region.hpp"

namespace corvane {

class DatesTest : public testing::Test {
 protected:
    DatesTest() {
        region() = {"en_US", "America/New_York"};
        mainQueue().useTestClock(Date::parse("2025-01-31T17:00:00Z")->since1970());  // noon
    }
    ~DatesTest() override { restartProcess(); }
    static constexpr double minute = 60, hour = 3600, day = 86400;
};

TEST_F(DatesTest, Texts) {
    Date newYearsEve = *Date::parse("2025-01-01T00:05:00Z");  // still 2024 in New York
    EXPECT_EQ(DateFormatter::weekDay(newYearsEve), "Tue, 12/31");
    EXPECT_EQ(DateFormatter::monthYear(newYearsEve), "12/24");
    EXPECT_EQ(DateFormatter::year(newYearsEve), "2024");
    EXPECT_EQ(DateFormatter::monthDayYearDashed(newYearsEve), "12-31-2024");
    EXPECT_EQ(DateFormatter::dateAndTime(newYearsEve), "Dec 31, 2024 7:05 PM");
    EXPECT_EQ(clientTime(newYearsEve), "2024-12-31T19:05:00-05:00");
    EXPECT_EQ(DateFormatter::yearMonthDay.parse("2024-12-31"), (CalendarDay{2024, 12, 31}.start()));
    EXPECT_EQ(DateFormatter::yearMonthDay.parse("2024-02-30"), std::nullopt);
    EXPECT_EQ(DateFormatter::yearMonthDay.parse("soon"), std::nullopt);
}

TEST_F(DatesTest, HowLongAgo) {
    Date now = Date::now();
    EXPECT_EQ(timeFromNow(now + 59 * minute), "0h");
    EXPECT_EQ(timeFromNow(now - 25 * hour), "1d 1h");
    EXPECT_EQ(timeFromNow(now + day), "1d 0h");
    // One second short of the five minutes at which counting starts.
    EXPECT_EQ(elapsedInterval(now - 299), "now");
    EXPECT_EQ(elapsedInterval(now + day), "now");
    EXPECT_EQ(elapsedInterval(now - 5 * minute), "5m ago");
    EXPECT_EQ(elapsedInterval(now - 26 * hour), "1d ago");
    EXPECT_EQ(elapsedInterval(now - 70 * day), "2mo ago");
}

TEST_F(DatesTest, Calendar) {
    Date now = Date::now();
    // February has no 31st, so the month's last day is taken.
    EXPECT_EQ(CalendarDay::of(addMonths(now, 1)), (CalendarDay{2025, 2, 28}));
    // March 17 lies behind the change of March 9, so one hour less has passed.
    EXPECT_EQ(addDays(now, 45) - now, 45 * day - hour);  // noon stays noon when the clocks change
    // The missing month and day come from the pinned date.
    EXPECT_EQ(CalendarDay::of(startOfDay({}, {}, 2000)), (CalendarDay{2000, 1, 31}));
    EXPECT_TRUE(isToday(now + 11 * hour));
    EXPECT_FALSE(isToday(now + 13 * hour));
    // Without a year February gets its longest length, although 2025 has 28 days.
    EXPECT_EQ(daysInMonth(2), 29);
    EXPECT_EQ(daysInMonth(2, 2025), 28);
    EXPECT_EQ(daysInMonth(4), 30);
    EXPECT_FALSE(isLeapYear(1900));
}

}  // namespace corvane
