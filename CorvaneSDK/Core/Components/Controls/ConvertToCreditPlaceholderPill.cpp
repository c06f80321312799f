/*
 * Draws a fixed pill with a coin and a sample amount, both under a shimmer, without data or an
 * action. The sample amount is there for its shape and isn't a balance of zero.
 */
#include "CorvaneSDK/Core/Components/Controls/ConvertToCreditPlaceholderPill.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

namespace corvane {

View ConvertToCreditPlaceholderPill::body(Context&) const {
    // The text takes all the width that the coin leaves, so the pill grows to what its parent
    // offers. In a narrow one, such as 120 in the preview, the text may shrink to half its size.
    return hstack({
                      image("coin").resizable().scaledToFit().frame(25, 25).clipShape(circle()).apply(shimmer,
                                                                                                      true),
                      text("$0.00")
                          .font(CorvaneFont::h5)
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .apply(shimmer, true),
                  })
        .padding(Edge::horizontal, 8)
        .frame({.height = 40})
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .background(capsule().fill(CorvaneColor::corvaneSecondary))
        .overlay(capsule().strokeBorder(CorvaneColor::corvanePrimary, 1.5));
}

static const Preview pill("Credit pill", [] {
    return previewScreen(
        {ConvertToCreditPlaceholderPill{}, ConvertToCreditPlaceholderPill{}.frame({.width = 120})});
});

}  // namespace corvane
