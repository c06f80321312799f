#pragma once

#include <string>

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// Light text on the screen's own ground, for frames that are drawn around it.
struct CorvaneTextField : Component<CorvaneTextField> {
    std::string titleKey;
    FieldText text;
    Closure<void(bool editing)> onEditingChanged = {};

    View body(Context& context) const;
};

}  // namespace corvane
