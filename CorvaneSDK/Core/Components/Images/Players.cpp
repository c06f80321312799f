/*
 * Shows who plays, by name or by picture. The name passes its user through the view model's
 * latest, so the signed-in player appears with current data; TeamAvatars leaves that to the
 * CorvaneUserAvatar that it makes for each member. An empty id means that there is nobody yet, and
 * decides both the words and how faint they are by default.
 */
#include "CorvaneSDK/Core/Components/Images/Players.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneInteractiveOverlayViewModel.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/MockUserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View CorvaneInteractiveUsername::body(Context& context) const {
    CorvaneUser player = context.owned<CorvaneInteractiveOverlayViewModel>()->latest(user);
    bool known = !player.id.empty();
    double opacity = overrideOpacity.value_or(known ? 1 : 0.6);
    auto name = text(known                    ? player.displayName(localized("You"))
                     : isFirstUserPerspective ? localized("You")
                                              : localized("TBD"));
    // Returns before the count is added, so a name that can be tapped never shows how many others
    // there are.
    if (onTapAction) return name.underline().font(font).opacity(opacity).onTap(onTapAction);
    // A team of 5 gives " +4", without the player who is named. The space in the text is the only
    // gap, as the stack has none, and the higher priority keeps the count whole when a long name
    // has to give way.
    View others = numberOfUsersInTeam > 1 ? text(" " + othersText(numberOfUsersInTeam - 1)) : View();
    return hstack({.spacing = 0}, {name, others.layoutPriority(1)}).font(font).opacity(opacity);
}

View TeamAvatars::body(Context&) const {
    auto avatar = [this](const CorvaneUser& user) {
        return CorvaneUserAvatar{.user = user}.frame(size, size);
    };
    // Members get the indexes 0, -1, -2 and so on, so each lies under the one before it where they
    // overlap. An empty team still shows one avatar, of nobody.
    View row = users.empty() ? avatar({}) : forEach(int(users.size()), [=, this](int index) {
        return avatar(users[std::size_t(index)]).zIndex(-index);
    });
    return hstack({.spacing = elementsSpacing}, {row}).frame({.maxWidth = infinity});
}

static const Preview players("Players", [] {
    // Registered before any name is built, as the view model resolves UserService in its
    // constructor.
    container().add<UserService, MockUserService>(Scope::application);
    auto user = [](const std::string& name) { return CorvaneUser{.id = name, .username = name}; };
    auto name = [=](const CorvaneUser& user, int team = 1, const Action& tap = {}) {
        return CorvaneInteractiveUsername{
            .user = user, .font = CorvaneFont::h4, .numberOfUsersInTeam = team, .onTapAction = tap};
    };
    auto team = [=](std::vector<CorvaneUser> users, double spacing) {
        return TeamAvatars{.users = std::move(users), .size = 44, .elementsSpacing = spacing};
    };
    return previewScreen({
        name(user("red fox")),
        name(user("red fox"), 5),
        name(user("red fox"), 1, [] {}),
        name(user("The player with the longest name of all who play"), 5).lineLimit(1),
        name({}),
        team({user("red fox"), user("BlueSky"), user("ann")}, -12),
        team({user("red fox"), user("BlueSky")}, 4),
        team({}, 0),
    });
});

}  // namespace corvane
