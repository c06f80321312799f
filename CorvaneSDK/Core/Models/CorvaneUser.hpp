#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/Fields.hpp"

namespace platform {
class JSON;
}
namespace GraphSchema {
class FullUser;
class PrivateUser;
class PublicUser;
}  // namespace GraphSchema

namespace corvane {

using namespace platform;

enum class VerificationStatus : uint8_t {
    verified,
    unverified,
    failedVerification,
    erroredVerification,
    pendingScanVerification,
    closed,
    closedPending,
    blocked,
    suspended,
    shouldScan,
    ageAssuranceVerified,
};
constexpr auto rawValues(VerificationStatus) {
    return std::array<std::string_view, 11>{
        "VERIFIED",
        "UNVERIFIED",
        "VERIFICATION_FAILED",
        "VERIFICATION_ERROR",
        "VERIFICATION_SCAN_PENDING",
        "CLOSED",
        "CLOSED_PENDING",
        "BLOCKED",
        "SUSPENDED",
        "USER_SCAN_REQUIRED",
        "AGE_ASSURED_VERIFIED",
    };
}

// Why the check of an identity document failed.
enum class KycFailureCode : uint8_t { documentExpired, failure };
constexpr auto rawValues(KycFailureCode) {
    return std::array<std::string_view, 2>{"ID_SCAN_DOCUMENT_EXPIRED", "ID_SCAN_FAIL"};
}

// What only the players themselves may see.
struct PrivateInfo {
    std::optional<std::string> globalId = {};
    std::optional<std::string> address = {};
    std::optional<std::string> addressCont = {};
    std::optional<std::string> city = {};
    std::optional<std::string> email = {};
    Decimal balance = {};  // both of the next together
    Decimal cashBalance = {};
    Decimal corvaneBucksBalance = {};
    std::string lastName = {};
    std::string firstName = {};
    std::optional<std::string> phoneNumber = {};
    std::optional<std::string> state = {};
    std::optional<std::string> zip = {};
    VerificationStatus accountStatus = VerificationStatus::unverified;
    std::optional<KycFailureCode> kycFailureCode = {};
    bool referralBonusEligible = false;
    bool taxInfoCollected = false;
    std::optional<Date> tosAcceptTimestamp = {};

    static PrivateInfo from(const GraphSchema::PrivateUser&);

    bool hasEmailAndZip() const;

    bool operator==(const PrivateInfo&) const = default;
};

// Switches that the backend sets for its test users.
struct TestingOverrides {
    bool disableBiometrics = false;

    // Everything stays off in production, whatever the backend says.
    static TestingOverrides from(const std::optional<JSON>& overrides);

    bool operator==(const TestingOverrides&) const = default;
};

// A player: the one who is signed in, or another. An empty id means that there is nobody: CorvaneUser().
struct CorvaneUser {
    std::string id;
    std::optional<std::string> socialConnectionId = {};
    std::string username = {};
    std::optional<std::string> avatarURL = {};
    int64_t loyaltyPoints = 0;
    TestingOverrides testingOverrides = {};
    std::optional<PrivateInfo> private_ = {};  // only of the player who is signed in

    static CorvaneUser from(const GraphSchema::PublicUser&,
                            std::optional<std::string> socialConnectionId = {});
    static CorvaneUser from(const GraphSchema::FullUser&);

    // The player who is signed in, as the user service knows them at this moment.
    static const CorvaneUser& current();

    bool hasCompleteProfile() const;
    // The label for the player who is signed in, the name of everybody else.
    std::string displayName(const std::string& currentUserLabel) const;

    // One for the device, whoever is signed in.
    static std::optional<Date> dateOfBirth();
    static void setDateOfBirth(std::optional<Date> date);

    const std::string& identity() const { return id; }
    friend bool operator==(const CorvaneUser& a, const CorvaneUser& b) {
        return equalBy(&CorvaneUser::id, a, b);
    }
};

}  // namespace corvane
