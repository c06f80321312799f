#pragma once

#include "GeneratedAPI/Enums.hpp"
#include "StandIn/Backend/Player.hpp"

namespace standin {

class Backend;

using TransactionType = GraphSchema::Transaction_types_enum;
using TransactionMethod = GraphSchema::Transaction_method_types_enum;

struct Movement {
    Decimal change;  // of the balance: what leaves the wallet is negative
    TransactionType type;
    TransactionMethod method;
    Decimal fee = 0;
    std::string id = newId();
};

// The players' money. It moves here and nowhere else, and for each movement there is a row in the player's history, in the
// schema's own words.
class Wallets {
 public:
    explicit Wallets(Backend& backend);

    // At once, or after so many seconds, when a bank has done its part: what leaves the wallet is gone from the beginning,
    // what comes is on its way until then. Throws a Refusal when there isn't enough.
    void move(Player& player, const Movement& movement, double seconds = 0);
    // Somebody else has said no. The history tells that as well.
    void fail(Player& player, const Movement& movement);
    // Something else than money was put up.
    void putUpReward(Player& player);

 private:
    void record(Player& player, const Movement& movement, std::string_view status);
    void arrive(Player& player, const Movement& movement);

    Backend& backend;
};

}  // namespace standin
