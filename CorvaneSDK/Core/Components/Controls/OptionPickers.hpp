#pragma once

#include <optional>
#include <vector>

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// Options that the screen draws in its own way; a tap chooses one. To show which it is, the content looks at
// the selection.

template <class Item>
void choose(const Binding<std::optional<Item>>& selected, const Item& item, bool allowsDeselection) {
    withAnimation(Animation::standard(), [&] {
        selected = allowsDeselection && selected() == item ? std::nullopt : std::optional(item);
    });
}

// In a strip that scrolls sideways.
template <class Item>
struct HorizontalPicker : Component<HorizontalPicker<Item>> {
    std::vector<Item> options;
    Binding<std::optional<Item>> selected;
    double contentInset = 0;
    std::optional<double> contentSpacing = {};
    bool deselectable = false;
    bool selectable = true;
    Closure<View(const Item&)> content;

    View body(Context&) const {
        auto option = [this](const Item& item) {
            return content(item).onTap([this, item] {
                if (selectable) choose(selected, item, deselectable);
            });
        };
        return scrollView({.axis = Axis::horizontal, .indicators = false},
                          lazyHStack({.spacing = contentSpacing}, {forEach(options, option)})
                              .fixedSize(Axis::vertical)
                              .padding(Edge::horizontal, contentInset));
    }
};

// In rows below each other.
template <class Item>
struct VerticalGridPicker : Component<VerticalGridPicker<Item>> {
    std::vector<Item> options;
    std::vector<GridColumn> columns;
    double contentInset = 0;  // between the rows
    bool allowsDeselection = false;
    Binding<std::optional<Item>> selected;
    Closure<View(const Item&)> content;

    View body(Context&) const {
        // Who uses a button of an option chooses it, too, but doesn't take the choice back.
        auto option = [this](const Item& item) {
            const bool takesBack = allowsDeselection && selected() == item;
            return content(item).onTap(takesBack ? Precedence::normal : Precedence::simultaneous,
                                       [this, item] { choose(selected, item, allowsDeselection); });
        };
        return lazyVGrid({.columns = columns, .lineSpacing = contentInset}, {forEach(options, option)});
    }
};

}  // namespace corvane
