#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

struct CorvaneMatchup;
struct CorvaneTransaction;

// How far something has come that moves money, as the backend shows it afterwards.
enum class MoneyResult : uint8_t { done, onItsWay, undone };

// By what the result of an operation is recognised when its answer was lost, and how its player reads of it. It is written
// down before anything is sent, so it holds nothing secret.
struct MoneyTrace {
    // A page's transaction is in the wallet, too, but only once the player has paid there.
    enum class Place : uint8_t { wallet, page, ownMatchups, matchup };

    Place place;
    std::string looks;           // what a new row there says, or its id where that is known beforehand
    std::string matchupId = "";  // of Place::matchup

    // "Your deposit of $20.00 has arrived."
    std::string wish;  // "deposit of $20.00"
    std::string done;  // "arrived"

    // Who wants another one of this kind may only be repeating the first. Without a kind the backend itself sees to it
    // that nobody pays twice.
    std::string kind = "";

    std::string tell(MoneyResult result) const;
    std::string doubt() const;
    bool looksLike(const MoneyTrace& other) const;
};

// One of the rows at such a place.
struct MoneyRow {
    std::string id;
    std::string looks;
    std::optional<Date> createdAt = {};  // none where only one attempt can have made it
    MoneyResult result = MoneyResult::done;
};
Async<std::vector<MoneyRow>> rowsAt(MoneyTrace trace, std::shared_ptr<GraphQLAPI> api, std::string player);

// --- What the rows say ---

MoneyResult resultOf(const CorvaneTransaction& transaction);
std::string looksOfTransaction(const std::string& type, const std::string& method, const Decimal& amount);
// Of a player who is in; only tournaments have more than the first.
std::string looksOfRound(int64_t round);
int64_t roundsOf(const std::string& player, const CorvaneMatchup& matchup);  // that they have entered
std::string looksOfGame(const std::string& gameId, CorvaneMatchupSubtype subtype, const RewardType& atStake);
std::string looksOfSide(const std::string& backed, const std::string& metricId, const Decimal& spread);
std::string looksOfSports(const std::string& ownSide, const std::string& otherSide,
                          const std::string& rewardId);

}  // namespace corvane
