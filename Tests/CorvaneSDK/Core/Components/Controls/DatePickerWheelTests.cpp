/*
 * Drags the wheels of a date picker and checks the date it writes back. The picker is bound to the
 * birthday of a Person, which begins on 31 January 1992. The first two tests turn wheels by whole
 * options and compare the stored date with what stands in the middle of the picker. Their turns
 * build on each other, so their order matters.
 */
#include "CorvaneSDK/Core/Components/Controls/DatePickerWheel.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class DatePickerTest : public ScreenTest {
 protected:
    struct Person : ObservableObject {
        Published<Date> birthday{this, CalendarDay{1992, 1, 31}.start()};
    };

    // Turns a wheel by so many options.
    void turn(const std::string& part, int options) {
        // A drag upwards, hence the minus, leads to later options. 0.8 of an item's height per
        // option is enough, as the wheel then comes to rest on a whole one.
        drag("corvane_date_picker_" + part, {0, -0.8 * options * frame("selected_wheel_item").height});
        advance(1);
    }
    // The date and what stands on the wheels.
    void expectBirthday(const CalendarDay& day, const std::string& monthName) {
        EXPECT_EQ(person->birthday(), day.start()) << DateFormatter::yearMonthDay(person->birthday());
        double middle = frame("corvane_date_picker").center().y;
        for (const std::string& part : {monthName, std::to_string(day.day), std::to_string(day.year)})
            EXPECT_NEAR(frame(part).center().y, middle, 1) << part;
    }
    std::shared_ptr<Person> person = make<Person>();
};

TEST_F(DatePickerTest, ADayIsNeverBeyondTheEndOfItsMonth) {
    show(DatePickerWheel{.selection = person->birthday});
    turn("month", 1);
    expectBirthday({1992, 2, 29}, "FEB");
    // 1993 is no leap year, so the 29th has to become the 28th.
    turn("year", 1);
    expectBirthday({1993, 2, 28}, "FEB");
}

TEST_F(DatePickerTest, TheDateStaysWithinItsRange) {
    // The limit lies an hour into 15 March, so the start of that day, which the picker writes, is
    // still within the range.
    Date last = CalendarDay{1992, 3, 15}.start() + 3600;
    show(DatePickerWheel{.selection = person->birthday, .range = {.through = last}});
    EXPECT_FALSE(shows("1993"));
    turn("month", 2);
    expectBirthday({1992, 3, 15}, "MAR");
    // The day stays the 15th here; the 31st from before the cut does not come back.
    turn("month", -1);
    expectBirthday({1992, 2, 15}, "FEB");
}

TEST_F(DatePickerTest, ShowsOnlyTheWheelsThatAreAskedFor) {
    using enum DatePickerWheel::Components;
    show(DatePickerWheel{.selection = person->birthday, .displayedComponents = {year, month}});
    EXPECT_FALSE(shows("corvane_date_picker_day"));
    // The year is named first above, yet the month has to stand to its left.
    EXPECT_LT(frame("corvane_date_picker_month").x, frame("corvane_date_picker_year").x);
}

}  // namespace corvane
