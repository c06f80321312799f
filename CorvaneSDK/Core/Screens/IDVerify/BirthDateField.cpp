/*
 * Shows the birth date in a drop-down field and lets the player change it on wheels. The wheels
 * work on the same date through a binding that stands in while none is chosen.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDateField.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"
#include "CorvaneSDK/Core/Components/Controls/DatePickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

namespace corvane {

View BirthDateField::body(Context& context) const {
    const auto showsWheels = context.state(false);
    // Without a date the wheels start eighteen years before today; what they set goes straight to
    // birthDate.
    const Binding<Date> seen{[this] { return birthDate().value_or(addYears(Date::now(), -18)); },
                             [this](Date date) { birthDate = date; }};
    const auto choose = [=, this] {
        birthDate = seen();  // what the wheels show is chosen, also when nobody turns them
        showsWheels = true;
    };
    // The range ends now, as nobody is born later.
    const auto wheels = [=] { return DatePickerWheel{.selection = seen, .range = {.through = Date::now()}}; };
    return CorvaneDropDownField{.label = label,
                                .placeholder = placeholder,
                                .value = birthDate() ? DateFormatter::monthDayYear(*birthDate()) : "",
                                .showError = showError,
                                .action = choose}
        .apply(PickerWheelOverlay{.title = "Date of Birth", .isPresented = showsWheels, .wheel = wheels});
}

}  // namespace corvane
