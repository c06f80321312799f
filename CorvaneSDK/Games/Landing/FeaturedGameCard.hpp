#pragma once

#include <vector>

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the service puts forward: rows of large cards, which come to rest one at a time, and rows of small ones.
struct FeaturedGameCard : Component<FeaturedGameCard> {
    using Row = std::vector<FeaturedGamePageItem>;

    std::vector<Row> items;
    bool isLoading = false;
    Closure<void(const FeaturedGamePageItem&)> cardTapped;
    Closure<void(const FeaturedGamePageItem&)> buttonTapped;

    View body(Context& context) const;

 private:
    View largeCards(const Row& row) const;
    View smallCards(const Row& row) const;
};

}  // namespace corvane
