#pragma once

#include "Platform/UI/Drawing/Font.hpp"

namespace diamondel {

// The game's own lettering, for what the app shows beside it.
inline platform::Font marvinRound(double size) {
    return {.family = "Marvin-Round", .size = size};
}
inline platform::Font chubbyGothic(double size) {
    return {.family = "Chubby Gothic", .size = size};
}
inline platform::Font astronautCity(double size) {
    return {.family = "astronaut_city", .size = size};
}
inline platform::Font arcena(double size) {
    return {.family = "ARCENA", .size = size};
}

}  // namespace diamondel
