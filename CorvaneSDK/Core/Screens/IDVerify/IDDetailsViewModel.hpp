#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/IdentityRequests.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Why an identity check can't go on as it is. Some come with a message of the backend's own.
struct IDVerifyError {
    enum Kind : uint8_t {
        invalidResult,
        unknown,
        scanRequired,
        tooManyAttempts,
        birthdayNotMatched,
        idNotFound,
        userFlagged,
        idProcessingError,
        duplicateAttempt,
    };

    Kind kind;
    std::string message = {};

    bool operator==(const IDVerifyError&) const = default;
};

// Whether a player with this status has passed such a check.
bool hasPassed(VerificationStatus status, CorvaneIDVerificationProcedure procedure);

// The details by which the backend checks who a player is.
class IDDetailsViewModel : public ObservableObject {
 public:
    explicit IDDetailsViewModel(CorvaneIDVerificationProcedure procedure)
        : verificationProcedure(procedure) {}
    void init();

    const CorvaneIDVerificationProcedure verificationProcedure;
    Published<std::string> firstName{this}, lastName{this}, email{this};
    Published<std::string> address{this}, addressContinued{this}, city{this}, state{this}, zip{this};
    Published<std::string> dobDigits{this};  // MMDDYYYY

    std::optional<Date> dob() const;
    Published<bool> dobError{this, false};  // no day, or that of a minor
    bool valid() const;
    Published<bool> showEmailError{this, false};

    Submission submission{this};
    Published<bool>& isLoading = submission.isLoading;
    void submitToIDComply();

    // --- What stands in the way ---

    Published<std::optional<IDVerifyError>> showVerifyIdError{this};
    Published<bool> showIdScanButton{this, false};
    Published<bool> showScanPendingPopup{this, false};
    Published<bool> showUnableToVerifyPopup{this, false};

 private:
    void playerArrived(const CorvaneUser& player);
    void fillIn(const CorvaneUser& player);
    void showStatus(VerificationStatus status);
    Async<> verify();
    Async<std::optional<VerifyUserOutput>> check(Date born);
    Async<> awaitStatus();

    Injected<GraphQLAPI> api;
    Injected<LoggingService> log;
    Injected<UserService> user;
    std::optional<VerificationStatus> verificationStatus;
    AnyCancellable statusNews;
};

}  // namespace corvane
