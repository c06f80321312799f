#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// On which side of a wheel an arrow points at the chosen option.
enum class PickerPositionIndicatorStyle { left, right, none };

// The wheel itself, which knows its options by their number only.
struct Wheel : Component<Wheel> {
    int count;
    int selected;  // -1 while the selection is none of the options
    Closure<void(int)> select;
    Closure<View(int index, bool selected)> content;
    int numberOfVisibleItems;
    PickerPositionIndicatorStyle positionIndicatorStyle;
    bool showError;

    View body(Context& context) const;
};

// A column of options that the player turns until the right one stands in the middle.
template <class Option>
struct PickerWheel : Component<PickerWheel<Option>> {
    std::vector<Option> options;
    Binding<Option> selection;
    int numberOfVisibleItems = 5;
    PickerPositionIndicatorStyle positionIndicatorStyle = PickerPositionIndicatorStyle::left;
    bool showError = false;
    Closure<View(const Option& option, bool selected)> content;

    View body(Context&) const {
        auto found = std::ranges::find(options, selection());
        return Wheel{
            .count = int(options.size()),
            .selected = found == options.end() ? -1 : int(found - options.begin()),
            .select = [this](int index) { selection = options[std::size_t(index)]; },
            .content = [this](int index,
                              bool selected) { return content(options[std::size_t(index)], selected); },
            .numberOfVisibleItems = numberOfVisibleItems,
            .positionIndicatorStyle = positionIndicatorStyle,
            .showError = showError,
        };
    }
};

// Shows a wheel in front of the screen while the flag is set. Leaving keeps what was chosen last.
//
//     auto open = context.state(false);
//     auto days = context.state(7);
//     auto row = [](int count, bool) { return text(std::to_string(count)); };
//     auto wheel = [=] { return PickerWheel<int>{.options = {1, 7, 30}, .selection = days, .content = row}; };
//     text("Period").apply(PickerWheelOverlay{.title = "Days", .isPresented = open, .wheel = wheel});
struct PickerWheelOverlay {
    std::string title;
    Binding<bool> isPresented;
    Closure<View()> wheel;
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
