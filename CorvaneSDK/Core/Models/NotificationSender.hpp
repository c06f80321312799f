#pragma once

#include <variant>

#include "CorvaneSDK/Core/Models/CorvaneGroup.hpp"

namespace corvane {

// Who tells the player something: the service itself, as with all that the backend sends so far, or people.
using NotificationSender = std::variant<std::monostate, CorvaneUser, CorvaneGroup>;

}  // namespace corvane
