#pragma once

#include "Platform/UI/Views.hpp"

namespace diamondel {

// The board on which the panels beside the game stand.
inline platform::View gameCard(const platform::View& content) {
    using namespace platform;
    return content.background(roundedRectangle(8)
                                  .fill(Color(0.05, 0.25, 0.20))
                                  .overlay(roundedRectangle(8).strokeBorder(Color::white, 3)));
}

}  // namespace diamondel
