/*
 * Changes the players' balances and keeps the history that the transaction queries read back. A
 * movement goes through move(), which changes the numbers and records a row; a delayed one is
 * finished by arrive(), which finds that row again by the movement's id. Refusals from outside and
 * rewards other than money leave a row but touch no balance.
 */
#include "StandIn/Backend/Wallets.hpp"

#include <algorithm>

#include "Platform/Values/Enumeration.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace standin {

Wallets::Wallets(Backend& backend) : backend(backend) {
    backend.on({"PreloadGetTransactions", "GetTransactions"}, [&backend](const Call& call) {
        // A copy is sorted, so the stored history stays as it is, newest row in front. Being
        // stable, the sort keeps that order among equal times.
        auto transactions = backend.player(call).transactions;
        std::ranges::stable_sort(transactions, std::greater(),
                                 [](const Row& row) { return Date::parse(row.at("updated_at").text()); });
        return JSON::object({{"transactions", toJSON(transactions)}});
    });
}

void Wallets::move(Player& player, const Movement& movement, double seconds) {
    const Decimal& change = movement.change;
    if (change == Decimal(0)) return;
    // Checked before anything changes, so a refusal leaves no trace in the balance or the history.
    if (player.balance + change < Decimal(0)) throw Refusal("Insufficient funds.");
    const bool isThere = seconds == 0;
    (change.isNegative() || isThere ? player.balance : player.onItsWay) += change;
    record(player, movement, isThere ? "COMPLETED" : "PENDING");
    // The movement is copied into the callback, but the player is held by reference and must stay
    // at the same address until it runs.
    if (!isThere) backend.later(seconds, [=, this, &player] { arrive(player, movement); });
}

// A withdrawal has left the balance in move() already, so just its row changes here.
void Wallets::arrive(Player& player, const Movement& movement) {
    if (!movement.change.isNegative()) {
        player.onItsWay -= movement.change;
        player.balance += movement.change;
    }
    // The row must be there: move() records it before it schedules this.
    Row& row = *std::ranges::find_if(player.transactions,
                                     [&](const Row& row) { return row.at("id") == JSON(movement.id); });
    row["status"] = "COMPLETED";
    row["updated_at"] = toJSON(backend.newMoment());
    backend.movedByItself();
    backend.publish();
}

void Wallets::fail(Player& player, const Movement& movement) {
    record(player, movement, "FAILED");
}

void Wallets::putUpReward(Player& player) {
    record(player,
           {.change = 0, .type = TransactionType::freeToPlayMatchup, .method = TransactionMethod::freeToPlay},
           "COMPLETED");
}

void Wallets::record(Player& player, const Movement& movement, std::string_view status) {
    const JSON moment = toJSON(backend.newMoment());
    player.transactions.insert(player.transactions.begin(), Row{{"id", movement.id},
                                                                {"owner_id", player.id},
                                                                {"amount", movement.change.absolute()},
                                                                {"fee", movement.fee},
                                                                {"type", rawValue(movement.type)},
                                                                {"method", rawValue(movement.method)},
                                                                {"status", status},
                                                                {"created_at", moment},
                                                                {"updated_at", moment}});
}

}  // namespace standin
