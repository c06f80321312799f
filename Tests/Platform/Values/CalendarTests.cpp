#include "Platform/Values/Calendar.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/DateFormatter.hpp"
#include "Platform/Values/Duration.hpp"
#include "Platform/Values/Localized.hpp"
#include "Platform/Values/Region.hpp"

using namespace platform;

// A person in New York on Friday, 1 March 2024, 1:30 in the afternoon.
class CalendarTest : public testing::Test {
 protected:
    CalendarTest() {
        restartProcess();
        region().locale = "en_US";
        region().timeZone = "America/New_York";
        mainQueue().useTestClock(now.since1970());
    }
    ~CalendarTest() override { restartProcess(); }

    Date now = at("2024-03-01T13:30:00-05:00");

    static Date at(const char* text) { return Date::parse(text).value(); }
};

TEST_F(CalendarTest, WritesDatesAsPeopleReadThem) {
    EXPECT_EQ(now.weekDayString(), "Fri, 3/1");
    EXPECT_EQ(now.getTimeString(), "1:30 PM");
    EXPECT_EQ(now.monthDayYearString(), "3/1/2024");
    EXPECT_EQ(now.monthDayYearDashedString(), "03-01-2024");
    EXPECT_EQ(now.mediumString(), "Mar 1, 2024");
    EXPECT_EQ(now.longString(), "March 1, 2024");
    EXPECT_EQ(now.clientTime(), "2024-03-01T13:30:00-05:00");
    EXPECT_EQ(at("2024-12-31T12:00:00-05:00").monthYearString(), "12/24");
    region().locale = "de_DE";
    EXPECT_EQ(now.longString(), "1. März 2024");
    EXPECT_EQ(now.dateAndTime(), "Mar 1, 2024 1:30 PM");
    EXPECT_EQ(DateFormatter("M/d/yyyy").date("3/1/2024"), now.addDays(0) - 13.5 * 3600);
    EXPECT_EQ(DateFormatter("M/d/yyyy").date("3/1/2024 or so"), std::nullopt);
    EXPECT_EQ(DateFormatter("M/d/yyyy").date("2/30/2024"), std::nullopt);
}

TEST_F(CalendarTest, CountsInUnitsOfDifferentLength) {
    auto here = Calendar::current();
    EXPECT_EQ(here.add(1, CalendarUnit::month, at("2024-01-31T12:00:00-05:00")),
              at("2024-02-29T12:00:00-05:00"));
    // Summer time begins on 10 March: that day has 23 hours.
    EXPECT_EQ(at("2024-03-09T12:00:00-05:00").addDays(1), at("2024-03-10T12:00:00-04:00"));
    EXPECT_EQ(here.startOfDay(at("2024-03-10T23:00:00-04:00")), at("2024-03-10T00:00:00-05:00"));
    EXPECT_EQ(here.wholeDays(at("2024-03-09T23:59:00-05:00"), at("2024-03-11T00:01:00-04:00")), 2);
    EXPECT_EQ(here.wholeDays(now, now.addDays(-3)), -3);
    EXPECT_EQ(here.daysInMonth(2023, 2), 28);
    EXPECT_TRUE(now.isLeapYear());
    EXPECT_FALSE(now.addYears(1).isLeapYear());
    EXPECT_TRUE(at("2024-03-02T04:59:59Z").isDateToday());
    EXPECT_FALSE(at("2024-03-02T05:00:00Z").isDateToday());
    EXPECT_EQ(Date::of({}, {}, 2006), at("2006-03-01T00:00:00-05:00"));
    EXPECT_EQ(Date::of(5, 7, 1990).get(CalendarUnit::month), 7);
}

TEST_F(CalendarTest, TellsElapsedTime) {
    struct {
        double secondsAgo;
        const char *elapsed, *fromNow;
    } cases[] = {
        {-3600, "now", "1h"},
        {299, "now", "0h"},
        {300, "5m ago", "0h"},
        {2 * 3600, "2h ago", "2h"},
        {86400, "1d ago", "1d 0h"},
        {90000, "1d ago", "1d 1h"},
        {10 * 86400, "10d ago", "10d 0h"},
        {40 * 86400, "1mo ago", "40d 0h"},
        {800 * 86400., "2y ago", "800d 0h"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ((now - c.secondsAgo).elapsedInterval(), c.elapsed) << c.secondsAgo;
        EXPECT_EQ((now - c.secondsAgo).timeFromNow(), c.fromNow) << c.secondsAgo;
    }
    process().part<LocalizedTexts>().byEnglish["%@ ago"] = "vor %@";
    EXPECT_EQ((now - 300).elapsedInterval(), "vor 5m");
}

TEST_F(CalendarTest, WritesDurations) {
    EXPECT_EQ(durationText(5, CalendarUnit::minute), "5 min");
    EXPECT_EQ(durationText(2, CalendarUnit::hour), "2 hr");
    EXPECT_EQ(durationText(3 * 86400), "3 days");
    EXPECT_EQ(durationText(10 * 86400), "1 wk, 3 days");
    EXPECT_EQ(durationText(0), "0 sec");
    EXPECT_EQ(durationText(3 * 86400, DurationStyle::narrow), "3d");
}
