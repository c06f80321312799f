/*
 * Listens for changes of the account's verification status and answers success or failure with a
 * snack bar; a failure is kept so that the next change can withdraw it.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"

#include <utility>

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

void VerificationNews::init() {
    user->accountStatusChanged.publisher()
        .sink([this](VerificationStatus status) { tell(status); })
        .store(cancellables);
}

void VerificationNews::tell(VerificationStatus status) {
    using Style = CorvaneSnackBar::Style;
    using Procedure = CorvaneIDVerificationProcedure;
    // Any new status withdraws the earlier refusal, even a status that shows nothing itself.
    // exchange empties the field in the same step, so one refusal isn't taken back twice.
    if (refusal) snackBars->takeBack(*std::exchange(refusal, std::nullopt));
    switch (status) {
        case VerificationStatus::verified:
            return snackBars->show({.message = "Identity verification successful", .style = Style::success});
        case VerificationStatus::failedVerification:
        case VerificationStatus::erroredVerification:
            refusal = {.message = "Identity verification unsuccessful",
                       .style = Style::error,
                       .actionMessage = "DETAILS",
                       .screenToPresent = Screen::idVerification(Procedure::fullKYCVerification)};
            return snackBars->show(*refusal);
        default:
            return;
    }
}

}  // namespace corvane
