#pragma once

#include <optional>
#include <vector>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// The first and the last day that may be chosen. The years 1900 to 2100 bound them anyway.
struct DateRange {
    std::optional<Date> from = {};
    std::optional<Date> through = {};
};

// A day on wheels for month, day and year. Each turn of a wheel writes the start of the day that is seen then.
// In front of a screen it stands in a PickerWheelOverlay.
struct DatePickerWheel : Component<DatePickerWheel> {
    enum class Components { day, month, year };

    Binding<Date> selection;
    DateRange range = {};
    std::vector<Components> displayedComponents = {Components::month, Components::day, Components::year};

    View body(Context& context) const;
};

}  // namespace corvane
