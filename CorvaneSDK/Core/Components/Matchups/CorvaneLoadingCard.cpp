/*
 * Draws a shimmering block for content that is still loading; it sets no size of its own and fills
 * what it is offered, less the margins at the sides.
 */
#include "CorvaneSDK/Core/Components/Matchups/CorvaneLoadingCard.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

View CorvaneLoadingCard::body(Context&) const {
    return roundedRectangle(8)
        .fill(CorvaneColor::corvaneSecondary)
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .padding(Edge::horizontal, corvaneHorizontal)
        .apply(shimmer, true);
}

}  // namespace corvane
