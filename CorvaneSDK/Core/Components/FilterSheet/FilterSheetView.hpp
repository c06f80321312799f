#pragma once

#include "CorvaneSDK/Core/Components/FilterSheet/FilterSheetViewModel.hpp"

namespace corvane {

// Narrows a list of contests by sport and by stake. It fills the cover that presents it, and closes it with each
// answer. No sports are all sports.
struct FilterSheetView : Component<FilterSheetView> {
    using Sports = std::vector<CheckBoxGridOption>;

    Closure<void(const Sports& sports, const std::optional<DecimalRange>& amounts)> selectedFilters;
    std::shared_ptr<FilterSheetViewModel> viewModel = {};  // its own if there is none

    View body(Context& context) const;
};

}  // namespace corvane
