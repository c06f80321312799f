#pragma once

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Color.hpp"

namespace platform {

// How well one colour can be read on another, from 1 to 21.
inline double contrast(const Color& text, const Color& ground, ColorScheme scheme) {
    auto luminance = [&](const Color& color) {
        auto linear = [](double part) {
            return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
        };
        const auto& c = color.in(scheme);
        return 0.2126 * linear(c.red) + 0.7152 * linear(c.green) + 0.0722 * linear(c.blue);
    };
    double a = luminance(text), b = luminance(ground);
    return (std::max(a, b) + 0.05) / (std::min(a, b) + 0.05);
}

}  // namespace platform
