/*
 * Makes the backend's rows comparable with a trace. Each kind of row is boiled down to a string,
 * its looks, and looksLike() compares such strings exactly, so a changed word, order or space
 * decides what matches. rowsAt() picks the source by the trace's place, and the helpers below it
 * fetch the rows and build id and looks for each.
 */
#include "CorvaneSDK/Core/Services/MoneyTrace.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"

namespace corvane {

// With the wish "deposit" and done "been made", this gives "Your deposit has been made." or "Your
// deposit hasn't been made."; on its way, done isn't used.
std::string MoneyTrace::tell(MoneyResult result) const {
    if (result == MoneyResult::onItsWay) return "Your " + wish + " is on its way.";
    return "Your " + wish + (result == MoneyResult::done ? " has " : " hasn't ") + done + ".";
}

std::string MoneyTrace::doubt() const {
    return "We don't know yet whether your " + wish + " has " + done + ". We'll tell you as soon as we do.";
}

// The wording for the player plays no part, and neither does any id but the matchup's.
bool MoneyTrace::looksLike(const MoneyTrace& other) const {
    return place == other.place && looks == other.looks && matchupId == other.matchupId;
}

// --- What the rows say ---

MoneyResult resultOf(const CorvaneTransaction& transaction) {
    using enum MoneyResult;
    // Any status besides these two counts as undone, also one that is new to this code.
    return transaction.status == "COMPLETED" ? done : transaction.status == "PENDING" ? onItsWay : undone;
}

std::string looksOfTransaction(const std::string& type, const std::string& method, const Decimal& amount) {
    // The backend has two words for a deposit from a bank account.
    const bool isFromBank = type == "DEPOSIT" && method == "ACH";
    // A DEPOSIT by ACH reads "DEPOSIT BANK_ACCOUNT" and the amount, the same as one whose method
    // is BANK_ACCOUNT already. Other types keep ACH.
    return type + " " + (isFromBank ? "BANK_ACCOUNT" : method) + " " + amount.toString();
}

std::string looksOfRound(int64_t round) {
    return "round " + std::to_string(round);
}

// An entry without a count stands for one round. A player missing from the tournament's entries
// falls through to the last line, which gives 1 or 0.
int64_t roundsOf(const std::string& player, const CorvaneMatchup& matchup) {
    if (matchup.tournamentDetails)
        for (const auto& entry : matchup.tournamentDetails->participants)
            if (entry.id == player) return entry.attempt.value_or(1);
    return matchup.isParticipant(player) ? 1 : 0;
}

// A reward's id takes precedence over cash; with neither, the stake reads as zero.
std::string looksOfGame(const std::string& gameId, CorvaneMatchupSubtype subtype, const RewardType& atStake) {
    const auto& reward = atStake.tenantReward;
    return gameId + " " + std::string(rawValue(subtype)) + " for " +
           (reward ? reward->rewardId : atStake.cashReward.value_or(0).toString());
}

std::string looksOfSide(const std::string& backed, const std::string& metricId, const Decimal& spread) {
    return backed + " " + metricId + " " + spread.toString();
}

std::string looksOfSports(const std::string& ownSide, const std::string& otherSide,
                          const std::string& rewardId) {
    return ownSide + " against " + otherSide + " for " + rewardId;
}

// A side that backs neither a player nor a team has empty looks.
static std::string looksOf(const CorvaneMatchupGroup& side) {
    if (const auto& backed = side.professionalPlayerDetails)
        return looksOfSide(backed->player.id, backed->metricId, backed->spread);
    if (const auto& backed = side.professionalTeamDetails)
        return looksOfSide(backed->team.id, backed->metricId, backed->spread);
    return "";
}

// A recreation game is told by game and stake alone. Otherwise the two sides count, seen from the
// creator.
static std::string looksOf(const CorvaneMatchup& matchup) {
    const auto reward = matchup.creatorTenantReward();
    if (const auto& game = matchup.recreationGameExtension)
        return looksOfGame(game->gameId, matchup.subtype,
                           {.cashReward = game->buyInAmount,
                            .tenantReward = reward ? std::optional(*reward) : std::nullopt});
    std::string own, other;
    // The creator's side goes to own wherever it stands in the list, so the order of the groups
    // doesn't change the looks.
    for (const auto& side : matchup.participantGroups)
        (side.contains(matchup.creatorId) ? own : other) = looksOf(side);
    return looksOfSports(own, other, reward ? reward->rewardId : "");
}

// --- Where they stand ---

static Async<std::vector<MoneyRow>> walletsRows(std::shared_ptr<GraphQLAPI> api) {
    // The only rows here that take their result from the backend's status; those of matchups and
    // rounds leave it at its default.
    const TransactionsFiringQuery transactions;
    std::vector<MoneyRow> rows;
    for (const CorvaneTransaction& row : transactions.map(co_await api->fetch(transactions.query()))) {
        rows.push_back({
            .id = row.id,
            .looks = looksOfTransaction(row.type, row.method.value_or(""), row.amount),
            .createdAt = row.createdAt,
            .result = resultOf(row),
        });
    }
    co_return rows;
}

template <class Query>
static Async<> addCreated(std::vector<MoneyRow>& rows, std::shared_ptr<GraphQLAPI> api, std::string player) {
    // Asked for per list, so the four lists together ask for up to 200 rows.
    constexpr int64_t latest = 50;
    const auto data = co_await api->fetch(
        Query{.ownerId = player, .limit = latest, .currentUserId = currentUserVariable(player)});
    for (const GraphSchema::MatchupFragment& row : data.matchup()) {
        // The lists can also hold matchups that somebody else created; those aren't this player's
        // doing.
        if (row.creatorId() != player) continue;
        const auto matchup = CorvaneMatchup::from(row);
        rows.push_back({.id = matchup.id, .looks = looksOf(matchup), .createdAt = matchup.createdAt});
    }
}

// A matchup moves on from each list to the next; who reads them in this order can't miss it.
static Async<std::vector<MoneyRow>> matchupsOf(std::shared_ptr<GraphQLAPI> api, std::string player) {
    std::vector<MoneyRow> rows;
    // One await after the other keeps that order; started together, the reads could miss a matchup
    // on the move. One that moves between two reads can turn up twice, as nothing removes
    // duplicates.
    co_await addCreated<GraphSchema::SentCorvaneMatchupInvitesQuery>(rows, api, player);
    co_await addCreated<GraphSchema::ConfirmedCorvaneMatchupsQuery>(rows, api, player);
    co_await addCreated<GraphSchema::InProgressCorvaneMatchupsQuery>(rows, api, player);
    co_await addCreated<GraphSchema::CompletedCorvaneMatchupsQuery>(rows, api, player);
    co_return rows;
}

static Async<std::vector<MoneyRow>> roundsIn(std::string matchupId, std::shared_ptr<GraphQLAPI> api,
                                             std::string player) {
    const auto matchup = co_await fetchMatchup(api, matchupId, player);
    // A matchup that isn't found gives no rows rather than an error.
    const int64_t rounds = matchup ? roundsOf(player, *matchup) : 0;
    std::vector<MoneyRow> rows;
    // Three rounds give "round 1", "round 2" and "round 3", all with the matchup's id, so only the
    // looks tell them apart.
    for (int64_t round = 1; round <= rounds; ++round)
        rows.push_back({.id = matchupId, .looks = looksOfRound(round)});
    co_return rows;
}

// No coroutine itself: the trace is gone once this returns. The helpers therefore take their
// arguments by value, which keeps the matchup's id alive while they wait.
Async<std::vector<MoneyRow>> rowsAt(MoneyTrace trace, std::shared_ptr<GraphQLAPI> api, std::string player) {
    using enum MoneyTrace::Place;
    switch (trace.place) {
        case wallet:
        case page:
            return walletsRows(api);
        case ownMatchups:
            return matchupsOf(api, player);
        case matchup:
            return roundsIn(trace.matchupId, api, player);
    }
}

}  // namespace corvane
