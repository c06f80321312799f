/*
 * Draws a row of cards, one for each metric, with the player's projection or season average below
 * the metric's name. The card reads the same selected binding that the picker is given, so a
 * choice made elsewhere shows here too.
 */
#include "CorvaneSDK/Contests/Sports/Create/MetricSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

namespace corvane {

View MetricSelector::body(Context&) const {
    // Missing metrics mean that they still load. An empty list isn't the same: it gives a picker
    // without cards.
    if (!metrics) return LoadingPlus{}.frame({.width = 100}).frame({.maxWidth = infinity});
    const auto card = [this](const Metric& metric) {
        const bool isSelected = selected() == metric;
        const CorvaneColor ground = isSelected ? CorvaneColor::corvanePrimary : CorvaneColor::surface;
        View expected =
            text(capitalized(projectionOrSeasonAvg(player, metric, interval)))
                .font(CorvaneFont::h8)
                .foregroundColor(isSelected ? CorvaneColor::onCorvanePrimary : CorvaneColor::onSurfaceVariant)
                .padding(Edge::bottom, 14.5);
        // The order of the modifiers makes the ring. The filled ground is 100 wide, the padding
        // adds 3 on each side, and the border runs around that at 106. Its radius is 3 larger as
        // well, 11 around 8, so that both curves stay parallel. Unselected cards keep the padding,
        // so a selection doesn't shift the row.
        return vstack({
                          text(capitalized(metric.pluralDisplayName))
                              .font(CorvaneFont::h7)
                              .padding(Edge::top, 14.5),
                          expected,
                      })
            .lineLimit(1)
            .minimumScale(0.6)
            .padding(Edge::horizontal, 5)
            .frame({.width = 100})
            .foregroundColor(isSelected ? CorvaneColor::onCorvanePrimary : CorvaneColor::onSurface)
            .background(roundedRectangle(cornerRadius).fill(ground))
            .padding(3)
            .overlay(isSelected
                         ? roundedRectangle(cornerRadius + 3).strokeBorder(CorvaneColor::corvanePrimary, 1)
                         : View());
    };
    return HorizontalPicker<Metric>{
        .options = *metrics, .selected = selected, .contentInset = corvaneHorizontal, .content = card};
}

// Shows the loaded and the loading state. The binding is constant, so points stays selected
// whatever is tapped.
static const Preview metrics("Metrics to choose", [] {
    const auto points = Binding<std::optional<Metric>>::constant(Metric::points);
    const auto selector = [&](const std::optional<std::vector<Metric>>& metrics) {
        return MetricSelector{
            .metrics = metrics, .player = Player::placeholders().front(), .selected = points};
    };
    return previewScreen(
        {selector({{Metric::points, Metric::rebounds, Metric::finishPosition}}), selector(std::nullopt)});
});

}  // namespace corvane
