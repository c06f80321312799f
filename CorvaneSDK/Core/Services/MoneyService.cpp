#include "CorvaneSDK/Core/Services/MoneyService.hpp"

#include <algorithm>

#include "CorvaneSDK/Authentication/BackendsTime.hpp"
#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

static const std::string category = "MoneyService";

void MoneyService::init() {
    auth->userId.publisher().removeDuplicates().dropFirst().sink([this] { ++visit; }).store(cancellables);
}

// --- Before it is sent ---

void MoneyService::requireNothingUnderWay() const {
    if (isUnderWay()) throw APIError("Your last transaction is still on its way. Please wait a moment.");
}

// Who has excluded themselves can still take their money out.
void MoneyService::requirePlayer(const MoneyTerms& terms) const {
    const CorvaneUser& player = user->currentUser.value();
    requireOpenAccount(player);
    // The backend insists on it by its own clock. Where the device's is slow, nobody has to wait longer than that.
    const Date now = std::max(Date::now(), backendsTime(*auth));
    if (terms.context != LocationCheckContext::withdraw && user->excludedUntil.value() > now)
        throw UserStateError(UserStateError::Kind::selfExcluded);
}

void MoneyService::requireFunds(const MoneyTerms& terms) const {
    if (terms.costs > user->userBalance().value_or(0))
        throw UserStateError(UserStateError::Kind::insufficientFunds);
}

// Comes after the funds: who lacks both proves it on the way to the money.
void MoneyService::requireProvenIdentity(const MoneyTerms& terms) const {
    const bool isForMoney = terms.costs > Decimal(0) || productKey(terms.context) == "Money";
    if (isForMoney) requireVerifiedAccount(user->currentUser.value());
}

// --- While it is under way ---

void MoneyService::begin(int visit) {
    requireStillHere(visit);
    requireNothingUnderWay();
    isUnderWay = true;
}

void MoneyService::requireStillHere(int visit) const {
    if (visit != this->visit) throw Abandoned();
}

// Whatever has come of it, the balance may be another one now.
void MoneyService::end(int visit) {
    isUnderWay = false;
    if (visit == this->visit) user->refresh();
}

// What still comes of it when the player has left changes nothing: it is never sent. Nor is anybody else asked then.
Async<> MoneyService::agreement(std::function<Async<>()> authorize, MoneyListener listener) {
    if (listener.isGone()) throw Abandoned();
    const AnyCancellable end([this] { wayOut = nullptr; });
    AnyCancellable closing;
    Cancellables asking;
    co_await withContinuation([&](const Continuation<>& answer) {
        const auto leave = [answer] { answer.fail(PaymentCancelled()); };
        closing = listener.leaves().sink(leave);
        wayOut = leave;
        answerWith(authorize, answer).store(asking);
    });
}

// The device's owner may never have said whether it may be known.
Async<> MoneyService::askForPlace() {
    co_await location->requestWhenInUseAuthorization();
}

// Otherwise the end is told by the book, as soon as the player can hear of it.
void MoneyService::requireListener(const MoneyListener& listener, int visit, const std::string& id,
                                   MoneyEnding ending) {
    const bool isHeard = visit == this->visit && !listener.isGone();
    if (isHeard && ending != MoneyEnding::notKnownYet)
        book->strikeOut(id);
    else
        book->leave(id);
    if (!isHeard) throw Abandoned();
}

MoneyProblem MoneyService::problem(std::exception_ptr error, bool wasSent) const {
    try {
        std::rethrow_exception(error);
    } catch (const APIError& refusal) {
        LoggedFailure{.log = "A transaction wasn't confirmed: ", .category = category}(refusal);
        if (wasSent && answerWasLost(refusal))
            return {MoneyEnding::notKnownYet, std::make_exception_ptr(NotKnownYet(error))};
        // The backend may find out later than we that there isn't enough money.
        const UserStateError insufficientFunds(UserStateError::Kind::insufficientFunds);
        if (refusal.errorDescription() == insufficientFunds.what())
            return {MoneyEnding::refused, std::make_exception_ptr(insufficientFunds)};
    } catch (const std::exception& refusal) {
        log->info(std::string("A transaction wasn't begun: ") + refusal.what(), category);
    }
    return {MoneyEnding::refused, error};
}

}  // namespace corvane
