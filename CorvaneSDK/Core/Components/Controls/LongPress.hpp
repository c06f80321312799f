#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Acts once the finger has rested there for a second; meanwhile the view grows a little:
// card.apply(corvaneLongPress, [=] { model->remove(); })
View corvaneLongPress(const View& view, const Action& onEnded);

}  // namespace corvane
