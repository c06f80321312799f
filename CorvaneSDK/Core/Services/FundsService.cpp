/*
 * Merges the backend's cards and bank accounts with what this device offers into one live list,
 * and keeps a default that fits it. Each new list passes through refreshDefault, which keeps the
 * player's choice as long as it is still there and looks for another otherwise. Adding, removing
 * and choosing go to the backend through mutations; when adding or removing, a lost answer is told
 * apart from a refusal, since the change may have been made all the same. A choice of Apple Pay,
 * PayPal or Venmo is remembered only in the user defaults, with the id of the player who made it.
 */
#include "CorvaneSDK/Core/Services/FundsService.hpp"

#include <algorithm>
#include <cctype>

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"
#include "CorvaneSDK/Core/Services/EncryptCard.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

using Kind = DepositMethod::Kind;
using Methods = std::vector<DepositMethod>;

constexpr auto category = "Corvane";

// What the backend doesn't know of is chosen on this device.
constexpr std::pair<Kind, const char*> chosenHere[] = {{Kind::applePay, "isApplePayDefault"},
                                                       {Kind::paypal, "isPayPalDefault"},
                                                       {Kind::venmo, "isVenmoDefault"}};
constexpr auto chooserKey = "defaultChosenBy";

// Venmo is offered only along with PayPal, and only where its app is installed; Apple Pay needs a
// merchant ID in the settings.
Methods ofDevice(bool paypalVenmo, bool hostedPages) {
    Methods methods;
    if (settings().merchantID) methods.push_back(Kind::applePay);
    if (paypalVenmo) {
        methods.push_back(Kind::paypal);
        if (BraintreeService::isVenmoInstalled()) methods.push_back(Kind::venmo);
    }
    if (hostedPages) {
        methods.push_back(Kind::nuveiCard);
        methods.push_back(Kind::nuveiBankAccount);
    }
    return methods;
}

const DepositMethod* findSame(const Methods& methods, const DepositMethod& method) {
    const auto same = std::ranges::find_if(methods, [&](auto& other) { return other.isSameAs(method); });
    return same == methods.end() ? nullptr : &*same;
}

// Tries in turn a choice made on this device, the backend's default card, Apple Pay and the
// backend's default bank account; gives none if the list has none of them.
std::optional<DepositMethod> firstDefault(const Methods& methods, const std::string& player) {
    const auto first = [&](auto test) -> std::optional<DepositMethod> {
        const auto found = std::ranges::find_if(methods, test);
        return found == methods.end() ? std::nullopt : std::optional(*found);
    };
    // The backend's default card may be older than this choice; choosing a card ends it.
    const JSON chooser = userDefaults().value(chooserKey);
    // Choices stored without a name count for whoever is signed in; those of another player are
    // passed over.
    const bool isTheirs = chooser.isNull() || chooser.text() == player;
    // A method chosen here but no longer offered, such as Venmo after its app has gone, is skipped
    // and the search goes on.
    for (const auto& [kind, key] : chosenHere)
        if (isTheirs && userDefaults().boolean(key))
            if (auto chosen = first([&](auto& method) { return method.kind == kind; })) return chosen;
    if (auto card = first([](auto& method) { return method.card && method.card->defaultCard; })) return card;
    if (auto sheet = first([](auto& method) { return method.kind == Kind::applePay; })) return sheet;
    return first([](auto& method) { return method.bankAccount && method.bankAccount->defaultAccount; });
}

SecretText digitsOf(const SecretText& number) {
    std::string digits;
    // With room for all digits from the start the string never moves, so wiping it below leaves no
    // earlier copy of them in freed memory.
    digits.reserve(number.size());
    std::ranges::copy_if(number.reveal(), std::back_inserter(digits),
                         [](unsigned char c) { return std::isdigit(c); });
    const SecretText result(digits);
    wipe(digits);
    return result;
}

// Whoever takes a lost answer for a refusal has it twice.
template <class Request>
auto add(std::shared_ptr<GraphQLAPI> api, Request request) -> decltype(api->mutation(request)) {
    try {
        co_return co_await api->mutation(std::move(request));
    } catch (const APIError& error) {
        if (!answerWasLost(error)) throw;
        throw APIError(
            "We don't know yet whether this was added. Please look at your payment methods before you try "
            "again.",
            std::current_exception());
    }
}

// As the backend has it; none when it hasn't.
template <class Firing>
Async<std::optional<DepositMethod>> stored(std::shared_ptr<GraphQLAPI> api, Firing firing,
                                           DepositMethod method) {
    const auto rows = firing.map(co_await api->fetch(firing.query()));
    const Methods methods(rows.begin(), rows.end());
    const DepositMethod* same = findSame(methods, method);
    co_return same ? std::optional(*same) : std::nullopt;
}

}  // namespace

