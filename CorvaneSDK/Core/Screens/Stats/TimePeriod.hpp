#pragma once

#include "GeneratedAPI/Enums.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/UI/View.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace corvane {

using namespace platform;

// How far back statistics reach.
enum class TimePeriodFilter : uint8_t { week, month, year, allTime };
constexpr auto rawValues(TimePeriodFilter) {
    return std::array<std::string_view, 4>{"week", "month", "year", "all time"};
}
std::string title(TimePeriodFilter period);  // "ALL TIME"
GraphSchema::AllowedTimePeriods allowedTimePeriod(TimePeriodFilter period);

// Shows the period, and lets the player turn a wheel to another one.
struct TimePeriodSelector : Component<TimePeriodSelector> {
    Binding<TimePeriodFilter> selectedPeriod;

    View body(Context& context) const;
};

}  // namespace corvane
