// The cards and accounts that players pay from: new ones, and those that they don't want any more.
#include "Programs/Simulation/Deeds.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace simulation {

namespace {

// Links bank accounts, adds cards and deletes them, all on the screen where funds are added. New
// cards get numbers made up by chance, which are declared secret before they are typed. Deleting
// is a guarded request: it goes through ask, and success is read from the screen alone. The
// deleted card is given back to the player after a while, so there is something to delete again.
struct PaymentMethods : Deeds {
    explicit PaymentMethods(Evening& evening) : Deeds(evening) {
        // Asked anew each time, so a change of the feature counts at once. The plain name evening
        // would mean the constructor's parameter, which the lambda doesn't capture; hence
        // this->evening.
        const auto areTheirs = [this] {
            const bool isByPage = this->evening.features["release_nuvei_deposits"] == JSON(true);
            return player() && !isByPage;
        };
        may("link a bank account", 2, &PaymentMethods::linkAccount).when(areTheirs).atTheScreen();
        may("add a card", 2, &PaymentMethods::addCard).when(areTheirs).atTheScreen();
        may("delete a card", 2, &PaymentMethods::deleteCard)
            .when([=, this] { return areTheirs() && !player()->creditCards.empty(); })
            .atTheScreen();
        evening.umpire.ledger.guard(deletion);
    }

    Async<> linkAccount() {
        co_await hands.open({corvane::CorvaneFlow::addFunds});
        co_await hands.tap("ADD PAYMENT OPTION");
        co_await hands.tap("Add Bank Account");
        co_await hands.see({"First Bank"});
    }

    Async<> addCard() {
        // No count of bytes in the log begins with a 0.
        const std::string number = cardNumber(), code = "0" + std::to_string(100 + chance.below(900));
        // Number and code are declared before they are typed, so that no trace of them can come
        // too early to be noticed.
        keepSecret("a card's number", number, {});
        keepSecret("a card's security code", code, {"last4"});  // a card may end in the same digits
        co_await hands.open({corvane::CorvaneFlow::addFunds});
        co_await hands.tap("ADD PAYMENT OPTION");
        co_await hands.tap("Add Credit/Debit card");
        co_await hands.enter("Card Number", number);
        co_await hands.enter("CVC/CVV", code);
        co_await hands.tap("Exp Month/Year");
        co_await hands.tap("DONE");
        co_await hands.tap("Use my account address");
        co_await sleepFor(1);  // news about the address moves the button
        co_await hands.tap("CONTINUE");
        // The number has 16 digits, so the text from position 12 on is the last four.
        co_await hands.see({"Visa - " + number.substr(12)});
    }

    // A good one: its last digit proves the others.
    std::string cardNumber() {
        // A 4 and fourteen digits, of which the first isn't 0, make fifteen; the sixteenth is
        // reckoned below.
        std::string number = "4" + std::to_string(10'000'000'000'000 + chance.below(90'000'000'000'000));
        int sum = 0;
        for (std::size_t i = 0; i < number.size(); ++i) {
            // The Luhn sum: counted from 0, the digits at even places are doubled. A 7 becomes 14
            // and then 14 - 9 = 5, the same as 1 + 4.
            const int value = (number[i] - '0') * (i % 2 == 0 ? 2 : 1);
            sum += value > 9 ? value - 9 : value;
        }
        // Fills the sum up to a multiple of ten: 67 needs a 3. For 70 the bracket gives 10, which
        // the second remainder turns into 0.
        return number + std::to_string((10 - sum % 10) % 10);
    }

    // The first in the list. They have another one like it at home.
    Async<> deleteCard() {
        standin::Player& owner = *player();
        // A copy, because the row itself disappears from the owner's list and has to be put back
        // later.
        const standin::Row card = owner.creditCards.front();
        const std::string id(card.at("id").text()), title = "Visa - " + std::string(card.at("last4").text());
        tell("it is " + title);
        co_await hands.open({corvane::CorvaneFlow::addFunds});
        co_await hands.tap("Change");
        co_await hands.tap("DELETE");
        const std::string question = "Delete Payment Method " + title + "?";
        co_await hands.see({question});
        // Arranged before the request, so the card comes back however the deletion ends.
        later(20, [=, this, &owner] { returnCard(owner, card); });
        co_await ask({.request = deletion, .about = id}, [=, this, &owner]() -> Async<> {
            // The button behind the question has the same text, so it is tapped only while the
            // question is seen.
            co_await hands.tap("DELETE", [=, this] { return hands.sees(question); });
            for (int waited = 0; waited < 70; ++waited) {
                co_await sleepFor(1);
                // Not a refusal: the deletion may have been done although the program says that it
                // failed.
                if (hands.sees("Failed to delete")) throw Hands::LostSight("nobody knows whether it is gone");
                // The title must be missing while a DELETE button is in view. Without that button
                // the list may simply have been left, and a missing title would prove nothing.
                if (player() == &owner && hands.sees("DELETE") && !hands.sees(title)) co_return;
            }
            throw Hands::LostSight("it is still there");
        });
    }

    void returnCard(standin::Player& owner, const standin::Row& card) {
        // If the card was never deleted, or is back already, a second one must not appear.
        if (std::ranges::count(owner.creditCards, card) > 0) return;
        owner.creditCards.push_back(card);
        world.backend.publish();
    }

    static constexpr auto deletion = "DeleteCreditCard";
};

const Registered<PaymentMethods> paymentMethods;

}  // namespace

}  // namespace simulation
