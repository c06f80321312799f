#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

namespace corvane {

// An invitation to a matchup, or to one of its teams.
struct Share {
    std::string id;
    CorvaneUser sendingUser;
    std::optional<CorvaneUser> sentToUser = {};
    std::optional<std::string> teamId = {};
    std::optional<std::string> receivingUserId = {};

    bool isFor(const CorvaneUser& user) const { return sentToUser == user || receivingUserId == user.id; }

    bool operator==(const Share&) const = default;
};

}  // namespace corvane
