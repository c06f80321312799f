/*
 * Checks reading and writing of internet date-times and the link between Date::now and the main
 * queue's clock. A Date counts seconds from the start of 2001 in UTC, negative before that, and
 * offsets only change how an instant is written.
 */
#include "Platform/Values/Date.hpp"

#include <gtest/gtest.h>

#include <cmath>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"

using namespace platform;

TEST(DateTest, ReadsInternetDateTimes) {
    // An empty number means that the text is refused. With an offset of -05:30, 23:59:59 is
    // 05:29:59 UTC on the next day, 23401 seconds before noon: 730987200 - 23401 = 730963799.
    struct {
        const char* text;
        std::optional<double> since2001;
    } cases[] = {
        {"2001-01-01T00:00:00Z", 0},
        {"2024-03-01T12:00:00Z", 730987200},
        {"2024-03-01T13:00:00+01:00", 730987200},
        {"2024-03-01T12:00:00.250Z", 730987200.25},
        {"2024-02-29T23:59:59-05:30", 730963799 + 0.0},
        {"1969-12-31T00:00:00Z", -978393600},
        {"2024-03-01 12:00:00Z", {}},
        {"2024-03-01T12:00:00", {}},
        {"2024-03-01", {}},
        {"2023-02-29T12:00:00Z", {}},
        {"2024-13-01T12:00:00Z", {}},
        {"2024-03-01T24:00:00Z", {}},
        {"2024-03-01T12:00:00.Z", {}},
        {"2024-03-01T12:00:00Z ", {}},
        {"2024-3-1T12:00:00Z", {}},
        {"2024-03-01T12:00:00+0100", {}},
        {"", {}},
    };
    for (const auto& [text, since2001] : cases) {
        auto date = Date::parse(text);
        EXPECT_EQ(date ? std::optional(date->sinceReference()) : std::nullopt, since2001) << text;
    }
    // Without a second argument a fraction is optional; none forbids it and milliseconds demands
    // it.
    EXPECT_FALSE(Date::parse("2024-03-01T12:00:00.250Z", SecondFraction::none));
    EXPECT_FALSE(Date::parse("2024-03-01T12:00:00Z", SecondFraction::milliseconds));
}

TEST(DateTest, WritesInternetDateTimes) {
    Date date = *Date::parse("2024-03-01T12:00:00.250Z");
    EXPECT_EQ(date.toISO8601(), "2024-03-01T12:00:00Z");
    EXPECT_EQ(date.toISO8601(SecondFraction::milliseconds), "2024-03-01T12:00:00.250Z");
    EXPECT_EQ(date.toISO8601(SecondFraction::milliseconds, 3600), "2024-03-01T13:00:00.250+01:00");
    EXPECT_EQ(date.toISO8601(SecondFraction::none, -5 * 3600 - 1800), "2024-03-01T06:30:00-05:30");
    // Goes down to the earlier second, not toward zero.
    EXPECT_EQ(Date(-0.5).toISO8601(), "2000-12-31T23:59:59Z");
    // Instants beyond the years 0000 to 9999 are held at the nearest end.
    EXPECT_EQ(Date(1e300).toISO8601(), "9999-12-31T23:59:59Z");
    EXPECT_EQ(Date(-1e15).toISO8601(), "0000-01-01T00:00:00Z");
    EXPECT_EQ(Date(std::nan("")).toISO8601(SecondFraction::milliseconds, 3600), "");
}

TEST(DateTest, NowFollowsTheMainQueue) {
    restartProcess();
    // The test clock counts from 1970, and 978307200 is the start of 2001 on that scale, hence
    // Date(0).
    mainQueue().useTestClock(978307200);
    EXPECT_EQ(Date::now(), Date(0));
    mainQueue().advance(90);
    EXPECT_EQ(Date::now() - Date(0), 90);
    restartProcess();
}
