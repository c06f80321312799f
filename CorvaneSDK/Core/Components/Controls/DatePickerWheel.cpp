/*
 * Builds a date picker out of up to three wheels that turn the parts of one bound date. The body
 * settles the permitted span first, then makes each wheel from a pointer to the part of
 * CalendarDay it stands for. A turn reads the selection afresh, replaces that part, fits the day
 * to its month and the date to the span, and writes the result back. The wheels share nothing but
 * the selection, so a turn of the month or year also changes how many days the day wheel offers.
 */
#include "CorvaneSDK/Core/Components/Controls/DatePickerWheel.hpp"

#include <algorithm>
#include <numeric>
#include <string>

#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

// Both ends are included, so 3 to 5 gives three numbers. A last below first gives an empty list.
static std::vector<int> numbers(int first, int last) {
    std::vector<int> all(std::size_t(std::max(0, last - first + 1)));
    std::iota(all.begin(), all.end(), first);
    return all;
}

// The year only completes the date; the pattern prints nothing but the short month name.
static std::string monthName(int month) {
    static constexpr DateFormatter shortName{"LLL"};
    return uppercased(shortName(CalendarDay{.year = 2020, .month = month}.start()));
}

View DatePickerWheel::body(Context&) const {
    // The lower end is settled first and then bounds the upper one, because std::clamp needs its
    // limits in order. If from is later than through, both ends fall on from.
    Date first = CalendarDay{.year = 1900}.start(), last = CalendarDay{2100, 12, 31}.start();
    first = std::clamp(range.from.value_or(first), first, last);
    last = std::clamp(range.through.value_or(last), first, last);
    CalendarDay chosen = CalendarDay::of(selection());

    auto wheel = [=, this](Components component, int CalendarDay::* part, const std::vector<int>& options,
                           const std::string& identifier) {
        // The list decides whether a wheel is there, not where: its order has no effect on the
        // stack below.
        if (!std::ranges::count(displayedComponents, component)) return View();
        auto write = [=, this](int number) {
            CalendarDay day = CalendarDay::of(selection());
            day.*part = number;
            // The day must exist in its new month before a date is made of it: January 31 turned
            // to February 2023 becomes February 28.
            day.day = std::min(day.day, daysInMonth(day.month, day.year));
            // A turn out of the span lands on its nearer end and may move other wheels too. If the
            // span ends on June 10, May 20 turned to June becomes June 10.
            selection = CalendarDay::of(std::clamp(day.start(), first, last)).start();
        };
        return View(PickerWheel<int>{
                        .options = options,
                        .selection = {[this, part] { return CalendarDay::of(selection()).*part; }, write},
                        .numberOfVisibleItems = 7,
                        .positionIndicatorStyle = PickerPositionIndicatorStyle::none,
                        .content =
                            [component](int number, bool) {
                                return text(component == Components::month ? monthName(number)
                                                                           : std::to_string(number));
                            }})
            .accessibilityIdentifier(identifier);
    };
    using enum Components;
    // The month wheel offers twelve months even where the span leaves some out; the clamp in write
    // brings such a choice back.
    return hstack(
               {.spacing = 10},
               {
                   image("picker_wheel_arrow").resizable().scaledToFit().frame(12, 20),
                   hstack(
                       {.spacing = 25},
                       {
                           wheel(month, &CalendarDay::month, numbers(1, 12), "corvane_date_picker_month"),
                           wheel(day, &CalendarDay::day, numbers(1, daysInMonth(chosen.month, chosen.year)),
                                 "corvane_date_picker_day"),
                           wheel(year, &CalendarDay::year,
                                 numbers(CalendarDay::of(first).year, CalendarDay::of(last).year),
                                 "corvane_date_picker_year"),
                       }),
               })
        .frame({.maxWidth = infinity})
        .accessibilityIdentifier("corvane_date_picker");
}

// A leap day gives the day wheel 29 options, and the open lower end lets the years begin at 1900.
static const Preview datePicker("Date picker", [] {
    auto birthday = Binding<Date>::constant(CalendarDay{1992, 2, 29}.start());
    return previewScreen({text("The screen behind it")})
        .apply(PickerWheelOverlay{
            .title = "Date of Birth", .isPresented = Binding<bool>::constant(true), .wheel = [birthday] {
                return DatePickerWheel{.selection = birthday, .range = {.through = Date::now()}};
            }});
});

}  // namespace corvane
