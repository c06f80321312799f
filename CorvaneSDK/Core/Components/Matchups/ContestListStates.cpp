/*
 * Draws what a list of contests shows while it has no cards: a shimmering placeholder, a banner, a
 * full-screen message or a single empty card. These views keep no state and take their words from
 * the caller or have them fixed.
 */
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

namespace corvane {

// Shared by the placeholder and the empty card, so that a list keeps its height when one replaces
// the other.
static constexpr double cardHeight = 225;

View ContestFeedCardSkeleton::body(Context&) const {
    // A bare shape has no words of its own, so the label tells screen readers what it stands for.
    return roundedRectangle(10)
        .fill(CorvaneColor::onBackground.opacity(0.12))
        .frame({.height = cardHeight})
        .apply(shimmeringOverlay)
        .accessibilityLabel("Loading");
}

View ContestEmptyStateView::body(Context&) const {
    // The padding before the background makes room around the text inside the banner; the one
    // after it is the margin to the screen's edge. The banner is at least 50 high and can grow
    // with longer text.
    return text(bannerText)
        .font(CorvaneFont::h4)
        .textAlignment(TextAlignment::center)
        .foregroundColor(CorvaneColor::onSurface)
        .padding(Edge::horizontal, 16)
        .padding(Edge::vertical, 12)
        .frame({.maxWidth = infinity, .minHeight = 50})
        .background(roundedRectangle(10).fill(CorvaneColor::surface))
        .padding(Edge::horizontal, corvaneHorizontal);
}

View SYWEmptyState::body(Context&) const {
    const Color glow = CorvaneColor::corvanePrimary;
    // The glow fades from 0.3 in the middle over 0.1 to nothing at a radius of 160, which gives it
    // a soft edge.
    return vstack({.spacing = 12},
                  {
                      text(title).font(CorvaneFont::h12),
                      image("syw_empty_state_icon").resizable().frame(175, 175),
                      text("MATCHES\nCOMING SOON").font(CorvaneFont::h1),
                      text(subtitle).font(CorvaneFont::h12),
                  })
        .textAlignment(TextAlignment::center)
        .frame({.maxWidth = infinity})
        .background(circle().fill(
            radialGradient({glow.opacity(0.3), glow.opacity(0.1), Color::clear}, UnitPoint::center, 0, 160)));
}

View ContestCardNoContest::body(Context&) const {
    // The bolt comes first in the stack and so lies behind the words, faint enough at 0.08 to
    // leave them readable.
    return zstack({
                      image("poweredByCorvaneBolt").resizable().tinted().frame(180, 180).opacity(0.08),
                      text("No matchup results found.").font(CorvaneFont::h3),
                  })
        .textAlignment(TextAlignment::center)
        .frame({.height = cardHeight, .maxWidth = infinity})
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .background(roundedRectangle(10).fill(CorvaneColor::corvaneSecondary));
}

static const Preview states("Contest lists without cards", [] {
    // The negative padding takes back the margin that the banner adds by itself.
    return previewScreen({
        ContestFeedCardSkeleton{},
        ContestCardNoContest{},
        ContestEmptyStateView{.bannerText = "You currently have no matchups matching your search."}.padding(
            Edge::horizontal, -corvaneHorizontal),
    });
});
static const Preview empty("Public feed, nothing found", [] {
    return previewScreen({SYWEmptyState{.title = "There are no matchups matching your filters.",
                                        .subtitle = "Let’s get some action going!"}});
});

}  // namespace corvane
