/*
 * Lets the player pick one of the given locations and confirm it. A tap on a row only marks it in
 * the view's own state; the owner learns of the choice through setLocation when Select is pressed.
 * Closing the view reports to closeAction and drops the mark. Header, banner and button keep their
 * places while the list scrolls between them.
 */
#include "CorvaneSDK/Games/Landing/TournamentsSelectLocationView.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View TournamentsSelectLocationView::body(Context& context) const {
    using Icon = FeaturedNavigationHeader::Icon;
    // The fade is also the padding above and below the rows, so the last row can be scrolled clear
    // of the part that is faded out.
    constexpr double bannerHeight = 220, fade = 40;
    // Empty until a row is tapped, even if the player already has a location, since none is passed
    // in as chosen here.
    auto selected = context.state(std::optional<std::string>());

    // A location without a display name gives a row without text that can still be chosen. Fill
    // and border are always there and merely turn clear when the row isn't selected, so selecting
    // changes colors but not the layout.
    auto row = [=](const FeaturedLocation& location) {
        const bool isSelected = selected() == location.id;
        return text(location.displayName.value_or(""))
            .font(CorvaneFont::H5)
            .textAlignment(TextAlignment::center)
            .padding(Edge::vertical, 12)
            .padding(Edge::horizontal, 12)
            .frame({.maxWidth = infinity})
            .background(roundedRectangle(10).fill(isSelected ? CorvaneColor::corvanePrimary.opacity(0.25)
                                                             : Color::clear))
            .overlay(roundedRectangle(10).strokeBorder(isSelected ? Color(CorvaneColor::corvanePrimary)
                                                                  : Color::clear))
            .contentShape()
            .onTap([=] { selected = location.id; });
    };
    // The button is disabled below as long as nothing is selected, so a tap finds a value and the
    // fallback isn't used.
    View select = button("Select", [=, this] { setLocation(selected().value_or("")); })
                      .buttonStyle(CorvaneButtonStyle::primary)
                      .padding(Edge::horizontal, 24)
                      .padding(Edge::vertical, 12);

    // The header has five slots with the title in the third, and the spacers balance the close
    // button on the left. The list has no upper limit to its height and takes what the fixed parts
    // leave, which keeps Select at the bottom with few locations as with many.
    return vstack({.spacing = 0},
                  {
                      FeaturedNavigationHeader{.headers = {{.icon = Icon::close, .action = closeAction},
                                                           {.icon = Icon::spacer},
                                                           {.icon = Icon::title, .text = "SELECT A STORE"},
                                                           {.icon = Icon::spacer},
                                                           {.icon = Icon::spacer}},
                                               .animate = false}
                          .padding(Edge::horizontal, 16)
                          .padding(Edge::bottom, 8),
                      CorvaneAsyncImage{.url = locationBannerUrl,
                                        .placeholder = assetPlaceholder("location-select-generic")}
                          .frame({.minWidth = 0, .maxWidth = infinity})
                          .frame({.height = bannerHeight})
                          .clipped(),
                      text("Each has tournaments of its own. You can go to another one at any time.")
                          .font(CorvaneFont::bodySmall)
                          .foregroundColor(CorvaneColor::onSurfaceVariant)
                          .textAlignment(TextAlignment::center)
                          .padding(Edge::top, 16)
                          .padding(Edge::horizontal, 24),
                      scrollView(vstack({.spacing = 12}, {forEach(locations, row)})
                                     .padding(Edge::horizontal, 24)
                                     .padding(Edge::vertical, fade))
                          .apply(fadeOutBottom, fade)
                          .frame({.maxHeight = infinity}),
                      CorvaneDivider{.color = CorvaneColor::onBackground.opacity(0.2)},
                      select.disabled(!selected()),
                  })
        .apply(onFloodlitGround);
}

// Makes as many locations as asked for by going round the four names: number 5 gets names[5 % 4],
// the second one. The ids come from the counter and stay distinct, which matters because the
// selection compares ids and would otherwise mark several rows at once.
static View preview(int count) {
    const char* const names[] = {"Old Mill Taproom, Rivers End", "The Lucky Dugout, Harbour Point",
                                 "Tin Roof Arcade",
                                 "The room above the bakery where they still play on Thursdays"};
    std::vector<FeaturedLocation> locations;
    for (int i = 0; i < count; ++i)
        locations.push_back({.id = std::to_string(i), .displayName = names[i % std::size(names)]});
    return TournamentsSelectLocationView{.locations = locations, .closeAction = [] {}, .setLocation = [] {}};
}
// Three locations end before the long name.
static const Preview few("Locations", [] { return preview(3); });
// Twenty use each name five times, which brings in the long one and gives the list enough rows to
// try scrolling and the fade.
static const Preview many("Locations, many", [] { return preview(20); });

}  // namespace corvane
