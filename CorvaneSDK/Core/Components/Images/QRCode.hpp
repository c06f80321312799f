#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A link that another phone can read from the screen.
struct QRCode : Component<QRCode> {
    std::string url;
    Color backgroundColor = Color::white;
    Color foregroundColor = Color::black;

    View body(Context& context) const;
};

}  // namespace corvane
