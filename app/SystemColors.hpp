#pragma once

#include "Platform/UI/Drawing/Color.hpp"

// What alerts, banners and gates take from the phone instead of the game. All of it can be read.
inline constexpr platform::Color accent =
    platform::Color::of(platform::Color(0x0063D1), platform::Color(0x4DA3FF));
inline constexpr platform::Color accentGround(0x0069E0);  // below white letters
inline constexpr platform::Color quiet =
    platform::Color::of(platform::Color(0x6C6C70), platform::Color(0x98989D));
