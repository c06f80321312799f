#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// Where players choose their birth date on wheels.
struct BirthDateField : Component<BirthDateField> {
    std::optional<std::string> label = {};
    std::string placeholder;
    Binding<std::optional<Date>> birthDate;
    bool showError = false;

    View body(Context& context) const;
};

}  // namespace corvane
