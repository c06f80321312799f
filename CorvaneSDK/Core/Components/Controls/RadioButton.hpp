#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Marks for what is chosen, alone and with a text. The row around them takes the taps.

struct RadioButton : Component<RadioButton> {
    bool selected;

    View body(Context& context) const;
};

struct CheckCircle : Component<CheckCircle> {
    bool selected;

    View body(Context& context) const;
};

struct RadioButtonView : Component<RadioButtonView> {
    bool isSelected;
    std::string titleText;

    View body(Context& context) const;
};

struct BulletPointView : Component<BulletPointView> {
    Binding<bool> isSelected;
    std::string titleText;

    View body(Context& context) const;
};

// What is chosen now, with an arrow; a tap leaves whatever field is being filled in and opens the choice.
struct DropDownClearView : Component<DropDownClearView> {
    std::string title;
    Action action;

    View body(Context& context) const;
};

}  // namespace corvane
