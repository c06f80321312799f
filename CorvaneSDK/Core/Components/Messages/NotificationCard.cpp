#include "CorvaneSDK/Core/Components/Messages/NotificationCard.hpp"

#include "CorvaneSDK/Core/Components/Images/Avatars.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

static View avatar(const CorvaneNotification::FromType& sender) {
    if (const auto* user = std::get_if<CorvaneUser>(&sender)) return CorvaneUserAvatar{.user = *user};
    if (const auto* group = std::get_if<CorvaneGroup>(&sender))
        return CorvaneGroupAvatar{.avatarUrl = group->avatarUrl, .name = group->name};
    return CorvanePurpleLogoAvatar{};
}

View NotificationCard::body(Context&) const {
    // The service says so when there is nothing to say.
    bool saysNothing = lowercased(notification.description) == "click to see why.";
    View words = vstack({.alignment = HorizontalAlignment::leading, .spacing = 10},
                        {
                            text(notification.title).font(CorvaneFont::h4),
                            saysNothing ? View() : text(notification.description).font(CorvaneFont::h7),
                        });
    return hstack({.spacing = 11}, {avatar(notification.sender).frame(44, 44), words, spacer()})
        .frame({.maxWidth = infinity})
        .foregroundColor(CorvaneColor::onBackground);
}

static const Preview notifications("Notifications", [] {
    auto card = [](const std::string& title, const std::string& description,
                   const CorvaneNotification::FromType& sender = {}) {
        return NotificationCard{.notification = {.id = title,
                                                 .createdAt = {},
                                                 .deeplink = std::nullopt,
                                                 .title = title,
                                                 .description = description,
                                                 .sender = sender}};
    };
    const CorvaneUser ann{.id = "1", .username = "ann"};
    return previewScreen({
        card("Matchup ended", "You have won $12.50"),
        card("Identity verification failed", "Click to see why."),
        card("Your matchup against the player with the longest name of all has ended",
             "Both of you had the same score after nine innings, so your entry fees went back to your "
             "accounts."),
        card("ann invites you to Darts", "For $5. Are you in?", ann),
        card("The rockets have a new member", "Say hello to ann.",
             CorvaneGroup{.id = "2", .owner = ann, .name = "rockets"}),
    });
});

}  // namespace corvane
