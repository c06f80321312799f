#pragma once

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

class GamesLandingViewModel;

// Finds a game or a tournament by its name or by what kind it is.
struct GamesLandingSearchView : Component<GamesLandingSearchView> {
    std::shared_ptr<GamesLandingViewModel> model;
    Closure<void(const FeaturedGamePageItem&)> onItemSelected;

    View body(Context& context) const;
};

}  // namespace corvane
