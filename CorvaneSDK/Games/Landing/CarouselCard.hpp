#pragma once

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A square tile with the picture of a tournament or a game above its name.
struct CarouselCard : Component<CarouselCard> {
    FeaturedGamePageItem item;
    bool shimmer = false;          // still on its way; it can't be tapped then
    bool fullScreenImage = false;  // from edge to edge, else in a frame of its own
    bool hideDescription = false;
    Closure<void(const FeaturedGamePageItem&)> action = {};

    View body(Context& context) const;
};

// Two beside each other.
View cardGrid(const Views& cards);

}  // namespace corvane
