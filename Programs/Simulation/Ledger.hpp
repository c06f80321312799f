#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Programs/Simulation/Story.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace simulation {

using namespace platform;

// What a player has asked for: one request, sent once, at the price that they saw.
struct Wish {
    std::string request;     // "MatchupJoinPoolTournament"
    std::string about = "";  // the value among its variables that tells it from others: an id, an amount
    Decimal pays = 0;        // from the player's balance; a deposit is negative

    bool operator==(const Wish&) const = default;
};

// Every cent that any player has at the backend: where it came from, where it went, who had asked for that, and what they
// were told.
class Ledger {
 public:
    Ledger(standin::Backend& backend, Story& story) : backend(backend), story(story) {}

    // A request of that name needs somebody who has asked for it, also when it costs nothing.
    void guard(const std::string& request) { guarded.insert(request); }

    // What the buttons say that confirm it. Whoever touches anything else hasn't asked for it.
    void isConfirmedBy(const std::string& request, const std::string& words) {
        confirming.emplace(request, words);
    }

    // Whoever has asked for it twice pays once, and reads both times that they have it.
    void isHadOnce(const std::string& request) { hadOnce.insert(request); }
    // Such a request costs nothing, so no screen has to say what it costs.
    void paysOut(const std::string& request) { payingOut.insert(request); }
    // A page has opened on which the player may agree that this leaves their wallet.
    void expectFromPage(const std::string& player, const Decimal& amount) {
        onPages.emplace_back(player, amount);
    }
    // Somebody who isn't at the phone has paid for something.
    void enterOwnDoing(const standin::Player& player) { enter(player, "their own doing"); }

    struct Slip {
        std::string player;
        Wish wish;
        bool sent = false, granted = false, answered = false;
    };
    Slip& ask(const std::string& player, const Wish& wish);
    // What the player was told in the end. Without an answer the request may still go out.
    void answered(const Slip& slip, bool isGranted);
    // Somebody touched what they hadn't read: it said `what`, and these texts stood on the screen.
    void touched(const std::string& player, const std::string& screen, const std::string& what);
    // What hasn't been sent by now never may.
    void programEnds() { slips.clear(); }

    // What the newest movement of that amount has cost besides.
    static Decimal feeOf(const standin::Player& player, const Decimal& amount);

    // Enters what has moved since the last time, by this request or by itself.
    void book(const standin::Call* cause, bool isTriedAgain = false);

 private:
    struct Account {
        Decimal balance = 0;
        std::size_t transactions = 0;
        std::set<std::string> explained;  // by these transactions
    };
    struct Touch {
        std::string player, screen, what;
        double at;
    };

    // Gives what the balance has changed by since it was entered last.
    Decimal enter(const standin::Player& player, const std::string& reason);
    Slip* slipFor(const standin::Call& call);
    std::vector<Touch>::iterator touchFor(const standin::Call& call, const Decimal& paid);
    void judge(const standin::Call& call, const Decimal& paid);
    bool isExpected(const std::string& player, const Decimal& amount);

    standin::Backend& backend;
    Story& story;
    std::set<std::string> guarded, hadOnce, payingOut;
    std::multimap<std::string, std::string> confirming;  // by request
    std::deque<Slip> slips;
    std::vector<std::pair<std::string, Decimal>> onPages;  // by player
    std::vector<Touch> touches;
    std::map<std::string, double> touchedAt;  // by player
    std::map<std::string, Account> accounts;  // by player
};

}  // namespace simulation
