#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

namespace corvane {

struct Address {
    std::optional<std::string> address = {};
    std::optional<std::string> addressCont = {};
    std::optional<std::string> city = {};
    std::optional<std::string> state = {};  // its two letters
    std::optional<std::string> zip = {};

    bool operator==(const Address&) const = default;
};

// The player as the host sees them, and what the host can tell the SDK of them.
struct SDKUser {
    std::optional<std::string> id = {};  // only the SDK knows it
    std::optional<std::string> username = {};
    std::optional<std::string> avatarURL = {};
    std::optional<std::string> phoneNumber = {};
    std::optional<std::string> email = {};
    std::optional<std::string> firstName = {};
    std::optional<std::string> lastName = {};
    std::optional<Address> address = {};
    Decimal balance = {};
    VerificationStatus accountStatus = VerificationStatus::unverified;
    std::optional<Date> dateOfBirth = {};

    static SDKUser from(const CorvaneUser& user);

    bool operator==(const SDKUser&) const = default;
};

}  // namespace corvane
