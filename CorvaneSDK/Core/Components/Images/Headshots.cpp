/*
 * Draws professional players and the signs of their teams, with CorvaneAsyncImage doing the
 * loading. The large display scales its picture, fade and paddings from one measured width, which
 * it keeps in its state. The team sign lays the abbreviation over the outline of its sport, and
 * does without the outline where the sport has none.
 */
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"

namespace corvane {

View PlayerHeadshotImage::body(Context&) const {
    return CorvaneAsyncImage{.url = headshotUrl,
                             .resize = ContentMode::fit,
                             .placeholder = assetPlaceholder("no_headshot_graphic_large")};
}

View LargeHeadshotDisplay::body(Context& context) const {
    // 0 until onSizeChange below reports a width, so the first pass gives the picture no size.
    auto room = context.state(0.0);
    double width = room();
    View names = vstack({.spacing = 5}, {
                                            text(shortName(player)).font(CorvaneFont::h1),
                                            text(player.position).font(CorvaneFont::h7),
                                        });
    View summary;
    // The padding below lifts this line, while the same padding above the names pushes them down,
    // which keeps the two apart.
    if (gameSummary)
        summary = hstack({text(*gameSummary).font(CorvaneFont::h8), image("live").frame(25, 25)})
                      .lineLimit(1)
                      .foregroundColor(CorvaneColor::liveGameGreen)
                      .frame({.maxWidth = infinity, .alignment = Alignment::trailing})
                      .padding(Edge::bottom, width / 1.7);
    // A width of 390 makes the picture 300 high, hands 136.5 to the fade and puts about 229 above
    // the names. The frame takes all the width before it is measured; measured by its contents,
    // the stack would depend on the very number that it is to supply.
    return zstack({
                      PlayerHeadshotImage{.headshotUrl = player.headshotUrl}
                          .frame(width, width / 1.3)
                          .apply(fadeOutBottom, width * 0.35),  // the name is to be read
                      names.padding(Edge::top, width / 1.7),
                      summary,
                  })
        .foregroundColor(CorvaneColor::onBackground)
        .frame({.maxWidth = infinity})
        .onSizeChange([room](Size size) { room = size.width; });
}

View ProfessionalTeamAbbreviationView::body(Context&) const {
    bool standsForAll = team.id == "ALL_TEAMS";
    View sign;
    if (team.sport.iconOutlineUrl)
        sign =
            CorvaneAsyncImage{
                .url = team.sport.iconOutlineUrl, .resize = ContentMode::fit, .isTemplate = true}
                .frame(size.width, size.height)
                .opacity(standsForAll ? 1 : 0.7);
    // A sign of 40 by 40 gets a frame of 50 by 40, in which a long name may shrink to half its
    // size.
    return zstack({sign, text(team.abbreviation).font(font).lineLimit(1).minimumScale(0.5)})
        .frame(size.width + 10, size.height);
}

static const Preview headshots("Headshots", [] {
    Player player{.id = "1",
                  .firstName = "Robin",
                  .lastName = "Vandermeer",
                  .position = "Pitcher",
                  .sport = Sport::baseball};
    auto team = [](const std::string& abbreviation) {
        return ProfessionalTeamAbbreviationView{
            .team = {.id = "1", .sport = Sport::baseball, .abbreviation = abbreviation},
            .font = CorvaneFont::h5,
            .size = {40, 40}};
    };
    return previewScreen({
        LargeHeadshotDisplay{.player = player},
        LargeHeadshotDisplay{.player = player, .gameSummary = "3:2, 9th"}.frame({.width = 200}),
        hstack({PlayerHeadshotImage{}.frame(44, 44), team("SEA"), team("ALLSTARS")}),
    });
});

}  // namespace corvane