// --- The list ---

FundsService::FundsService() : depositMethods(this, [this] { return methods(); }) {}

void FundsService::subscribeToPaymentMethods() {
    if (!std::exchange(hasSubscribed, true)) depositMethods.refresh();
}

Publisher<Result<Methods, APIError>> FundsService::methods() {
    // Nothing comes out until each of the four has given a value; after that a change in one of
    // them builds the whole list anew.
    return combineLatest(updates(api, CreditCardsFiringQuery()), updates(api, BankAccountsFiringQuery()),
                         config->paypalVenmoEnabled.publisher().removeDuplicates(),
                         nuvei->nuveiDepositsEnabled.publisher())
        .map([this](const auto& latest) -> Result<Methods, APIError> {
            const auto& [cards, accounts, paypalVenmo, hostedPages] = latest;
            const auto failed = [](const std::string& what, const APIError& error) {
                LoggedFailure{.log = what + " error: ", .category = category}(error);
                return error;
            };
            // One failed source fails the whole list, and the default stays as it was.
            if (!cards) return failed("subscribeCreditCards", cards.error());
            if (!accounts) return failed("subscribeBankAccounts", accounts.error());
            Methods methods(cards.value().begin(), cards.value().end());
            methods.insert(methods.end(), accounts.value().begin(), accounts.value().end());
            std::ranges::copy(ofDevice(paypalVenmo, hostedPages), std::back_inserter(methods));
            refreshDefault(methods);
            if (!hostedPages) std::erase_if(methods, [](auto& method) { return method.isHosted(); });
            return methods;
        });
}

void FundsService::refreshDefault(const Methods& known) {
    const auto& chosen = defaultDepositMethod();
    const DepositMethod* same = chosen ? findSame(known, *chosen) : nullptr;
    auto next = same ? std::optional(*same) : firstDefault(known, auth->userId.value().value_or(""));
    if (next != chosen) defaultDepositMethod = std::move(next);
}

// --- Changes ---

Async<> FundsService::setDefault(DepositMethod method) {
    subscribeToPaymentMethods();
    // At most one of the three ends up true: PayPal gives false, true, false, and a card or bank
    // account clears them all, so firstDefault moves on to the backend's default.
    for (const auto& [kind, key] : chosenHere) userDefaults().set(key, kind == method.kind);
    userDefaults().set(chooserKey, auth->userId.value().value_or(""));
    // Set before the backend is asked, so it holds here also where the calls below throw.
    defaultDepositMethod = method;

    if (method.card && !method.card->id) throw APIError("missing card id");
    const bool isKept = method.card ? co_await api->mutation(SetDefaultCreditCard{*method.card->id})
                        : method.bankAccount
                            ? co_await api->mutation(SetDefaultBankAccount{method.bankAccount->id})
                            : true;
    if (!isKept) throw APIError("Your default payment method could not be changed, please try again.");
}

// Seals the card first, then sends the token with the card's plain details, where only the last
// four digits come from the number. On success the card gets its id and becomes the default in a
// task of its own, so the id is given back without waiting for that.
Async<std::string> FundsService::addCreditCard(CreditDebitCard card, SecretText number, SecretText cvc) {
    const SecretText digits = digitsOf(number);
    std::string token;
    try {
        token = EncryptCard(config->pgEncryptKey())
                    .encrypt(
                        {.cardNumber = digits,
                         .expirationDate = std::to_string(card.expMonth) + "/" + std::to_string(card.expYear),
                         .cvv = cvc},
                        true);
    } catch (const std::exception& error) {
        log->error(std::string("Error adding card: ") + error.what(), "AddCreditCard");
        throw APIError("Failed to add card, please try again later.");
    }
    // Of 4111 1111 1111 1234 sixteen digits are left, and the text from position 12 is 1234. With
    // fewer than four digits the start is 0, and all of them are kept.
    card.last4 = digits.reveal().substr(digits.size() - std::min<std::size_t>(digits.size(), 4));
    for (std::string* field :
         {&card.firstName, &card.lastName, &card.address, &card.city, &card.state, &card.zip})
        *field = trimmed(*field);
    if (card.addressCont) card.addressCont = trimmed(*card.addressCont);

    const auto id = co_await add(api, InsertCreditCard{.card = card, .providerToken = std::move(token)});
    if (!id) throw APIError("Failed to add card, please try again later.");
    card.id = id;
    card.status = PaymentMethodStatus::valid;
    makeDefaultLater(co_await asStored(std::move(card)));
    co_return *id;
}

