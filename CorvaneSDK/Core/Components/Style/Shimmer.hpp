#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// While the data of a card or a list is on its way: grey blocks in place of its texts and pictures, and a light
// that passes over them. card.apply(shimmer, model->loading())
View shimmer(const View& view, bool active);

// Only the light.
View shimmeringOverlay(const View& view);

}  // namespace corvane
