/*
 * Draws a sideways strip of chips, one per category, and hands the picker the caller's binding, so
 * the choice lives with the caller and not here. The highlight is worked out from that binding
 * when the body runs.
 */
#pragma once

#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "Platform/UI/Screen.hpp"

namespace corvane {

// A strip of kinds of games, of which one can be chosen. Each has an id and a name.
template <class Category>
struct GamesLandingCategoryGrid : Component<GamesLandingCategoryGrid<Category>> {
    std::vector<Category> categories;
    Binding<std::optional<Category>> selected;
    bool isLoading = false;
    bool deselectable = true;

    View body(Context&) const {
        auto chip = [this](const Category& category) {
            // Compared by id, so a chip stays highlighted when the same category comes back under
            // another name.
            const bool isSelected = selected() && selected()->id == category.id;
            // On a screen 350 wide a chip is 100 wide.
            return text(category.name)
                .font(CorvaneFont::body)
                .lineLimit(1)
                .minimumScale(0.7)
                .padding(Edge::vertical, 12)
                .padding(Edge::horizontal, 4)
                .frame({.width = screen().size().width / 3.5})
                .foregroundColor(isSelected ? CorvaneColor::onCorvaneSecondary : CorvaneColor::onSurface)
                .background(isSelected ? CorvaneColor::corvaneSecondary : CorvaneColor::surface)
                .clipShape(roundedRectangle(8))
                .apply(shimmer, isLoading);
        };
        // While loading, the chips shimmer and can't be chosen, so a placeholder's id doesn't
        // reach the binding.
        return HorizontalPicker<Category>{.options = categories,
                                          .selected = selected,
                                          .contentInset = 12,
                                          .deselectable = deselectable,
                                          .selectable = !isLoading,
                                          .content = chip}
            .frame({.height = 60});
    }
};

}  // namespace corvane
