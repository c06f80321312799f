#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// More words for views: title.apply(hidden, !model->ready())

// Keeps its room.
View hidden(const View& view, bool hidden);
// Pictures take the gradient, too.
View gradientForeground(const View& view, const Gradient& gradient);
// Something behind an empty field. Its room stays when it goes.
View placeholder(const View& view, bool shown, const View& placeholder,
                 Alignment alignment = Alignment::leading);
// The last points before the lower edge are lost in it.
View fadeOutBottom(const View& view, double fadeLength);
// Where on the screen it appeared.
View geometryGetter(const View& view, const Binding<Rect>& rect);

}  // namespace corvane
