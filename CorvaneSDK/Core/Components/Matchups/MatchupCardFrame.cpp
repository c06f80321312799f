/*
 * Lays out the common frame of matchup cards: a panel with names, avatars and titles above a strip
 * with a text at either end. The whole card has one filled shape behind it, and the status colour
 * fades out along its outline.
 */
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardFrame.hpp"

#include "CorvaneSDK/Core/Components/Style/CardShapes.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View MatchupCardFrame::body(Context&) const {
    // The strip takes 39 of the 230, which leaves 191 for the panel, as the stack has no spacing.
    constexpr double height = 230, stripHeight = 39;
    const auto shape = roundedRectangle(cornerRadius);
    const auto line = [](const std::string& words) { return text(words).lineLimit(1).minimumScale(0.7); };

    // The last padding lies outside the panel's own background. It leaves a rim of 1 where the
    // shape behind the card shows through.
    View panel = vstack({.spacing = 12},
                        {
                            line(names).font(CorvaneFont::h5),
                            avatars,
                            vstack({.spacing = 4},
                                   {
                                       text(kind).font(CorvaneFont::h2).foregroundColor(kindColor),
                                       line(title).truncation(Truncation::tail).font(CorvaneFont::h22),
                                   }),
                        })
                     .padding(Edge::horizontal)
                     .foregroundColor(CorvaneColor::onSurface)
                     .frame({.maxWidth = infinity, .maxHeight = infinity})
                     .background(shape.fill(CorvaneColor::surface))
                     .padding(1);
    // The strip has no fill of its own. Its text uses the background colour because it stands on
    // the onBackground shape behind the card.
    View strip = hstack({line(leading), spacer(), line(trailing)})
                     .font(CorvaneFont::h5)
                     .foregroundColor(CorvaneColor::background)
                     .padding(Edge::horizontal, 24)
                     .frame({.height = stripHeight});
    return vstack({.spacing = 0}, {panel, strip})
        .frame({.height = height})
        .background(shape.fill(CorvaneColor::onBackground))
        .overlay(archedStrokePath(cornerRadius).stroke(linearGradient({status, Color::clear}), 2));
}

}  // namespace corvane
