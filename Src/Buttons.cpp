/*
 * Paints a button anew on each call, from its fill to the centred word, and keeps no state.
 */
#include "Src/Buttons.hpp"

#include <algorithm>

#include "Src/Engine.hpp"

using namespace platform;

void DrawButton(Canvas& canvas, const Rect& frame, const Color& color, const std::string& word) {
    const auto shape = [&](double inset) {
        // The radius shrinks with the inset, so that the rim runs parallel to the edge: at a
        // height of 40 it is 12 outside and 11 for the rim.
        return Path::roundedRectangle(frame.inset(inset), std::min(12.0, frame.height / 2) - inset);
    };
    canvas.fill(shape(0), color);
    const bool isUnderMouse = frame.contains(engine().pointer);
    if (isUnderMouse) canvas.fill(shape(0), Color::white.opacity(0.12));
    canvas.stroke(shape(1), Color::white.opacity(isUnderMouse ? 0.9 : 0.16), {.width = 2});
    const auto text = Paragraph::shape(
        {{.text = word}}, {.font = {.family = "Marvin-Round", .size = std::min(26.0, frame.height / 2)}});
    canvas.text(text, frame.origin() + Alignment::center.place(text->size(), frame.size()), Color::white);
}
