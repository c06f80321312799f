/*
 * Takes a deposit from the tap to its outcome and clears away cards that can no longer pay. init()
 * has to run first, as it installs the failure handler and the subscriptions the rest relies on. A
 * tap freezes price, method and bonus text into an Agreement, which may wait for the permissions
 * popup before start() sends it through MoneyService or to the hosted page. Both ways check the
 * bonus again before they go on, and both end in depositAccepted() when they succeed. Deposit
 * problems and card removals share one alert, so a removal notice may have to wait in nextAlert.
 */
#include "CorvaneSDK/Core/Screens/Funds/AddFunds/AddFundsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Screens/Funds/Explanation.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionPrimer.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/UserDepositBonusQuery.hpp"
#include "Platform/UI/Keyboard.hpp"

namespace corvane {

namespace {

constexpr auto category = "Deposit";

// Any status other than these three counts as usable, so a card is neither deselected nor removed
// on a mere doubt.
bool isKnownToBeBad(const CreditDebitCard& card) {
    using enum PaymentMethodStatus;
    return card.status == invalid || card.status == expired || card.status == notSupported;
}

}  // namespace

void AddFundsViewModel::init() {
    amount = config->defaultDepositAmount();
    log->debug("maxAmount: " + config->maxDepositAmount().toString(), category);
    // An unconfirmed deposit gets an alert that has to be answered, since the player must not take
    // it for a failed one; other failures pass by in the snack bar. Abandoned shows nothing and
    // yields an empty text.
    depositing.onFailure([this](const std::exception& error) {
        log->debug(error.what(), category);
        if (dynamic_cast<const Abandoned*>(&error))
            return std::string();  // whoever sits here now hasn't paid
        const std::string problem = explanation(error);
        if (dynamic_cast<const NotKnownYet*>(&error))
            alertOverlay = AlertOverlay{.message = "Deposit not confirmed yet",
                                        .subtitle = problem,
                                        .actionTitle = "OK",
                                        .action = [] {}};
        else
            snackBar->show({.message = problem, .style = CorvaneSnackBar::Style::error});
        return problem;
    });

    // Clearing the alert brings up the one that waits. The exchange empties nextAlert before the
    // assignment, so the same notice can't come back when it is cleared in turn.
    alertOverlay.onSet([this](const auto&) {
        if (!alertOverlay() && nextAlert) alertOverlay = std::exchange(nextAlert, std::nullopt);
    });

    funds->subscribeToPaymentMethods();
    funds->depositMethods.publisher()
        .sink([this](const auto& methods) { removeUnusableCards(methods); })
        .store(cancellables);
    funds->defaultDepositMethod.publisher()
        .sink([this](const auto& method) {
            // No method at all, or one without a card, passes as it is; only a card with a bad
            // status is replaced by no selection.
            const bool isUsable = !method || !method->card || !isKnownToBeBad(*method->card);
            selectedDepositMethod = isUsable ? method : std::nullopt;
        })
        .store(cancellables);
    braintree->braintreeSuccess.publisher()
        .sink([this] {
            // Success may be published while no deposit runs, and then nothing would take the
            // overlay away again: only the end of a running deposit clears it.
            if (depositing.isLoading()) loadingOverlayText = "Submitting deposit...";
        })
        .store(cancellables);

    config->depositBonusEnabled.publisher()
        .removeDuplicates()
        .receiveOnMain()
        .sink([this] { apiRemainingBonus.refresh(); })
        .store(cancellables);
    compliance->updateRiskwell("AddFunds");
}

// --- What the player reads ---

std::string AddFundsViewModel::termsText() const {
    // Without a method there is no text, as the fees in it depend on how the player pays.
    if (!selectedDepositMethod()) return "";
    const DepositPrice price = this->price();
    std::string fees;
    if (!price.feeRate.isZero()) fees = percent(price.feeRate) + " service fee";
    // The two fees are joined by "and" only if both exist; a flat fee alone starts the phrase.
    if (!price.feeFixed.isZero())
        fees += (fees.empty() ? "" : " and ") + dollars(price.feeFixed) + " flat fee";
    // Rounded up to whole cents, so that a total of 20.501 reads as 20.51 and never as less than
    // what is due.
    const Decimal total = price.total().rounded(2, Rounding::ceiling);  // as the pay sheet asks for it
    return "By continuing I agree to pay " + dollars(total) +
           (fees.empty() ? "" : " (deposit plus " + fees + ")") +
           " and I agree to Corvane's Terms & Conditions.";
}

bool AddFundsViewModel::showCVVEntry() const {
    const auto& method = selectedDepositMethod();
    return method && method->kind == DepositMethod::Kind::card && config->requireCVC();
}

bool AddFundsViewModel::hasDepositMethod() const {
    return selectedDepositMethod() || !funds->depositMethods().empty();
}

bool AddFundsViewModel::canAddMethods() const {
    return !config->disableInterchecks() && !nuvei->nuveiDepositsEnabled();
}

// requireUnchanged() compares this text with the one agreed to, so whatever changes its wording or
// figures also stops a deposit that is under way.
std::string AddFundsViewModel::bonusOffer() const {
    const auto& remaining = apiRemainingBonus();
    if (!remaining || *remaining <= 0 || config->depositBonusMultiplier().isZero()) return "";
    // The smaller of the two caps counts: with 30 remaining and a maximum of 50, the offer says up
    // to 30.
    return "We'll match " + percent(config->depositBonusMultiplier()) + " of your deposit, up to " +
           formattedMoney(std::min(*remaining, config->depositBonusMax())) + "!";
}

// --- From the tap to the outcome ---

// What stands on the screen at this moment is what is sent; an amount field that is left may still change.
void AddFundsViewModel::submitDeposit() {
    const Agreement agreed{.price = price(), .method = selectedDepositMethod(), .bonusOffer = bonusOffer()};
    keyboard().dismiss();
    // While the hosted page has a URL, a further tap starts nothing.
    if (page.nuveiURL()) return;
    // Without a method the popup is skipped, so that start() can ask for one right away.
    if (agreed.method && isPermissionPrimerDue()) {
        waitsForPermissions = agreed;
        showPermissionsPopup = true;
    } else {
        start(agreed);
    }
}

void AddFundsViewModel::permissionsGiven() {
    // Taking the agreement out as it is read means that a second call finds nothing and can't
    // start the same deposit again.
    if (const auto agreed = std::exchange(waitsForPermissions, std::nullopt)) start(*agreed);
}

void AddFundsViewModel::start(const Agreement& agreed) {
    // The lambda holds a copy of the agreement, because the reference passed in doesn't outlast
    // the caller, while the deposit goes on after it.
    startOnce(depositing, alertOverlay, [=, this]() -> Async<> {
        // Clears the overlay on every way out of this coroutine, the exceptions below included.
        const AnyCancellable end([this] { loadingOverlayText = std::nullopt; });
        if (!agreed.method) throw APIError("Please select a deposit method");
        Deposit::requireDepositWithinLimits(agreed.price.amount);
        if (showCVVEntry() && cvv().empty()) throw APIError("Please enter the card's cvc/cvv");
        // Both coroutines take the agreement by value, so it stays valid while they are suspended.
        co_await (agreed.method->isHosted() ? openPage(agreed) : deposit(agreed));
    });
}

Async<> AddFundsViewModel::deposit(Agreement agreed) {
    using enum DepositMethod::Kind;
    const auto kind = agreed.method->kind;
    // The attempt is built from the agreement and not from the fields on the screen, which may
    // have changed since the tap.
    const auto attempt = money->confirm(Deposit{.price = agreed.price, .method = *agreed.method});
    cvv = SecretText();  // it only had to be there
    loadingOverlayText = kind == paypal  ? "Opening PayPal..."
                         : kind == venmo ? "Opening Venmo..."
                                         : "Submitting deposit...";
    co_await requireUnchanged(agreed);
    attempt->check();  // before anybody is asked to agree
    const auto outcome = co_await attempt.send(listener);
    outcome.answer();
    // An ending other than done that gets past answer() is reported as on its way, not as arrived.
    depositAccepted(outcome.ending() == MoneyEnding::done);
}

Async<> AddFundsViewModel::requireUnchanged(Agreement agreed) {
    // Noted before the first wait and checked after the last one, so that it covers the time both
    // requests take.
    const PlayersVisit visit;
    co_await config->reload();
    if (!agreed.bonusOffer.empty()) co_await apiRemainingBonus.refreshed();
    visit.requireStillHere();
    if (agreed.bonusOffer.empty()) co_return;  // one that comes as a surprise costs nothing
    // Looked at before the texts are compared: if the refresh failed, an equal text would only
    // repeat the old offer and prove nothing.
    if (const auto& problem = apiRemainingBonus.errorMessage()) throw APIError(*problem);
    // What counts is the offer as it was read. With a maximum of 50, a remainder that falls from
    // 80 to 60 still says up to 50 and passes; one that falls to 20 throws.
    if (bonusOffer() != agreed.bonusOffer) throw ChangedMeanwhile("The bonus has");
}

void AddFundsViewModel::depositAccepted(bool hasArrived) {
    amount = 0;  // another tap isn't another deposit
    apiRemainingBonus.load();
    // Returns before dismissFlow is touched, so the screen stays open for a deposit that hasn't
    // arrived yet, even with dismissOnSuccess.
    if (!hasArrived) return snackBar->show({.message = "Your deposit is on its way"});
    snackBar->show({.message = "Funds deposit successful", .style = CorvaneSnackBar::Style::success});
    dismissFlow = dismissOnSuccess;
}

// --- On the processor's page ---

Async<> AddFundsViewModel::openPage(Agreement agreed) {
    using GraphSchema::NuveiPaymentMethod;
    const DepositMethod& method = *agreed.method;
    // A card's token comes before an account's id. A method with neither goes on without an id,
    // and nullopt doesn't equal the empty string refused below.
    const auto upoId = method.card          ? std::optional(method.card->cardToken)
                       : method.bankAccount ? std::optional(method.bankAccount->accountId)
                                            : std::nullopt;
    if (upoId == "") throw APIError("Please choose another way to pay.");  // nobody knows whose it would be
    // Tracked before the agreement is checked again, so these events count presses and not pages
    // opened.
    if (method.card) analytics->trackEvent("CCDepositSubmitPressed");
    if (method.bankAccount) analytics->trackEvent("BankAccountSubmitPressed");
    loadingOverlayText = "Loading...";
    co_await requireUnchanged(agreed);
    co_await page.open(
        {
            .amount = agreed.price.amount,
            .type = GraphSchema::NuveiTransactionType::deposit,
            .paymentMethod =
                method.isCard() ? NuveiPaymentMethod::ccCard : NuveiPaymentMethod::apmgwEcheckselect,
            .upoId = upoId,
            .fee = agreed.price.fees(),
        },
        [this](MoneyResult status) { paidOnPage(status); });
}

// Three cases: undone becomes an error, done has arrived, and anything else is accepted as still
// on its way.
void AddFundsViewModel::paidOnPage(MoneyResult status) {
    if (status == MoneyResult::undone) throw APIError("Funds deposit unsuccessful");
    depositAccepted(status == MoneyResult::done);
}

// --- The bonus ---

Async<std::optional<Decimal>> AddFundsViewModel::remainingBonus() {
    // Spares the request when no bonus can be offered; nullopt makes bonusOffer() empty.
    if (!config->depositBonusEnabled() || config->depositBonusMultiplier().isZero()) co_return std::nullopt;
    try {
        const auto answer = co_await api->fetch(GraphSchema::UserDepositBonusQuery());
        const auto bonus = answer.userDepositBonus();
        co_return bonus ? Decimal::fromDouble(bonus->remainingAmount()) : std::nullopt;
    } catch (const APIError& error) {
        // Logs the failure and passes the same exception on, so that requireUnchanged() can tell a
        // failed refresh from a bonus that is used up.
        LoggedFailure{.log = "UserDepositBonus Failed "}(error);
        throw;  // what was offered stays
    }
}

// --- Cards that can't be used any more ---

void AddFundsViewModel::removeUnusableCards(const std::vector<DepositMethod>& methods) {
    std::vector<CreditDebitCard> unusable;
    for (const CreditDebitCard& card : cardsOf(methods)) {
        if (!isKnownToBeBad(card) || !card.id || std::ranges::count(removedCards, *card.id)) continue;
        // Recorded before the removal has even begun, so a list published again in the meantime
        // doesn't start a second one. It also means that a removal that fails isn't repeated by
        // this object.
        removedCards.push_back(*card.id);
        unusable.push_back(card);
    }
    if (!unusable.empty()) Task(this, [=, this] { return remove(unusable); });
}

Async<> AddFundsViewModel::remove(std::vector<CreditDebitCard> unusable) {
    std::string removed;
    for (const CreditDebitCard& card : unusable) {
        // Each card has its own try, so one that can't be removed is logged and left out of the
        // notice while the others still go.
        try {
            co_await funds->remove(card);
            removed += "*" + card.last4 + " - " + whyRemoved(card) + "\n\n";
        } catch (const std::exception& error) {
            log->error(std::string("An unusable card is still there: ") + error.what(), category);
        }
    }
    if (removed.empty()) co_return;
    const AlertOverlay alert{.message = "cards removed",
                             .subtitle = "we had to remove the following cards:\n\n\n" + removed +
                                         "\nsorry for the inconvenience!",
                             .actionTitle = "OK",
                             .action = [] {}};
    // Nobody should miss what has become of their money because of this.
    if (alertOverlay())
        nextAlert = alert;
    else
        alertOverlay = alert;
}

std::string AddFundsViewModel::whyRemoved(const CreditDebitCard& card) const {
    if (card.status == PaymentMethodStatus::expired)
        return "Your card has expired, please enter a different card.";
    // Only cards that passed isKnownToBeBad() get here, so what is neither expired nor invalid is
    // notSupported.
    return std::string(card.status == PaymentMethodStatus::invalid
                           ? "Your card is not valid."
                           : "This card is no longer supported by Corvane.") +
           " Please make sure you are using one of our approved card types (" +
           joinedDisplayNames(config->supportedCardIssuers()) + ")";
}

}  // namespace corvane
