#pragma once

#include "CorvaneSDK/Core/Models/CorvaneIDVerificationProcedure.hpp"
#include "GeneratedAPI/SetUserTaxInformationMutation.hpp"
#include "GeneratedAPI/UpdateUserAndVerifyUserIdComplyMutation.hpp"
#include "GeneratedAPI/VerifyUserScanFinishOutputMutation.hpp"
#include "GeneratedAPI/VerifyUserScanStartOutputMutation.hpp"
#include "Platform/Values/SecretText.hpp"

// How the backend finds out who a player is.
namespace corvane {

using namespace platform;

// What the check of a player's details has found.
struct VerifyUserOutput {
    bool verified = false;
    std::optional<std::string> errorCode = {};
    std::optional<std::string> errorMessage = {};
    std::optional<bool> shouldScanID = {};
    std::optional<std::string> queryID = {};
};

// Stores the player's details, and has them checked. What isn't asked for here stays as the backend knows it.
struct UpdateUserAndVerifyUserIdComplyMutation {
    std::string userId;
    std::string firstName, lastName;
    std::string address, addressContinued, city, state, zip;
    std::string email;
    CorvaneIDVerificationProcedure verificationProcedure;
    Date dob;  // a day of the player's calendar

    GraphSchema::UpdateUserAndVerifyUserIdComplyMutation operation() const;
    std::optional<VerifyUserOutput> result(
        const GraphSchema::UpdateUserAndVerifyUserIdComplyMutation::Data& data) const;
};

// Gives the address of the page on which the player shows an identity document.
struct VerifyUserScanStart {
    std::string redirectUrl;

    GraphSchema::VerifyUserScanStartOutputMutation operation() const { return {redirectUrl}; }
    std::optional<std::string> result(const GraphSchema::VerifyUserScanStartOutputMutation::Data& data) const;
};

// Whether the player has shown one.
struct VerifyUserScanFinish {
    GraphSchema::VerifyUserScanFinishOutputMutation operation() const { return {}; }
    bool result(const GraphSchema::VerifyUserScanFinishOutputMutation::Data& data) const;
};

struct SetUserTaxInformation {
    SecretText ssn;
    Date dob;

    GraphSchema::SetUserTaxInformationMutation operation() const;
    bool result(const GraphSchema::SetUserTaxInformationMutation::Data& data) const;
};

}  // namespace corvane
