#pragma once

#include "CorvaneSDK/Core/Models/CorvaneGroup.hpp"

// How players bring each other together.
namespace corvane {

struct FriendInvite {
    std::string id;
    CorvaneUser from;
    std::optional<CorvaneUser> to = {};

    bool operator==(const FriendInvite&) const = default;
};

struct GroupInvite {
    std::string id;
    CorvaneUser from;
    std::optional<CorvaneUser> to = {};
    CorvaneGroup group;

    bool operator==(const GroupInvite&) const = default;
};

// A player who came through another's link, and what that led to.
struct Referral {
    std::string id;
    CorvaneUser referredBy;
    CorvaneUser referred;
    std::optional<std::string> contestId = {};
    std::optional<std::string> irlContestId = {};
    std::optional<std::string> transactionId = {};

    bool operator==(const Referral&) const = default;
};

}  // namespace corvane
