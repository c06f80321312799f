/*
 * Draws a medal in front of turning rays. Both views start from a state of false and set it to
 * true when they appear; that change is what drives their animations. The medal is laid over the
 * rays in the same square, while the rays are drawn larger than the room they claim.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentMedal.hpp"

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

static constexpr double medalSize = 200;

View GodRaysView::body(Context& context) const {
    constexpr int count = 8;
    // The width is a share of a full turn: 25 degrees. Eight wedges begin 45 degrees apart, which
    // leaves 20 degrees clear between them.
    constexpr double width = 25.0 / 360, reach = 400, secondsPerTurn = 15;
    auto turned = context.state(false);
    std::vector<GradientStop> wedges;
    for (int i = 0; i < count; ++i) {
        // Each wedge fades in to its middle and out again. For i = 1 the stops lie at 0.125, about
        // 0.160 and about 0.194.
        const double begin = double(i) / count;
        wedges.push_back({color.opacity(0), begin});
        wedges.push_back({color.opacity(0.5), begin + width / 2});
        wedges.push_back({color.opacity(0), begin + width});
    }
    // Over the radius of 250 used below, the glow is gone at 0.75, that is at 187.5. This is short
    // of 200, half the drawn width, so no straight edge shows.
    const GradientStops glow{{Color::black, 0},
                             {Color::black, 0.15},
                             {Color::black.opacity(0.8), 0.25},
                             {Color::black.opacity(0.5), 0.35},
                             {Color::black.opacity(0.2), 0.45},
                             {Color::black.opacity(0.05), 0.55},
                             {Color::clear, 0.75}};
    // The first frame gives the size that is drawn, the last one the size that counts for the
    // layout.
    return View(angularGradient(wedges))
        .frame(reach, reach)
        .mask(View(radialGradient(glow, UnitPoint::center, 0, 250)))
        .rotation(turned() ? 360 : 0)
        .animation(Animation::linear(secondsPerTurn).repeating(false), turned())
        .frame(medalSize, medalSize)
        .allowsHitTesting(false)
        .onAppear([=] { turned = true; });
}

std::string medalImage(TournamentsMatchup::TournamentPositionIconType iconType) {
    using enum TournamentsMatchup::TournamentPositionIconType;
    // There is no default, so a new icon type needs a case of its own here.
    switch (iconType) {
        case firstPlace:
            return "tournament_gold_medal";
        case secondPlace:
        case positionWithReward:
            return "tournament_silver_medal";
        case thirdPlace:
            return "tournament_bronze_medal";
        case positionWithoutReward:
            return "tournament_generic_medal";
    }
}

// Just the height is scaled, from heightBefore to full, while the opacity rises with it. With the
// delay of 0.5 and 0.25 for the change, it is done after 0.75.
View TournamentMedal::body(Context& context) const {
    auto isSeen = context.state(false);
    return zstack({
                      GodRaysView{.color = rays},
                      image(medalImage(iconType))
                          .resizable()
                          .scaledToFit()
                          .frame(medalSize, medalSize)
                          .scale(1, isSeen() ? 1 : heightBefore),
                  })
        .opacity(isSeen() ? 1 : 0)
        .animation(Animation::easeIn(0.25).delayed(0.5), isSeen())
        .onAppear([=] { isSeen = true; });
}

static const Preview medals("Tournament medals", [] {
    using enum TournamentsMatchup::TournamentPositionIconType;
    Views medals;
    // positionWithReward is left out, as it has the same image as secondPlace.
    for (auto iconType : {firstPlace, secondPlace, thirdPlace, positionWithoutReward})
        medals.push_back(
            TournamentMedal{.iconType = iconType, .rays = CorvaneColor::corvanePrimary}.scale(0.6).frame(
                {.height = 130}));
    return previewScreen(medals);
});

}  // namespace corvane
