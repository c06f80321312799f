/*
 * Holds the details a player types, sends them to the backend and decides which popup stands in
 * front of the form. The player's record comes in through the user service, fills the empty fields
 * and sets the status. A submission sends the details and then waits until that same record shows
 * a pass. Both paths meet in verificationStatus, which playerArrived() sets and the submission
 * reads.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDate.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/LatestRecord.hpp"
#include "CorvaneSDK/Core/Services/KnownPlayer.hpp"

namespace corvane {

// A verified player passes either way. One with ageAssuranceVerified passes only the age assurance
// procedure, so the same status gives false for fullKYCVerification.
bool hasPassed(VerificationStatus status, CorvaneIDVerificationProcedure procedure) {
    return status == VerificationStatus::verified ||
           (status == VerificationStatus::ageAssuranceVerified &&
            procedure == CorvaneIDVerificationProcedure::ageAssuranceVerification);
}

void IDDetailsViewModel::init() {
    submission.onFailure([this](const std::exception& error) {
        log->error("Error verifying user via IDComply: " + std::string(error.what()), "Corvane");
        const bool canScan = verificationStatus == VerificationStatus::shouldScan;
        // A step that has set its own error is not given a second popup. With no record yet the
        // status is empty, which counts as not being asked to scan.
        if (!showVerifyIdError()) (canScan ? showIdScanButton : showUnableToVerifyPopup) = true;
        return error.what();
    });
    // It stays while the date is being mended.
    dobDigits.onSet([this](const std::string&) {
        // Judged only at eight digits. With seven the last verdict stands, but valid() also wants
        // a date.
        if (dobDigits().size() == 8) dobError = !isAdult(dob());
    });
    user->currentUser.publisher()
        .sink([this](const CorvaneUser& player) { playerArrived(player); })
        .store(cancellables);
    // Asked for after subscribing, so that the answer finds a listener.
    user->refresh();  // a document may have been read since
}

// What the player types is never overwritten, so the form is filled in once.
void IDDetailsViewModel::playerArrived(const CorvaneUser& player) {
    if (!player.private_) return;
    const VerificationStatus status = player.private_->accountStatus;
    const bool isFirst = !verificationStatus;
    // An empty status differs from any other, so the first record always counts as news. A later
    // record with the same status doesn't reopen a popup.
    const bool isNews = verificationStatus != status;
    verificationStatus = status;
    if (isFirst) fillIn(player);
    // The form is seen before the news.
    if (isNews) statusNews = mainQueue().timer(0.5, [=, this] { showStatus(status); });
}

// The record may come while they are typing.
void IDDetailsViewModel::fillIn(const CorvaneUser& player) {
    const auto fill = [](Published<std::string>& field, const std::optional<std::string>& text) {
        if (field().empty()) field = text.value_or("");
    };
    const PrivateInfo& known = *player.private_;
    fill(firstName, known.firstName);
    fill(lastName, known.lastName);
    fill(address, known.address);
    fill(addressContinued, known.addressCont);
    fill(city, known.city);
    fill(state, known.state);
    fill(zip, known.zip);
    const auto sent = CorvaneUser::dateOfBirth();
    // The date sent earlier comes before the one known for this player.
    if (const auto born = sent ? sent : KnownPlayer::dateOfBirth(player.id))
        fill(dobDigits, birthDateDigits(*born));
    // A date that came from KnownPlayer fills the field but doesn't count as sent.
    if (!sent) return;
    // All of it was sent before, and the check didn't find them.
    const bool isComplete = std::ranges::none_of(
        std::array{firstName(), lastName(), address(), city(), state(), zip(), known.email.value_or("")},
        &std::string::empty);
    // The email is looked up in the record because the form's field isn't filled in here. The
    // second address line may be empty and isn't checked.
    if (isComplete && known.accountStatus == VerificationStatus::unverified)
        showVerifyIdError = IDVerifyError{IDVerifyError::idNotFound};
}

// Sets all three flags each time, so at most one is on: failedVerification turns on the second and
// clears the others. A verify error is left alone.
void IDDetailsViewModel::showStatus(VerificationStatus status) {
    using enum VerificationStatus;
    showScanPendingPopup = status == pendingScanVerification;
    showUnableToVerifyPopup = status == erroredVerification || status == failedVerification;
    showIdScanButton = status == shouldScan;
}

std::optional<Date> IDDetailsViewModel::dob() const {
    return birthDateFrom(dobDigits());
}

bool IDDetailsViewModel::valid() const {
    const std::array required{firstName(), lastName(), address(), city(), state(), zip(), email()};
    // A minor's date is a valid day, so dob() alone would let it through.
    return std::ranges::none_of(required, &std::string::empty) && dob() && !dobError();
}

void IDDetailsViewModel::submitToIDComply() {
    if (!valid()) return;
    showEmailError = !isValidEmail(email());
    if (!showEmailError()) submission.start([this] { return verify(); });
}

Async<> IDDetailsViewModel::verify() {
    // Taken once, so the date that is stored is the one that was sent, even if the field changes
    // meanwhile.
    const Date born = dob().value();
    const PlayersVisit visit;
    const auto found = co_await check(born);
    visit.requireStillHere();
    // No answer and a refusal both end here without a verify error, so the failure handler picks
    // the popup.
    if (!found || !found->verified) {
        user->refresh();  // the player may be asked for a document now
        throw APIError(found ? "User not verified" : "Action returned nil");
    }
    CorvaneUser::setDateOfBirth(born);
    co_await awaitStatus();
}

// Only the backend itself refuses anybody. Whose details or answer were lost may have passed, or may try again.
Async<std::optional<VerifyUserOutput>> IDDetailsViewModel::check(Date born) {
    // Noted before the request, since a record arriving during it may change the status.
    const auto before = verificationStatus.value_or(VerificationStatus::unverified);
    try {
        co_return co_await api->mutation(UpdateUserAndVerifyUserIdComplyMutation{
            .userId = user->userId(),
            .firstName = firstName(),
            .lastName = lastName(),
            .address = address(),
            .addressContinued = addressContinued(),
            .city = city(),
            .state = state(),
            .zip = zip(),
            .email = email(),
            .verificationProcedure = verificationProcedure,
            .dob = born,
        });
    } catch (const APIError& error) {
        if (!answerWasLost(error)) {
            // A refusal from the backend keeps the general popup, while another failure shows its
            // own text.
            if (error.kind() != APIError::Kind::graphQL)
                showVerifyIdError = IDVerifyError{IDVerifyError::unknown, error.what()};
            throw;
        }
    }
    // Reached only when the answer was lost. It stands after the handler because C++ allows no
    // co_await inside a catch block.
    const auto record = co_await latestRecord(api);
    // An unchanged status can't tell a lost request from a lost answer. If it went from unverified
    // to verified, the request did arrive.
    if (!record || record->accountStatus == before) {
        showVerifyIdError =
            IDVerifyError{IDVerifyError::unknown,
                          "The connection was lost before the answer came. You may have passed: "
                          "please look again in a few minutes."};
        throw APIError("Nobody knows yet whether they have passed");
    }
    co_return VerifyUserOutput{.verified = hasPassed(record->accountStatus, verificationProcedure)};
}

// The answer alone opens nothing: the player's record has to say the same. The flow around the form closes with it.
Async<> IDDetailsViewModel::awaitStatus() {
    // Checks once a second and asks again at 0, 5, 10, 15, 20 and 25 seconds, then gives up at 30.
    // playerArrived() changes the status during the sleeps.
    constexpr int patience = 30, longestAnswer = 5;  // seconds
    for (int waited = 0; !verificationStatus || !hasPassed(*verificationStatus, verificationProcedure);
         ++waited) {
        if (waited == patience) {
            showVerifyIdError =
                IDVerifyError{IDVerifyError::unknown,
                              "Your details were accepted, but your account isn't open yet. Please "
                              "look again in a few minutes."};
            throw APIError("The account's status didn't follow");
        }
        // Asking again drops the answer that is on its way.
        if (waited % longestAnswer == 0) user->refresh();
        co_await sleepFor(1);
    }
}

}  // namespace corvane
