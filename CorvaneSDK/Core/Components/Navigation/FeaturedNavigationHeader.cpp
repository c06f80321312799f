/*
 * Builds a row of round buttons, a title, an avatar and spacers from a list of descriptions, in
 * the order given. Each description is turned into a view by its icon, and only the fields that
 * this icon uses are read. One state flag, set when the row appears, lets the items fall into
 * place, each a little later than the one before.
 */
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

namespace {

using Header = FeaturedNavigationHeader::Header;
using Icon = FeaturedNavigationHeader::Icon;

constexpr double buttonSize = 40, avatarSize = 30;

// The icon is framed to the full 40 before the disc goes behind it, so the disc and the button
// take that size and not the picture's 20.
View roundButton(const std::string& picture, const std::string& label, const Action& action) {
    View disc = circle().fill(CorvaneColor::onBackground.opacity(0.14));
    View icon = image(picture).resizable().scaledToFit().frame(20, 20);
    return button(icon.frame(buttonSize, buttonSize).background(disc), action).accessibilityLabel(label);
}

View avatar(const Header& header) {
    // A picture that is already at hand goes first; otherwise the avatar component gets the player
    // and may show a gradient as placeholder.
    if (header.picture) return image(header.picture).resizable().scaledToFill();
    return CorvaneUserAvatar{.user = header.player, .gradientPlaceholder = true};
}

View item(const Header& header) {
    // There is no default case, so a compiler can warn when a new icon is missing here.
    switch (header.icon) {
        case Icon::spacer:
            return spacer();
        case Icon::title:
            return text(localized(header.text))
                .font(CorvaneFont::pageTitle)
                .lineLimit(1)
                .minimumScale(0.7)
                .padding(Edge::horizontal);
        case Icon::profile:
            return button(avatar(header).frame(avatarSize, avatarSize).clipShape(circle()), header.action)
                .accessibilityLabel("Profile")
                .padding(Edge::leading, 4);
        case Icon::close:
            return roundButton("icon_close", "Close", header.action).apply(wayBack);
        case Icon::back:
            return roundButton("back", "Back", header.action).apply(wayBack);
        case Icon::search:
            return roundButton("search", "Search", header.action).padding(Edge::trailing, 12);
        case Icon::addMoney:
            return roundButton("add_money", "Funds", header.action).padding(Edge::trailing, 12);
    }
}

}  // namespace

View FeaturedNavigationHeader::body(Context& context) const {
    // The drop is negative, so items start 50 above their place and come down.
    constexpr double untilFirst = 0.3, untilNext = 0.07, drop = -50;
    // Without animation the flag starts out true, so the items stand in place from the first
    // drawing and onAppear changes nothing.
    auto visible = context.state(!animate);
    Views items;
    for (const Header& header : headers) {
        // Counts the items already in the row, spacers included. The first starts after 0.3 + 0.07
        // = 0.37 seconds, the second after 0.44; a title behind a button and a spacer is third and
        // starts after 0.51.
        const double delay = untilFirst + untilNext * double(items.size() + 1);
        // A spacer has to stand in the row itself.
        items.push_back(header.icon == Icon::spacer
                            ? item(header)
                            : item(header)
                                  .opacity(visible() ? 1 : 0)
                                  .offset(0, visible() ? 0 : drop)
                                  .animation(Animation::spring(0.5, 1).delayed(delay), visible()));
    }
    return hstack({.spacing = 0}, items).foregroundColor(CorvaneColor::onBackground).onAppear([visible] {
        visible = true;
    });
}

static const Preview headers("Games page headers", [] {
    auto bar = [](const std::vector<Header>& headers) {
        return FeaturedNavigationHeader{.headers = headers}.padding(Edge::horizontal, 16 - corvaneHorizontal);
    };
    // One spacer before the title and two after it make up for the button on the left. With 120 to
    // share, each gets 40: the title has 40 + 40 on its left and 80 on its right.
    auto titled = [=](Icon first, const std::string& title) {
        return bar({{first}, {Icon::spacer}, {Icon::title, {}, title}, {Icon::spacer}, {Icon::spacer}});
    };
    return previewScreen({
        bar({{Icon::close},
             {Icon::spacer},
             {Icon::search},
             {Icon::addMoney},
             {.icon = Icon::profile, .player = {.id = "1", .username = "red fox"}}}),
        bar({{Icon::close},
             {Icon::spacer},
             {Icon::search},
             {.icon = Icon::profile, .picture = Picture::named("userAvatar")}}),
        titled(Icon::close, "SEARCH GAMES"),
        titled(Icon::back, "TOURNAMENT DETAILS"),
    });
});

}  // namespace corvane
