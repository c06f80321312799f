/*
 * Sets the two headshots at the ends of a row and lays a column over the gap between them, with a
 * fixed title, the versus icon and the time left. That time is view state holding ready-made text:
 * the body seeds it from the matchup, and a task attached to the view keeps replacing it.
 */
#include "CorvaneSDK/Contests/TakeEmCard/TakeEmCardHeadshotsContainer.hpp"

#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View TakeEmCardHeadshotsContainer::body(Context& context) const {
    auto remainingTime = context.state(matchup.timeUntilStartText());
    auto headshot = [this](const Player& player) {
        return PlayerHeadshotImage{.headshotUrl = player.headshotUrl}
            .frame(headshotImageSize, headshotImageSize)
            .padding(Edge::horizontal, 10);
    };
    // The spacer takes up all free width and so pushes the headshots apart. The column built below
    // isn't part of this row; the zstack draws it over the gap.
    View players = hstack({.alignment = VerticalAlignment::bottom, .spacing = 0},
                          {headshot(matchup.ownerPlayer), spacer(), headshot(matchup.opponentPlayer)})
                       .frame({.height = 75});
    View time = hstack({.spacing = 3}, {
                                           image("icon_expires").resizable().scaledToFit().frame(12, 12),
                                           text(remainingTime()).font(CorvaneFont::h8).lineLimit(1),
                                       });
    View between = vstack({.spacing = 0},
                          {
                              text("TBD vs TBD")
                                  .font(CorvaneFont::h7)
                                  .foregroundColor(CorvaneColor::onSurface.opacity(0.7)),
                              image("vs_icon")
                                  .resizable()
                                  .scaledToFit()
                                  .frame(60, 30)
                                  .padding(Edge::top, 5)
                                  .padding(Edge::bottom, 4),
                              time,
                          })
                       .foregroundColor(CorvaneColor::onSurface)
                       .padding(Edge::top, 13)
                       .padding(Edge::bottom, 18);
    // The text doesn't count down by itself, so each round asks the matchup for it again. The
    // captured handle is a copy, yet it writes the same state that the body reads. The loop ends
    // once sleepFor yields false.
    return zstack({players, between}).task([this, remainingTime]() -> Async<> {
        while (co_await sleepFor(1)) remainingTime = matchup.timeUntilStartText();
    });
}

}  // namespace corvane
