#pragma once

#include <optional>
#include <vector>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Professional games side by side, to choose one.
struct SYWScheduleSelector : Component<SYWScheduleSelector> {
    std::optional<std::vector<Schedule>> schedules;  // none while they load
    Binding<std::optional<Schedule>> selectedSchedule;

    View body(Context& context) const;
};

}  // namespace corvane
