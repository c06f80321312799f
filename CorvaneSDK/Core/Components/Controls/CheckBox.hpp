#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/Values/Fields.hpp"

namespace corvane {

struct CheckBoxView : Component<CheckBoxView> {
    Binding<bool> checked;
    Action action = {};  // after each tap

    View body(Context& context) const;
};

// A check box with its text; a tap on either counts.
struct CheckBoxOptionView : Component<CheckBoxOptionView> {
    std::string text;
    Binding<bool> checked;
    CorvaneFont font;
    double minimumScale = 0.9;

    View body(Context& context) const;
};

// Options are the same when they are called the same.
struct CheckBoxGridOption {
    std::string id;
    std::string title;

    friend bool operator==(const CheckBoxGridOption& a, const CheckBoxGridOption& b) {
        return equalBy(&CheckBoxGridOption::title, a, b);
    }
};

// Three columns of check boxes.
struct CheckBoxGridView : Component<CheckBoxGridView> {
    std::vector<CheckBoxGridOption> options;
    Binding<std::vector<CheckBoxGridOption>> selectedOptions;

    View body(Context& context) const;
};

}  // namespace corvane