// A new card pays with a token that only the backend knows. Where it can't be read now, the list brings it.
Async<DepositMethod> FundsService::asStored(DepositMethod added) const {
    try {
        if (auto known = co_await stored(api, CreditCardsFiringQuery(), added)) co_return *known;
    } catch (const APIError& error) {
        LoggedFailure{.log = "The new card couldn't be read: ", .category = category}(error);
    }
    // Second choice is the list's copy, and last the card as put together here, which has its id
    // but not the backend's token.
    const DepositMethod* listed = findSame(depositMethods(), added);
    co_return listed ? *listed : added;
}

Async<> FundsService::addBank(std::string userID, std::string userPassword) {
    subscribeToPaymentMethods();
    const auto account = co_await add(api, AddBankAerosync{std::move(userID), std::move(userPassword)});
    if (!account) throw APIError("Your bank account could not be added, please try again.");
    makeDefaultLater(*account);
}

// It is there already; that it isn't the default is no reason to tell the player that it failed.
void FundsService::makeDefaultLater(DepositMethod added) {
    Task(this, [this, added = std::move(added)]() -> Async<> {
        try {
            co_await setDefault(added);
        } catch (const APIError& error) {
            const std::string what = added.card ? "addCreditCard(_:)" : "addBank(userID:, userPassword:)";
            LoggedFailure{.log = what + " failed to set default method with error: ",
                          .category = category}(error);
        }
    });
}

// After a lost answer the backend is asked once more, but nobody waits until it can be reached.
Async<bool> FundsService::deleteForSure(DepositMethod method) const {
    std::exception_ptr doubt;
    try {
        co_return co_await requestDeletion(method);
    } catch (const APIError& error) {
        if (!answerWasLost(error)) throw;
        doubt = std::current_exception();
    }
    // Still there, the lost answer's error is thrown after all; gone, the deletion counts as done.
    // If this second look fails too, its own error goes out instead.
    if (method.card ? co_await stored(api, CreditCardsFiringQuery(), method)
                    : co_await stored(api, BankAccountsFiringQuery(), method))
        std::rethrow_exception(doubt);
    co_return true;
}

// Where the processor keeps it, it has another name.
Async<bool> FundsService::requestDeletion(DepositMethod method) const {
    using GraphSchema::NuveiPaymentMethod;
    if (method.card) {
        const CreditDebitCard& card = *method.card;
        // Asked before the id is looked at, because the processor deletes by its token and a
        // hosted card needs no id here.
        if (method.isHosted())
            co_return co_await api->mutation(NuveiDeleteUpo{card.cardToken, NuveiPaymentMethod::ccCard});
        if (!card.id) {
            log->error("Card could not be deleted due to nil creditDebitCard.id", category);
            co_return false;
        }
        co_return co_await api->mutation(DeleteCreditCard{*card.id});
    }
    // Callers must have made sure that there is one or the other; without a card, the bank account
    // is taken as given.
    const BankAccount& account = *method.bankAccount;
    if (!method.isHosted()) co_return co_await api->mutation(DeleteAerosyncBankAccount{account.id});
    // Without an account id there is nothing to ask for, and the answer is false, which remove
    // turns into an error.
    co_return !account.accountId.empty() &&
        co_await api->mutation(NuveiDeleteUpo{account.accountId, NuveiPaymentMethod::apmgwEcheckselect});
}

Async<> FundsService::remove(DepositMethod method) {
    if (!method.card && !method.bankAccount) {
        log->error("User tried to delete " + method.title() + ", this should be impossible.", category);
        throw APIError(method.title() + " Cannot Be Deleted");
    }
    const auto isDefault = [&] {
        const auto& chosen = defaultDepositMethod();
        return chosen && chosen->isSameAs(method);
    };
    // Must be read before the wait: by the end, refreshDefault may have dropped the deleted
    // method, and nothing would tell that a new default is needed.
    const bool wasDefault = isDefault();
    if (!co_await deleteForSure(method))
        throw APIError(std::string(method.card ? "Card" : "Bank account") +
                       " could not be deleted, please try again.");

    // Works on a copy, so that observers see the shorter list only once the default fits it: of
    // card A, card B and Apple Pay, removing the default A leaves B as the default.
    Methods left = depositMethods();
    std::erase_if(left, [&](auto& other) { return other.isSameAs(method); });
    // The list may have told of it before the answer came.
    if (isDefault() || (wasDefault && !defaultDepositMethod()))
        defaultDepositMethod = left.empty() ? std::nullopt : std::optional(left.front());
    depositMethods = std::move(left);
}

}  // namespace corvane
