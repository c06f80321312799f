/*
 * Turns a backend notification into the app's own value. A missing title is made from the type, a
 * missing description becomes empty text, and the sender keeps its empty default.
 */
#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"

#include "GeneratedAPI/NotificationFragment.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

// FRIEND_REQUEST is "Friend Request".
std::string titleFor(const std::string& type) {
    std::string title = lowercased(type);
    for (size_t i = 0; i < title.size(); ++i) {
        // Going left to right, an underscore has already become a space when the letter after it
        // is looked at.
        if (title[i] == '_')
            title[i] = ' ';
        else if (i == 0 || title[i - 1] == ' ')
            title[i] = static_cast<char>(std::toupper(static_cast<unsigned char>(title[i])));
    }
    return title;
}

}  // namespace

CorvaneNotification CorvaneNotification::from(const GraphSchema::NotificationFragment& item) {
    return {
        .id = item.id(),
        .createdAt = item.createdAt(),
        .deeplink = item.deeplink(),
        .title = item.title().value_or(titleFor(item.type())),
        .description = item.description().value_or(""),
    };
}

}  // namespace corvane
