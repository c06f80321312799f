/*
 * Plain data about a group of users and its owner.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

namespace corvane {

// Friends who play together.
struct CorvaneGroup {
    std::string id;
    std::optional<std::string> socialConnectionId = {};
    CorvaneUser owner;
    std::string name;
    std::optional<std::string> avatarUrl = {};
    std::vector<CorvaneUser> members = {};
    bool isPublic = false;

    // Compares every field, and members in their order: the same friends listed differently make
    // unequal groups.
    bool operator==(const CorvaneGroup&) const = default;
};

}  // namespace corvane
