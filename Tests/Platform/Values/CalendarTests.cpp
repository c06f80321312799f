/*
 * Checks how dates and durations are written and read, how a calendar counts across months and
 * clock changes, and how the person's time zone is found and followed. The results depend on the
 * region and the clock, which are shared by the whole process, so the fixture fixes both and
 * restarts the process state before and after each test. Tests that need another place change the
 * region or the TZ variable themselves.
 */
#include "Platform/Values/Calendar.hpp"

#include <gtest/gtest.h>
#include <stdlib.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Device/Devices.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Values/DateText.hpp"
#include "Platform/Values/Duration.hpp"
#include "Platform/Values/Region.hpp"

using namespace platform;

// A person in New York on Friday, 1 March 2024, 1:30 in the afternoon.
class CalendarTest : public testing::Test {
 protected:
    CalendarTest() {
        restartProcess();
        region().locale = "en_US";
        region().timeZone = "America/New_York";
        // The date is a member with an initializer, so it is already set when this body runs.
        mainQueue().useTestClock(now.since1970());
    }
    ~CalendarTest() override { restartProcess(); }

    Date now = at("2024-03-01T13:30:00-05:00");

    static Date at(const char* text) { return Date::parse(text).value(); }
};

TEST_F(CalendarTest, WritesAndReadsDatesAsPeopleDo) {
    EXPECT_EQ(dateText(now, "EEE, M/d h:mm a"), "Fri, 3/1 1:30 PM");
    EXPECT_EQ(dateText(now, "medium"), "Mar 1, 2024");
    EXPECT_EQ(dateText(now, "long"), "March 1, 2024");
    // The same moment is six hours later on the clock in Berlin. A locale given with the call
    // changes the language only, so the time there is still 7:30 PM.
    region() = {"de_DE", "Europe/Berlin"};
    EXPECT_EQ(dateText(now, "long"), "1. März 2024");
    EXPECT_EQ(dateText(now, "MMM d, yyyy h:mm a", "en_US_POSIX"), "Mar 1, 2024 7:30 PM");
    EXPECT_EQ(dateFromText("3/1/2024", "M/d/yyyy"), at("2024-03-01T00:00:00+01:00"));
    // Nothing is guessed: empty text, a remainder behind the date, a day that does not exist and
    // plain words all give no date.
    for (const char* text : {"", "3/1/2024 or so", "2/30/2024", "soon"}) {
        EXPECT_EQ(dateFromText(text, "M/d/yyyy"), std::nullopt) << text;
    }
    EXPECT_EQ(dateFromText("8:00:00.250000", "H:mm:ss.SSSSSS"), dateFromText("8:00:00.25", "H:mm:ss.SSSSSS"));
    EXPECT_EQ(dateFromText("8:00:00." + std::string(35, '0'), "H:mm:ss.SSSSSS"), std::nullopt);
}

TEST_F(CalendarTest, CountsInUnitsOfDifferentLength) {
    // January has a 31st and February does not, so a month later means the last day of February,
    // the 29th in 2024.
    auto here = Calendar::current();
    EXPECT_EQ(here.add(1, CalendarUnit::month, at("2024-01-31T12:00:00-05:00")),
              at("2024-02-29T12:00:00-05:00"));
    // Summer time begins on 10 March: that day has 23 hours.
    Date before = at("2024-03-09T12:00:00-05:00");
    EXPECT_EQ(here.add(1, CalendarUnit::day, before), at("2024-03-10T12:00:00-04:00"));
    EXPECT_EQ(here.startOfDay(at("2024-03-10T23:00:00-04:00")), at("2024-03-10T00:00:00-05:00"));
    // A 31st of April runs over into May, unlike the added month above, which stops at the month's
    // end.
    EXPECT_EQ(here.startOfDay(2024, 4, 31), at("2024-05-01T00:00:00-04:00"));
    // Counts the midnights between the two, not the hours: only 23 hours and 2 minutes pass here,
    // yet it is two days.
    EXPECT_EQ(here.wholeDays(at("2024-03-09T23:59:00-05:00"), at("2024-03-11T00:01:00-04:00")), 2);
    EXPECT_EQ(here.wholeDays(now, now - 60 * 3600), -2);
    EXPECT_EQ(here.daysInMonth(2023, 2), 28);
    EXPECT_EQ(here.get(CalendarUnit::month, now), 3);
    // In New York this is one second before midnight, and the next line is midnight itself.
    EXPECT_TRUE(here.isSameDay(now, at("2024-03-02T04:59:59Z")));
    EXPECT_FALSE(here.isSameDay(now, at("2024-03-02T05:00:00Z")));
    EXPECT_EQ(here.offset(now), -5 * 3600);
}

// Where the system says that it is, until the test ends.
struct SystemsTimeZone {
    ~SystemsTimeZone() {
        // An empty value stands for a variable that was not set, so it is removed again.
        before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), true);
        Region();  // tells the system's clock as well
    }
    void set(const char* name) { setenv("TZ", name, true); }

    const std::string before = getenv("TZ") ? getenv("TZ") : "";
};

TEST_F(CalendarTest, FindsThePersonsTimeZoneHoweverTheSystemNamesIt) {
    SystemsTimeZone system;
    // The last one is a link, as /etc/localtime is.
    for (const char* name :
         {"America/New_York", ":/usr/share/zoneinfo/America/New_York", ":/usr/share/zoneinfo/US/Eastern"}) {
        system.set(name);
        EXPECT_EQ(Region().timeZone, "America/New_York") << name;
    }
}

TEST_F(CalendarTest, FollowsThePersonOnAJourney) {
    SystemsTimeZone system;
    registerDevices(false);
    // Becoming active is the moment at which the zone is looked up again. Both the clock time and
    // the start of the day must follow: midnight moves from 05:00 to 08:00 in UTC.
    const auto timeBackInTheGame = [&] {
        notificationCentre().post(Notification::sceneDidActivate);
        return dateText(now, "h:mm a") + Calendar::current().startOfDay(now).toISO8601();
    };
    EXPECT_EQ(timeBackInTheGame(), "1:30 PM2024-03-01T05:00:00Z");
    system.set("America/Los_Angeles");
    EXPECT_EQ(timeBackInTheGame(), "10:30 AM2024-03-01T08:00:00Z");
}

TEST_F(CalendarTest, WritesDurations) {
    EXPECT_EQ(durationText(5, CalendarUnit::minute), "5 min");
    EXPECT_EQ(durationText(2, CalendarUnit::hour), "2 hr");
    EXPECT_EQ(durationText(5, CalendarUnit::minute, DurationStyle::narrow), "5m");
    EXPECT_EQ(durationText(1, CalendarUnit::month, DurationStyle::narrow), "1mo");
    EXPECT_EQ(durationText(3 * 86400), "3 days");
    // Ten days are split into a week of seven and three more, while a duration of nothing still
    // gets a unit.
    EXPECT_EQ(durationText(10 * 86400), "1 wk, 3 days");
    EXPECT_EQ(durationText(0), "0 sec");
}
