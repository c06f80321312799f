#include "app/ScoreBook.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"
#include "app/Leaderboard.hpp"

namespace diamondel {

using namespace platform;
using ::corvane::TournamentsMatchup;

namespace {
constexpr auto cardsKey = "scorecards";
}  // namespace

std::int64_t Scorecard::count(const std::string& statKey) const {
    auto found = counts.find(statKey);
    return found == counts.end() ? 0 : found->second;
}

bool Scorecard::countsFor(const TournamentsMatchup& tournament) const {
    return !owedTo || std::ranges::count(*owedTo, tournament.id);
}

ScoreBook::ScoreBook() {
    const JSON& stored = userDefaults().value(cardsKey);
    if (stored.isNull()) return;
    try {
        cards = decoded<std::vector<Scorecard>>(stored);
    } catch (const DecodingError& error) {
        logError(std::string("Scores of earlier games can't be read: ") + error.what(), "Score");
    }
    // No game goes on when the program has ended, and each program has a clock of its own.
    for (Scorecard& card : cards) card.closedAt = mainQueue().now();
}

void ScoreBook::write(const BaseballGame& game, const std::string& userID) {
    Scorecard card{.gameID = game.id, .userID = userID};
    for (Stat stat : {Stat::homeRuns, Stat::strikeouts, Stat::runs})
        card.counts[std::string(rawValue(stat))] = game.statCount(stat);
    std::erase_if(cards, [&](const Scorecard& old) { return old.gameID == game.id; });
    cards.push_back(std::move(card));
    save();
}

void ScoreBook::close(const std::string& gameID) {
    for (Scorecard& card : cards)
        if (card.gameID == gameID) card.closedAt = mainQueue().now();
    save();
}

bool ScoreBook::hasCardsOf(const std::string& userID) const {
    return std::ranges::count(cards, userID, &Scorecard::userID) > 0;
}

bool ScoreBook::hasCardsClosedAfter(double time, const std::string& userID) const {
    return std::ranges::any_of(cards,
                               [&](auto& card) { return card.userID == userID && card.closedAt > time; });
}

std::optional<Scorecard> ScoreBook::best(const std::string& userID,
                                         const TournamentsMatchup& tournament) const {
    const std::string stat = statKey(tournament);
    std::optional<Scorecard> best;
    for (const Scorecard& card : cards) {
        if (card.userID != userID || !card.countsFor(tournament)) continue;
        if (card.count(stat) > (best ? best->count(stat) : 0)) best = card;
    }
    return best;
}

void ScoreBook::heard(const std::string& gameID, const std::string& tournamentID) {
    for (Scorecard& card : cards)
        if (card.gameID == gameID && card.owedTo) std::erase(*card.owedTo, tournamentID);
    forgetWhatNobodyNeeds();
}

void ScoreBook::settle(const std::string& userID, double closedBefore,
                       const std::vector<TournamentsMatchup>& tournaments) {
    for (Scorecard& card : cards) {
        if (card.userID != userID || !card.closedAt || *card.closedAt > closedBefore) continue;
        std::vector<std::string> owedTo;
        for (const TournamentsMatchup& tournament : tournaments)
            if (card.countsFor(tournament) && currentUserScore(tournament) < card.count(statKey(tournament)))
                owedTo.push_back(tournament.id);
        card.owedTo = owedTo;
    }
    forgetWhatNobodyNeeds();
}

void ScoreBook::forgetWhatNobodyNeeds() {
    std::erase_if(cards, [](const Scorecard& card) { return card.owedTo && card.owedTo->empty(); });
    save();
}

void ScoreBook::save() const {
    JSON now = encoded(cards);
    if (now != userDefaults().value(cardsKey)) userDefaults().set(cardsKey, std::move(now));
}

}  // namespace diamondel
