/*
 * Turns the chosen time period into what each side needs: a capitalised title for the player and
 * the API's own enum for requests. The selector is a button that shows the current title and opens
 * a wheel over all periods. The choice lives in the caller's binding, which the wheel gets as its
 * selection, so the selector keeps nothing but whether the wheel is open.
 */
#include "CorvaneSDK/Core/Screens/Stats/TimePeriod.hpp"

#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

std::string title(TimePeriodFilter period) {
    // The result is also what the views below hand to localized, so a changed raw value changes
    // the text that is looked up: "all time" gives "ALL TIME".
    return uppercased(rawValue(period));
}

// There is no default case, so a new period needs a case here as well as a text in rawValues.
GraphSchema::AllowedTimePeriods allowedTimePeriod(TimePeriodFilter period) {
    using enum GraphSchema::AllowedTimePeriods;
    switch (period) {
        case TimePeriodFilter::week:
            return week;
        case TimePeriodFilter::month:
            return month;
        case TimePeriodFilter::year:
            return year;
        case TimePeriodFilter::allTime:
            return allTime;
    }
}

View TimePeriodSelector::body(Context& context) const {
    auto showPickerWheelSheet = context.state(false);
    const auto wheel = [this] {
        return PickerWheel<TimePeriodFilter>{
            .options = {allCases<TimePeriodFilter>.begin(), allCases<TimePeriodFilter>.end()},
            .selection = selectedPeriod,
            .numberOfVisibleItems = 7,
            .content = [](TimePeriodFilter period, bool) { return text(localized(title(period))); },
        };
    };
    const View label = hstack({.spacing = 8},
                              {
                                  text(localized(title(selectedPeriod()))).font(CorvaneFont::h8).lineLimit(1),
                                  image("drop_down_arrow").resizable().tinted().frame(8, 5),
                              })
                           .padding(Edge::vertical, 8)
                           .contentShape();
    return button(label, [=] { showPickerWheelSheet = true; })
        .accessibilityIdentifier("time_period")
        .apply(
            PickerWheelOverlay{.title = "Time Period", .isPresented = showPickerWheelSheet, .wheel = wheel});
}

}  // namespace corvane
