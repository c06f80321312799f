#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "Platform/UI/Drawing/Geometry.hpp"
#include "Programs/Simulation/Evening.hpp"

namespace corvane {
class CorvaneAPI;
}

namespace simulation {

// What players do with one feature, and what must be true of it. Each feature has a file of its own in the folder Deeds;
// nothing else has to know of it:
//
//     struct Wallet : Deeds {
//         explicit Wallet(Evening& evening) : Deeds(evening) {
//             may("deposit money", 4, &Wallet::deposit).when([this] { return player(); }).atTheScreen();
//         }
//
//         Async<> deposit() {
//             const Decimal amount = oddAmount(20);  // no other is like it
//             co_await hands.open({CorvaneFlow::addFunds});
//             co_await hands.enter("Amount", amount.toString());
//             // From here on the money may move, once. Whatever the player is told has to be true.
//             co_await ask({.request = "CreateCardDeposit", .about = amount.toString(), .pays = -amount}, [this]() -> Async<> {
//                 co_await hands.tap("Deposit");
//                 if (co_await hands.see({"Deposit complete", "declined"}) == "declined") throw Refused();
//             });
//         }
//
//         // The player is signed in, everything works again, and nobody hurries.
//         Async<> afterwards(standin::Player& player) override {
//             co_await hands.open({CorvaneFlow::addFunds});
//             must(hands.sees("$" + player.balance.toString()), player.username + " doesn't see their balance");
//         }
//     };
//     const Registered<Wallet> wallet;
//
// The ledger holds every deed to what was asked for; the umpire sees to players and secrets by itself. New secrets, such
// as the number of a card, are made known with keepSecret(). An evening goes wrong in many ways, so a deed may fail at any
// step: it throws, and the evening goes on. One that nobody ever manages is reported.
class Deeds {
 public:
    explicit Deeds(Evening& evening) : evening(evening) {}
    virtual ~Deeds() = default;
    Deeds(const Deeds&) = delete;

    virtual void furnishPhone() {}  // with devices: container().add<PaymentSheet>(...)
    virtual void programStarts() {}
    virtual void playerChanged() {}
    virtual void heard(const standin::Call&) {}  // by the backend
    virtual void look() {}                       // once a second, while the program runs
    virtual void calmDown() {}                   // from now on nothing goes wrong any more
    virtual Async<> afterwards(standin::Player&) { co_return; }
    // At the very end: anything may be done, and still nothing goes wrong.
    virtual Async<> atLeisure() { co_return; }

 protected:
    // `often` is to be compared with that of other deeds.
    template <class Subject, class Result>
    Deed& may(const std::string& name, int often, Result (Subject::*deed)()) {
        return evening.deeds.emplace_back(name, often, [=, this]() -> Async<> {
            if constexpr (std::is_void_v<Result>)
                (static_cast<Subject*>(this)->*deed)();
            else
                co_await (static_cast<Subject*>(this)->*deed)();
        });
    }

    // --- What a deed is made of ---

    void tell(const std::string& line) const { evening.story.tell("  " + line); }
    Story& story() const { return evening.story; }
    void must(bool holds, const std::string& otherwise) const {
        if (!holds) evening.story.fault(otherwise);
    }
    Async<> ask(Wish wish, std::function<Async<>()> work);
    // There is an earlier one of which nobody knows yet. Some want another one all the same, and others wait.
    Async<> insist();
    void keepSecret(const std::string& kind, const std::string& text, const std::set<std::string>& fields) {
        evening.umpire.secrets.add(kind, text, fields);
    }
    // Also when the program is killed meanwhile.
    void later(double seconds, std::function<void()> what) {
        evening.plans.emplace(now() + seconds, std::move(what));
    }
    Decimal oddAmount(int dollars);  // each has other cents
    // What only one of those who share the phone has, whatever they call themselves tonight.
    int seatOf(const standin::Player& player) const;
    std::string birthday(const standin::Player& player) const;  // as they type it
    std::string firstName(const standin::Player& player) const;
    static constexpr auto lastName = "Hollowaye";
    std::string photoOf(const standin::Player& player, Size size) const;

    standin::Player* player() const { return evening.umpire.player(); }  // who is signed in, if anybody
    standin::Player& present() const;            // throws when they have left meanwhile
    int visit() const { return evening.visit; }  // another one whenever a player comes or leaves
    static std::shared_ptr<corvane::CorvaneAPI> api();

    Evening& evening;
    Chance& chance = evening.chance;
    RoughWorld& world = evening.world;
    Phone& phone = evening.phone;
    Hands& hands = evening.hands;
};

// Thrown by a deed when the player was told that they don't get what they asked for.
struct Refused : std::exception {
    const char* what() const noexcept override { return "refused"; }
};

// Brings a subject into every evening.
template <class Subject>
struct Registered {
    Registered() {
        Evening::subjects().push_back([](Evening& evening) { return std::make_unique<Subject>(evening); });
    }
};

}  // namespace simulation
