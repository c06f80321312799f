/*
 * Takes the player from an amount to money paid out or turned into credit, and tells what became
 * of it. choose() checks the amount and puts an order before the player; withdraw() takes that
 * order and sends it through payOut() or, for the hosted type, openPage(). Credit goes its own
 * way, from a loaded offer through convertToCreditPressed() to convert(). Both ways pass
 * isAmountAllowed() and isFree(), share one overlay text and report through news, and what their
 * submissions throw goes to explain(). init() has to run first, since it sets the amount, the
 * subscriptions and the failure handlers.
 */
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalFundsViewModel.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Screens/Funds/Explanation.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionPrimer.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "Platform/UI/Keyboard.hpp"

namespace corvane {

using Kind = WithdrawalNews::Kind;

void WithdrawalFundsViewModel::init() {
    amount = config->minWithdrawalAmount();
    // The field mends a wrong amount by itself, and the problem tells why. Whoever begins another one has read it.
    amount.onSet([this](const Decimal&) {
        if (amount().isZero()) errorText = std::nullopt;
    });
    user->currentUser.publisher()
        .sink([this](const CorvaneUser& player) {
            // A player without a private record counts as having nothing, and problemWith() then
            // refuses whatever is typed.
            availableBalance = player.private_ ? player.private_->cashBalance : Decimal(0);
            const Decimal& most = config->maxWithdrawalAmount();
            log->debug("maxAmount: " + (availableBalance() < most ? "the balance" : most.toString()),
                       "WithdrawalFunds");
        })
        .store(cancellables);

    // Those that are chosen on screens of their own. An account's number stays nowhere longer than it has to.
    funds->defaultWithdrawalMethod = std::nullopt;
    // The value was emptied just before subscribing, so a method left over from earlier can't be
    // taken for an answer.
    funds->defaultWithdrawalMethod.publisher()
        .receiveOnMain()
        .sink([this](const auto& method) {
            // Another window may have asked.
            if (!method || !std::exchange(asksElsewhere, false)) return;
            // Emptying the value publishes again, and the test above stops that round because
            // there is no method in it. The exchange has already taken the flag back, so one
            // request is answered once.
            funds->defaultWithdrawalMethod = std::nullopt;
            choose(*method);
        })
        .store(cancellables);

    // The partner and the player's switches may come later than the screen.
    combineLatest(amount.publisher().removeDuplicates(), partner->provider.publisher(),
                  featureFlags->isWaitingForUser.publisher())
        .debounce(1)
        .sink([this] {
            // The wait gathers quick changes of the amount into one load. An amount put in while
            // the provider or the flags are still missing gets its offer later, as those
            // publishers lead to the same check.
            if (isConvertToCreditEnabled()) offer.load();
        })
        .store(cancellables);

    // Both handlers go through explain(); the kind tells it whether a withdrawal or a conversion
    // failed.
    withdrawing.onFailure([this](const std::exception& error) { return explain(error, Kind::failed); });
    converting.onFailure([this](const std::exception& error) { return explain(error, Kind::converted); });
    compliance->updateRiskwell("WithdrawalFunds");
}

// --- What the player reads ---

DecimalRange WithdrawalFundsViewModel::limits() const {
    // The upper end can't fall below the lower one. With a minimum of 10, a maximum of 500 and a
    // balance of 5, min gives 5 and max lifts it to 10, so the range is 10 to 10; with a balance
    // of 200 it is 10 to 200.
    const Decimal& least = config->minWithdrawalAmount();
    return {least, std::max(least, std::min(availableBalance(), config->maxWithdrawalAmount()))};
}

std::string WithdrawalFundsViewModel::minimumWithdrawalText() const {
    return formattedMoney(limits().lower) + " minimum withdrawal";
}

bool WithdrawalFundsViewModel::requiresSSN() const {
    // A player whose private record isn't there counts as not having given the number.
    const auto& player = user->currentUser.value().private_;
    return config->requireSSNForWithdrawal() && !(player && player->taxInfoCollected);
}

std::string WithdrawalFundsViewModel::problemWith(const Decimal& amount) const {
    const auto [least, most] = limits();
    // Comes first, because with an empty wallet the range would still read from the minimum to the
    // minimum.
    if (availableBalance() <= 0) return "You don't have enough balance to withdraw";
    if (amount < least || amount > most)
        return "Please enter an amount between " + dollars(least) + " and " + dollars(most);
    // Reached when the balance lies below the minimum. With a balance of 5 and a minimum of 10, an
    // amount of 10 passes the range test above and is refused here.
    if (amount > availableBalance())
        return dollars(amount) + " is larger than your available balance of " + dollars(availableBalance());
    return "";
}

// --- Paid out ---

bool WithdrawalFundsViewModel::isAmountAllowed() {
    const std::string problem = problemWith(amount());
    // A good amount also takes the old error away, so choose() needn't clear it.
    errorText = problem.empty() ? std::nullopt : std::optional(problem);
    // The primer holds back a good amount too: while its popup is up the result is false, although
    // errorText is empty.
    if (problem.empty() && isPermissionPrimerDue()) showPermissionsPopup = true;
    return problem.empty() && !showPermissionsPopup();
}

// One that was begun elsewhere may still be on its way.
bool WithdrawalFundsViewModel::isFree() {
    // Both are asked: the service for a transaction under way, and this screen's own page, which
    // counts as busy as long as it has an address.
    if (!money->isUnderWay() && !page.nuveiURL()) return true;
    errorText = "Your last transaction is still on its way. Please wait a moment.";
    return false;
}

void WithdrawalFundsViewModel::choose(const WithdrawalMethod& method) {
    // isFree() must come second: it writes its own errorText, which isAmountAllowed() would wipe
    // away.
    if (!isAmountAllowed() || !isFree()) return keyboard().dismiss();
    const auto* check = std::get_if<Check>(&method);
    if (check && check->address.empty()) {
        errorText = "We don't know where to mail a check to. Please contact support, or choose another way.";
        return keyboard().dismiss();
    }
    // The conditions are fixed here and stay with the order, so payOut() sends the fee the player
    // agreed to even when the configuration is loaded again in between.
    const WithdrawalOrder asked{.amount = amount(),
                                .method = method,
                                .conditions = WithdrawalConditions::of(*config, typeOf(method)),
                                .destination = destinationOf(method)};
    keyboard().dismiss();
    // Something has to be left after the fee. With a fee of 2, an amount of 2 is refused and 2.01
    // becomes an order.
    if (asked.amount > asked.conditions.fee)
        order = asked;
    else
        errorText =
            "The processing fee of " + dollars(asked.conditions.fee) + " would use up the whole amount";
}

std::string WithdrawalFundsViewModel::destinationOf(const WithdrawalMethod& method) const {
    // The account number is revealed just long enough to be masked; the masked form is what goes
    // into the destination.
    if (const auto* account = std::get_if<ACHAccount>(&method))
        return maskAccountNumber(account->accountNumber.reveal());
    const auto* check = std::get_if<Check>(&method);
    if (!check) return "";
    // Without a private record the name and place stay blank instead of failing; the street
    // address comes from the check itself.
    const PrivateInfo player = user->currentUser.value().private_.value_or(PrivateInfo());
    return player.firstName + " " + player.lastName + "\n" + check->address + "\n" +
           player.city.value_or("") + ", " + player.state.value_or("") + " " + player.zip.value_or("");
}

void WithdrawalFundsViewModel::withdraw() {
    if (!order()) return;
    // Copied before the order is cleared, since the coroutine works on the copy. Once it is
    // cleared, a second press returns at the test above.
    const WithdrawalOrder agreed = *order();
    order = std::nullopt;
    startOnce(withdrawing, question, [=, this]() -> Async<> {
        // Lives until the coroutine ends and then clears the overlay, whether the work finished,
        // stopped early or threw.
        const AnyCancellable end([this] { loadingOverlayText = std::nullopt; });
        const bool isHosted = agreed.conditions.type == WithdrawalType::nuvei;
        co_await (isHosted ? openPage(agreed) : payOut(agreed));
    });
}

// False when the tax office wants to know the player first; its form has come by itself then.
Async<bool> WithdrawalFundsViewModel::needsNoNewForm() {
    // Taken before the wait, so that the check after reload() can notice if the player has changed
    // meanwhile.
    const PlayersVisit visit;
    // Read before and after the reload. The answer is false in one case: no form was needed before
    // and one is needed now. A player who needed it all along gets true.
    const bool neededForm = requiresSSN();
    co_await config->reload();
    visit.requireStillHere();
    co_return neededForm || !requiresSSN();
}

Async<> WithdrawalFundsViewModel::payOut(WithdrawalOrder agreed) {
    const auto attempt = money->confirm(
        Withdrawal{.amount = agreed.amount, .method = agreed.method, .conditions = agreed.conditions});
    loadingOverlayText = "Submitting Withdrawal...";
    if (!co_await needsNoNewForm()) co_return;
    // Placed after the reload, so that it runs with the configuration just fetched.
    attempt->check();  // before anybody is asked to agree
    const auto outcome = co_await attempt.send(listener);
    // An exception from this call skips the good news below and goes to explain() instead.
    outcome.answer();
    news = WithdrawalNews{Kind::paidOut, agreed.successTitle(), agreed.successMessage()};
}

// The tests go from the special to the general: an abandoned visit is neither logged nor shown, an
// unconfirmed outcome gets the same news for withdrawals and conversions, and the rest depends on
// the kind. The returned text goes back to the submission that failed.
std::string WithdrawalFundsViewModel::explain(const std::exception& error, Kind kind) {
    if (dynamic_cast<const Abandoned*>(&error)) return "";  // whoever sits here now wanted nothing
    log->error(std::string("Error withdrawing funds error=") + error.what(), "WithdrawalFunds");
    const std::string problem = explanation(error);
    if (dynamic_cast<const NotKnownYet*>(&error)) {
        // Nobody should miss this, or withdraw again because of it.
        news = WithdrawalNews{Kind::notKnownYet, "WITHDRAWAL NOT CONFIRMED YET", problem};
        return problem;
    }
    // Counts conversions that end in errorText as well, but not unconfirmed ones, which have
    // returned above.
    if (kind == Kind::converted) analytics->trackEvent("Convert2CreditFailureViewed");
    // These three become a line in errorText instead of news, for conversions too, so they are
    // tested before the kind.
    if (dynamic_cast<const BiometricError*>(&error) || dynamic_cast<const ChangedMeanwhile*>(&error) ||
        dynamic_cast<const PaymentCancelled*>(&error))
        errorText = problem;
    else if (kind == Kind::converted)
        news = WithdrawalNews{kind, "An Error Occurred", problem};
    else
        news = WithdrawalNews{kind, "UNABLE TO WITHDRAW",
                              problem +
                                  "\n\nThere was an error with the withdrawal. You can try again or "
                                  "contact our support for assistance."};
    return problem;
}

// --- On the processor's page ---

Async<> WithdrawalFundsViewModel::openPage(WithdrawalOrder agreed) {
    analytics->trackEvent("ACHWithdrawalPressed");
    analytics->trackEvent("ACHWithdrawalConfirmTermsPressed");
    loadingOverlayText = "Loading...";
    // Errors kept here go to errorText and let the coroutine end normally, so explain() doesn't
    // run for them. The two kinds thrown again do reach the submission.
    try {
        if (!co_await needsNoNewForm()) co_return;
        // The order is captured by value, so the callback doesn't depend on the frame of
        // openPage().
        co_await page.open({.amount = agreed.amount,
                            .type = GraphSchema::NuveiTransactionType::withdrawal,
                            .paymentMethod = GraphSchema::NuveiPaymentMethod::apmgwEcheckselect,
                            .fee = agreed.conditions.fee},
                           [=, this](MoneyResult status) { paidOnPage(agreed, status); });
    } catch (const Abandoned&) {
        throw;
    } catch (const StillOpen&) {
        throw;  // they are asked
    } catch (const std::exception& error) {
        // No money was under way yet.
        analytics->trackEvent("ACHWithdrawalFailed");
        errorText = explanation(error);
    }
}

void WithdrawalFundsViewModel::paidOnPage(const WithdrawalOrder& agreed, MoneyResult status) {
    using enum MoneyResult;
    // Thrown before news is set, so a declined withdrawal isn't told as paid out.
    if (status == undone) throw APIError("The withdrawal was declined. Nothing has left your wallet.");
    // Whatever is neither undone nor done is told as pending, with the amount less the fee: 50
    // with a fee of 2 reads as 48.
    news =
        status == done
            ? WithdrawalNews{Kind::paidOut, agreed.successTitle(), agreed.successMessage()}
            : WithdrawalNews{Kind::paidOut, "WITHDRAWAL PENDING",
                             "Your " + formattedMoney(agreed.amount - agreed.conditions.fee) +
                                 " withdrawal is on its way. Your transaction history shows its progress."};
}

// --- As credit ---

bool WithdrawalFundsViewModel::isConvertToCreditEnabled() const {
    return partner->provider() && featureFlags->isEnabledNow(FeatureFlag::convertToCredit);
}

Async<std::optional<WithdrawalFundsViewModel::Conversion>> WithdrawalFundsViewModel::offerFor(
    Decimal amount) {
    // Kept in a local across the wait, so the provider that is asked is the one that was tested.
    const auto provider = partner->provider();
    if (!provider) co_return std::nullopt;
    // The amount travels with the credit, so that currentOffer() can tell what the offer was
    // worked out for.
    co_return Conversion{.amount = amount, .credit = co_await provider->withdrawMethod(amount)};
}

std::optional<WithdrawalFundsViewModel::Conversion> WithdrawalFundsViewModel::currentOffer() const {
    // An offer for 25 is hidden as soon as the amount reads 30, until a load brings one for 30.
    // Without the comparison the player could agree to credit for another amount.
    return offer() && offer()->amount == amount() ? offer() : std::nullopt;
}

void WithdrawalFundsViewModel::convertToCreditPressed() {
    // The offer is looked at first, so a press without one leaves errorText and the popup as they
    // are.
    if (!currentOffer() || !isAmountAllowed() || !isFree()) return;
    conversion = currentOffer();
    keyboard().dismiss();
    analytics->trackEvent("Convert2CreditPressed");
    analytics->trackEvent("ConvertFundsViewed");
}

void WithdrawalFundsViewModel::convert(const Conversion& agreed) {
    analytics->trackEvent("ConvertFundsPressed");
    startOnce(converting, question, [=, this]() -> Async<> {
        const AnyCancellable end([this] { loadingOverlayText = std::nullopt; });
        // Made from the conversion the player agreed to, not from offer(), which may have been
        // loaded anew since.
        const auto attempt =
            money->confirm(CreditConversion{.amount = agreed.amount, .offer = agreed.credit});
        loadingOverlayText = "Processing...";
        const auto outcome = co_await attempt.send(listener);
        const auto& [status, message] = outcome.answer();
        news = WithdrawalNews{Kind::converted, "Transaction " + capitalized(status), message};
        analytics->trackEvent("Convert2CreditSuccessViewed");
    });
}

}  // namespace corvane
