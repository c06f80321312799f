#pragma once

#include <string>

#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

// What a person does to a screen, in points of that screen.

struct PointerEvent {
    enum class Phase : unsigned char { down, move, up, cancel };
    Phase phase = Phase::down;
    Point position;
    // Down at the same place so soon after the last time that one thing may be meant by both.
    bool again = false;
};

// The content follows the delta: positive y brings up what lies above.
struct ScrollEvent {
    Point position;
    Point delta;
};

struct PinchEvent {
    enum class Phase : unsigned char { change, end };
    Phase phase = Phase::change;
    Point position;
    double scale = 1;  // since the fingers came down
};

enum class Key : unsigned char {
    character,  // only with a modifier: plain ones arrive as text
    enter,
    space,  // only while nobody types
    tab,
    escape,
    backspace,
    forwardDelete,
    left,
    right,
    up,
    down,
    home,
    end,
};
struct KeyEvent {
    Key key = Key::character;
    char character = 0;
    bool shift = false;
    bool control = false;
};

// Typed text; what an input method is still composing is replaced by the next event.
struct TextEvent {
    std::string text;
    bool composing = false;
};

}  // namespace platform
