/*
 * Translates between the SDK's own values and the generated mutations that establish who a player
 * is. A request's operation() fills the mutation from its fields, and its result() reads the data
 * that comes back for it. Nothing is sent or kept here. A root field that is null is read as an
 * absent result or as false, not as a failure.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/IdentityRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

namespace corvane {

GraphSchema::UpdateUserAndVerifyUserIdComplyMutation UpdateUserAndVerifyUserIdComplyMutation::operation()
    const {
    using GraphSchema::VerificationProcedure;
    // Every procedure other than the full check is sent as age assurance, so a new one needs a
    // case of its own here.
    const bool isFullCheck = verificationProcedure == CorvaneIDVerificationProcedure::fullKYCVerification;
    // The date is split into day, month and year here, so no time of day goes along.
    const CalendarDay day = CalendarDay::of(dob);
    return {
        .updateUsersPrivateInput = {.address = address,
                                    .addressCont = addressContinued,
                                    .city = city,
                                    .email = email,
                                    .firstName = firstName,
                                    .lastName = lastName,
                                    .state = state,
                                    .zip = zip},
        .dobDay = day.day,
        .dobMonth = day.month,
        .dobYear = day.year,
        .verificationProcedure = isFullCheck ? VerificationProcedure::fullKycVerification
                                             : VerificationProcedure::ageAssuranceVerification,
        .where = {.id = GraphSchema::Comparison_Where_Eq_UUID{userId}},
    };
}

std::optional<VerifyUserOutput> UpdateUserAndVerifyUserIdComplyMutation::result(
    const GraphSchema::UpdateUserAndVerifyUserIdComplyMutation::Data& data) const {
    const auto found = data.updateUserAndVerifyIdcomply();
    // Nothing found is kept apart from a check that ran and left the player unverified.
    if (!found) return {};
    return VerifyUserOutput{
        .verified = found->verified(),
        .errorCode = found->errorCode(),
        .errorMessage = found->errorMessage(),
        .shouldScanID = found->shouldScanId(),
        .queryID = found->queryId(),
    };
}

std::optional<std::string> VerifyUserScanStart::result(
    const GraphSchema::VerifyUserScanStartOutputMutation::Data& data) const {
    const auto scan = data.verifyUserScanStart();
    return scan ? std::optional(scan->mobileFormUrl()) : std::nullopt;
}

bool VerifyUserScanFinish::result(const GraphSchema::VerifyUserScanFinishOutputMutation::Data& data) const {
    const auto scan = data.verifyUserScanFinish();
    // A missing answer counts as not submitted.
    return scan && scan->submitted();
}

GraphSchema::SetUserTaxInformationMutation SetUserTaxInformation::operation() const {
    const CalendarDay day = CalendarDay::of(dob);
    // From here on the number stands in the mutation as plain text, outside its SecretText, so the
    // mutation must not be logged.
    return {
        {.dobDay = day.day, .dobMonth = day.month, .dobYear = day.year, .taxId = std::string(ssn.reveal())}};
}

bool SetUserTaxInformation::result(const GraphSchema::SetUserTaxInformationMutation::Data& data) const {
    const auto answer = data.setUserTaxInformation();
    return answer && answer->success();
}

}  // namespace corvane
