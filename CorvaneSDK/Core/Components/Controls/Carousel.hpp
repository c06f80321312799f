#pragma once

#include <optional>
#include <vector>

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// The carousel itself, which knows its cards by their keys and numbers only.
struct Carousel : Component<Carousel> {
    double contentInset;
    double spacing;
    Rows cards;
    Closure<void(int)> select;

    View body(Context& context) const;
};

// A row of cards that comes to rest with one of them in the middle of the screen. Both bindings always tell which
// one that is.
template <class Item>
struct SnappyHStack : Component<SnappyHStack<Item>> {
    double contentInset;  // how much of its neighbours is seen beside a card
    double spacing;
    std::optional<Binding<int>> selectedIndex = {};
    std::optional<Binding<std::optional<Item>>> selectedItem = {};
    std::vector<Item> options;
    Closure<View(const Item&)> content;

    View body(Context& context) const {
        auto centered = context.state(0);
        auto select = [=, this](int index) {
            centered = index;
            if (selectedIndex) *selectedIndex = index;
            if (selectedItem)
                *selectedItem = options.empty() ? std::nullopt : std::optional(options[std::size_t(index)]);
        };
        // What has left the list isn't chosen any more.
        auto selectAgain = [=, this] {
            select(std::clamp(centered(), 0, std::max(0, int(options.size()) - 1)));
        };
        return Carousel{.contentInset = contentInset,
                        .spacing = spacing,
                        .cards = rowsOf(options, content),
                        .select = select}
            .onChange(options, selectAgain);
    }
};

// The dots below a carousel; the current one is a dash.
struct CorvanePaginationIndicator : Component<CorvanePaginationIndicator> {
    int numberOfPages;
    int currentPage;
    Color activeColor;
    Color inactiveColor;

    View body(Context& context) const;
};

// Plain dots, of which the current one is brighter. A single page needs none.
struct Fancy3DotsIndexView : Component<Fancy3DotsIndexView> {
    int numberOfPages;
    int currentIndex;
    double circleSize = 5;
    double circleSpacing = 5;
    Color primaryColor = Color::white;
    Color secondaryColor = Color::white.opacity(0.6);

    View body(Context& context) const;
};

}  // namespace corvane
