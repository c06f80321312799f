/*
 * Holds what is typed for a new card, checks it and sends it to FundsService. init() has to run
 * first: it sets up the limit on the CVC, the link to the player's profile and the handling of
 * failures. While useMyAccountAddress is set, name and address are written from the profile, and
 * again whenever the user changes. A successful submit() empties the secrets and sets isAdded,
 * which the view waits for.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

namespace corvane {

void AddCreditCardViewModel::init() {
    adding.onFailure([this](const std::exception& error) {
        log->debug(std::string("error adding card ") + error.what());
        return std::string(error.what());
    });
    cvc.onSet([this](const SecretText& before) {
        constexpr std::size_t longest = 4;
        // With 1234 entered, a fifth digit makes the size 5, and 1234 is put back. An old value
        // that was too long itself is never restored.
        if (cvc().size() > longest && before.size() <= longest) cvc = before;
    });
    user->currentUser.publisher()
        .receiveOnMain()
        .sink([this](const CorvaneUser& player) { isAccountAddressKnown = player.hasCompleteProfile(); })
        .store(cancellables);
    useMyAccountAddress.onSet([this](bool) {
        // The old subscription goes first in either case. After unticking, news of the profile
        // can't overwrite what the player types, though the filled-in values stay.
        accountAddress.cancel();
        if (!useMyAccountAddress()) return;
        accountAddress = user->currentUser.publisher().receiveOnMain().sink(
            [this](const CorvaneUser& player) { fillIn(player); });
    });
}

void AddCreditCardViewModel::fillIn(const CorvaneUser& player) {
    if (!player.hasCompleteProfile()) {
        // An incomplete profile can't fill the form, so the box is unticked and the fields can be
        // edited again. Past this check private_ is taken to be there.
        useMyAccountAddress = false;
        return;
    }
    const PrivateInfo& known = *player.private_;
    firstName = known.firstName;
    lastName = known.lastName;
    address = known.address.value_or("");
    addressContinued = known.addressCont.value_or("");
    city = known.city.value_or("");
    state = known.state.value_or("");
    zip = known.zip.value_or("");
}

CardIssuer AddCreditCardViewModel::detectedIssuer() const {
    using enum CardIssuer;
    constexpr struct {
        std::string_view first, last;
        CardIssuer issuer;
    } ranges[] = {
        {"4", "4", visa},           {"51", "55", mastercard}, {"2221", "2720", mastercard},
        {"34", "34", amex},         {"37", "37", amex},       {"6011", "6011", discover},
        {"644", "649", discover},   {"65", "65", discover},   {"3528", "3589", JCB},
        {"300", "305", dinersClub}, {"36", "36", dinersClub}, {"38", "39", dinersClub},
        {"62", "62", unionPay},
    };
    // Texts of equal length compare like numbers: 2500 lies between 2221 and 2720. A range counts
    // only once enough digits are there, so 25 alone is still unknown.
    const std::string_view digits = cardNumber().reveal();
    for (const auto& [first, last, issuer] : ranges) {
        const auto begin = digits.substr(0, first.size());
        if (begin.size() == first.size() && first <= begin && begin <= last) return issuer;
    }
    return unknown;
}

std::string AddCreditCardViewModel::selectedDate() const {
    return expDate() ? DateFormatter::monthYear(*expDate()) : "";
}

bool AddCreditCardViewModel::addCardActionEnabled() const {
    if (!expDate() || cardNumber().empty() || cvc().empty()) return false;
    const CalendarDay end = CalendarDay::of(*expDate()), today = CalendarDay::today();
    // Year and month are compared as a pair, so a card is good through its last month: in May
    // 2030, 5/2030 passes and 4/2030 doesn't.
    if (std::pair(end.year, end.month) < std::pair(today.year, today.month)) return false;
    // The second address line may stay empty, so it isn't in the list.
    return std::ranges::none_of(
        std::initializer_list<const std::string*>{&firstName(), &lastName(), &address(), &city(), &state(),
                                                  &zip()},
        [](const std::string* field) { return field->empty(); });
}

void AddCreditCardViewModel::submit() {
    if (!addCardActionEnabled()) return;
    adding.start([=, this]() -> Async<> {
        const CalendarDay end = CalendarDay::of(*expDate());
        co_await funds->addCreditCard(
            {
                .cardToken = "",
                .last4 = "",
                .expMonth = end.month,
                .expYear = end.year,
                .defaultCard = true,
                .firstName = firstName(),
                .lastName = lastName(),
                .address = address(),
                .addressCont = addressContinued(),
                .city = city(),
                .state = state(),
                .zip = zip(),
            },
            cardNumber(), cvc());
        // This is reached only when the card was accepted. After a failure, number and CVC stay
        // for another try.
        cardNumber = SecretText();
        cvc = SecretText();
        isAdded = true;
    });
}

}  // namespace corvane
