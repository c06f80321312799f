#pragma once

#include <optional>
#include <string>
#include <variant>

#include "CorvaneSDK/Core/Models/CorvaneGroup.hpp"
#include "Platform/Values/Date.hpp"

namespace GraphSchema {
class NotificationFragment;
}

namespace corvane {

using namespace platform;

// Something that the service tells the player inside the app.
struct CorvaneNotification {
    // The service itself, as with all that the backend sends so far, or people.
    using FromType = std::variant<std::monostate, CorvaneUser, CorvaneGroup>;

    std::string id;
    Date createdAt;
    std::optional<std::string> deeplink;  // the address of the screen that it opens
    std::string title;
    std::string description;
    FromType sender = {};

    static CorvaneNotification from(const GraphSchema::NotificationFragment&);

    bool operator==(const CorvaneNotification&) const = default;
};

}  // namespace corvane
