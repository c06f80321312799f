/*
 * Draws a small pill with an icon and a few words for one of three outcomes, picked by the enum
 * value alone.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentRankVariationPill.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View TournamentRankVariationPill::body(Context&) const {
    constexpr struct {
        const char *icon, *words;
    } looks[] = {
        {"rank_up", "You ranked up!"},
        {"rank_no_change", "No change in rank"},
        {"rank_down", "You ranked down"},
    };
    // The enum value is the index, so looks has to keep the order of RankVariation: up is 0, same
    // is 1, and down is 2, which gives "rank_down". A new enumerator needs an entry at its own
    // index, or this shows the wrong words or reads past the end.
    const auto& [icon, words] = looks[std::size_t(rankVariation)];
    const auto outline = roundedRectangle(13);
    return hstack({.spacing = 8},
                  {image(icon).resizable().frame(24, 24), text(words).font(CorvaneFont::caption)})
        .padding(Edge::leading, 8)
        .padding(Edge::trailing, 16)
        .frame({.height = 40})
        .foregroundColor(CorvaneColor::onSurface)
        .background(outline.fill(CorvaneColor::surface.opacity(0.9)))
        .overlay(outline.strokeBorder(CorvaneColor::onSurfaceBorder.opacity(0.1)));
}

static const Preview pills("Rank variations", [] {
    using enum TournamentRankVariationPill::RankVariation;
    Views pills;
    for (auto variation : {up, same, down})
        pills.push_back(TournamentRankVariationPill{.rankVariation = variation});
    return previewScreen(pills);
});

}  // namespace corvane
