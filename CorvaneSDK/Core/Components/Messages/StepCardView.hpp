#pragma once

#include <string>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/UUID.hpp"

namespace corvane {

using namespace platform;

// One step of an instruction, on a card of fixed size.
struct StepCardView : Component<StepCardView> {
    struct Step {
        UUID id = UUID::random();
        std::string step;  // "1"
        std::string text;
    };
    Step step;

    View body(Context& context) const;
};

}  // namespace corvane
