#pragma once

#include <variant>

#include "CorvaneSDK/Core/Models/CorvaneGroup.hpp"

namespace corvane {

// With whom a player shares a games matchup.
struct ShareItem {
    struct User {
        CorvaneUser user;
        bool operator==(const User&) const = default;
    };
    // As a member of one of the matchup's teams.
    struct TeamUser {
        CorvaneUser user;
        std::string teamId;
        bool operator==(const TeamUser&) const = default;
    };
    struct TextMessage {
        bool operator==(const TextMessage&) const = default;
    };
    struct PublicFeed {
        bool operator==(const PublicFeed&) const = default;
    };

    std::variant<User, TeamUser, CorvaneGroup, TextMessage, PublicFeed> target;

    bool operator==(const ShareItem&) const = default;
};

}  // namespace corvane
