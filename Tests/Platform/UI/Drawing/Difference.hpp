#pragma once

#include <algorithm>
#include <cstdlib>

#include "Platform/UI/Drawing/Surface.hpp"

namespace platform {

// The largest of any channel in any pixel, of two pictures of one size.
inline int difference(const Surface& a, const Surface& b) {
    int largest = 0;
    for (int y = 0; y < a.height(); ++y) {
        auto* left = reinterpret_cast<const std::uint8_t*>(a.pixels()) + y * a.stride();
        auto* right = reinterpret_cast<const std::uint8_t*>(b.pixels()) + y * b.stride();
        for (int x = 0; x < a.width() * 4; ++x) largest = std::max(largest, std::abs(left[x] - right[x]));
    }
    return largest;
}

}  // namespace platform
