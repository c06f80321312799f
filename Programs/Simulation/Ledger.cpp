/*
 * Holds what players pay against what they asked for. Wishes are kept as slips and careless taps
 * as touches; book() compares each balance with the one entered last, and judge() then looks for a
 * slip or a touch that accounts for the request. What fits neither becomes a fault in the story.
 * answered() uses the same slips to check what the player was told. Since book() sees only
 * differences, it has to run after each request, or the movements of two are taken for one.
 */
#include "Programs/Simulation/Ledger.hpp"

#include <algorithm>

namespace simulation {

namespace {

constexpr double longestWay = 60;  // from a touch to the request

// Compares whole values at any depth: an id in a nested list is found, but not one that is only
// part of a longer text.
bool holds(const JSON& sent, const std::string& text) {
    return sent.text() == text ||
           std::ranges::any_of(sent.elements(), [&](const JSON& element) { return holds(element, text); }) ||
           std::ranges::any_of(sent.members(), [&](const auto& member) { return holds(member.value, text); });
}

std::string text(const Decimal& amount) {
    return "$" + amount.toString();
}

}  // namespace

// Asking also guards the request, so a later one without a slip or touch is a fault even when it
// is free. The deque keeps the returned reference valid while slips are added, until programEnds()
// clears them.
Ledger::Slip& Ledger::ask(const std::string& player, const Wish& wish) {
    guard(wish.request);
    return slips.emplace_back(player, wish);
}

void Ledger::touched(const std::string& player, const std::string& screen, const std::string& what) {
    std::erase_if(touches, [](const Touch& touch) { return now() - touch.at > longestWay; });
    touches.push_back({player, screen, what, now()});
    touchedAt[player] = now();
}

// Of equal wishes nobody can say which is which, but what went out is answered first.
void Ledger::answered(const Slip& slip, bool isGranted) {
    const auto find = [&](auto fits) {
        return std::ranges::find_if(slips, [&](const Slip& other) {
            return other.player == slip.player && other.wish == slip.wish && fits(other);
        });
    };
    const auto isOpen = [=](const Slip& other) { return !other.answered && other.granted == isGranted; };
    auto fitting = find([=](const Slip& other) { return other.sent && isOpen(other); });
    // An unsent slip still has granted at false, so here it can serve a refusal, but not a
    // success.
    if (fitting == slips.end()) fitting = find(isOpen);
    // For the second wish nothing was sent, and nothing may be sent any more.
    const bool hasIt = hadOnce.contains(slip.wish.request) &&
                       find([](const Slip& other) { return other.granted; }) != slips.end();
    if (fitting == slips.end() && isGranted && hasIt)
        fitting = find([](const Slip& other) { return !other.answered && !other.sent; });
    // Whoever has just touched something else may read of that.
    constexpr double untilRead = 10;
    const auto touched = touchedAt.find(slip.player);
    const bool isMixedUp = isGranted && touched != touchedAt.end() && now() - touched->second < untilRead;
    if (fitting == slips.end() && isMixedUp) return;
    if (fitting == slips.end())
        story.fault(isGranted ? "They were told that this is done, and it isn't: " + slip.wish.request
                              : "They were told that this was refused, and it is done: " + slip.wish.request);
    else
        fitting->answered = true;
}

// Of several attempts it is the last: whoever begins anew has given up the one before.
Ledger::Slip* Ledger::slipFor(const standin::Call& call) {
    const auto slip = std::ranges::find_if(slips.rbegin(), slips.rend(), [&](const Slip& slip) {
        return !slip.sent && !slip.answered && slip.player == call.userId &&
               slip.wish.request == call.name() && holds(call.variables, slip.wish.about);
    });
    return slip == slips.rend() ? nullptr : &*slip;
}

void Ledger::judge(const standin::Call& call, const Decimal& paid) {
    const std::string what =
        backend.findPlayer(call.userId)->username + " " + call.name() + " for " + text(paid);
    Slip* slip = slipFor(call);
    const auto touch = touchFor(call, paid);
    // A failed request fits its slip whatever the wish would have paid. With a slip for $5 and a
    // success that took $3, a fitting touch is used up instead and the slip stays open; without
    // one the slip is spent and the difference is a fault.
    const bool isAsAgreed = slip && (!call.succeeded || paid == slip->wish.pays);
    // Whoever has touched something else since may have changed their mind.
    if (slip && (isAsAgreed || touch == touches.end())) {
        slip->sent = true;
        slip->granted = call.succeeded;
        if (!isAsAgreed) story.fault("They had agreed to " + text(slip->wish.pays) + ": " + what);
    } else if (touch == touches.end()) {
        story.fault("Nobody has asked for this at its price: " + what);
    } else {
        touches.erase(touch);
    }
}

std::vector<Ledger::Touch>::iterator Ledger::touchFor(const standin::Call& call, const Decimal& paid) {
    const bool hasNoPrice = paid.isZero() || payingOut.contains(call.name());
    const auto [first, last] = confirming.equal_range(call.name());
    // The first match in the order of the list is taken. A request without registered words
    // accepts whatever was touched, and the price is looked for without its sign, so that a
    // deposit can be found too.
    return std::ranges::find_if(touches, [&, first = first, last = last](const Touch& touch) {
        const bool isTheirs = touch.player == call.userId && now() - touch.at < longestWay;
        const bool confirms = first == last || std::any_of(first, last, [&](const auto& words) {
                                  return touch.what.find(words.second) != std::string::npos;
                              });
        const bool saysPrice = touch.screen.find(paid.absolute().toString()) != std::string::npos;
        return isTheirs && confirms && (hasNoPrice || saysPrice);
    });
}

Decimal Ledger::feeOf(const standin::Player& player, const Decimal& amount) {
    const auto row = std::ranges::find_if(
        player.transactions, [&](const auto& row) { return row.at("amount").decimal() == amount; });
    return row == player.transactions.end() ? 0 : row->at("fee").decimal().value_or(0);
}

// All accounts are entered before anything is judged. What was paid is the change turned round:
// from $20 to $15 the change is -5, so 5 was paid, and a deposit gives a negative amount. Others
// may gain by a request, but lose only what a page has announced.
void Ledger::book(const standin::Call* cause, bool isTriedAgain) {
    Decimal paid = 0;
    for (const auto& player : backend.players) {
        const std::string reason = cause ? cause->name() : "no request";
        const Decimal change = enter(player, reason);
        if (cause && cause->userId == player.id)
            paid = -change;
        else if (change.isNegative() && !isExpected(player.id, -change))
            story.fault(player.username + " pays for what somebody else did: " + reason);
    }
    if (!cause || (!guarded.contains(cause->name()) && paid.isZero())) return;
    // An attempt that is made again isn't judged and uses nothing up. Its touch gets a new time
    // instead: touched at 0 and tried again at 50, it counts until 110.
    if (!isTriedAgain) return judge(*cause, paid);
    // What the backend has refused for an old packet is rightly sent again with a new one, also when that takes long.
    if (const auto touch = touchFor(*cause, paid); touch != touches.end()) touch->at = now();
}

// Who has opened two pages may agree on both.
bool Ledger::isExpected(const std::string& player, const Decimal& amount) {
    const auto page = std::ranges::find(onPages, std::pair(player, amount));
    if (page == onPages.end()) return false;
    // One page covers one payment of exactly this amount; left in the list, it would excuse a
    // second.
    onPages.erase(page);
    return true;
}

Decimal Ledger::enter(const standin::Player& player, const std::string& reason) {
    // What is on its way is theirs already.
    const Decimal balance = player.balance + player.onItsWay;
    const auto [known, isNew] = accounts.try_emplace(player.id, balance, player.transactions.size());
    Account& account = known->second;
    // A first meeting only sets the starting point. While the balance stays the same the row count
    // isn't renewed either, so rows added meanwhile count towards the next change.
    if (isNew || account.balance == balance) return 0;
    const Decimal change = balance - std::exchange(account.balance, balance);
    const std::size_t rows =
        player.transactions.size() - std::exchange(account.transactions, player.transactions.size());
    story.tell("  " + player.username + (change.isNegative() ? " pays " : " gets ") +
               text(change.absolute()) + " and has " + text(balance) + ": " + reason);
    // One change of the balance may combine several new rows, so then no single row has to match.
    // Otherwise insert() succeeds only once for an id: two changes of $5 need two rows. The
    // amounts are compared first, or rows of other amounts would be used up as well.
    const bool isExplained = rows > 1 || std::ranges::any_of(player.transactions, [&](const auto& row) {
                                 return row.at("amount").decimal() == change.absolute() &&
                                        account.explained.insert(std::string(row.at("id").text())).second;
                             });
    if (!isExplained) story.fault(player.username + "'s history doesn't tell of this");
    return change;
}

}  // namespace simulation
