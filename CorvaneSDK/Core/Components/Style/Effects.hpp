#pragma once

#include <string>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Changes the look of any view: title.apply(hidden, !model->ready())

// Half there, so that people see that it can't be used.
View paleWhenDisabled(const View& view);
// Paler than what people must read, and meant to be: the options of a wheel beside the chosen one.
View faded(const View& view, double opacity);
struct Faded {  // in the surroundings of what is
    bool operator==(const Faded&) const = default;
};
// Keeps its room.
View hidden(const View& view, bool hidden);
// Pictures take the gradient, too.
View gradientForeground(const View& view, const Gradient& gradient);
// Something behind an empty field. Its room stays when it goes.
View placeholder(const View& view, bool shown, const View& placeholder,
                 Alignment alignment = Alignment::leading);
// The last points before the lower edge are lost in it.
View fadeOutBottom(const View& view, double fadeLength);
// A whole screen on its usual ground, which reaches up to the edges.
View onScreenGround(const View& screen);
View onFloodlitGround(const View& screen);  // the same, lit from above
// With a ground and a light of its own.
View floodlit(const View& screen, const Color& ground, const Color& light);

}  // namespace corvane
