#pragma once

#include <vector>

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the service puts forward: rows of large cards, which come to rest one at a time, and rows of small ones.
struct FeaturedGameCard : Component<FeaturedGameCard> {
    std::vector<std::vector<FeaturedGamePageItem>> items;
    bool isLoading = false;
    Closure<void(const FeaturedGamePageItem&)> cardTapped;
    Closure<void(const FeaturedGamePageItem&)> buttonTapped;

    View body(Context& context) const;
};

}  // namespace corvane
