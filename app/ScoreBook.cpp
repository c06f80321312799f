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
constexpr auto cardsKey = "scorecards", writtenAtKey = "scorecardsWrittenAt",
               leadKey = "scorecardsBackendsLead", errorKey = "scorecardsDevicesError";
}  // namespace

// --- The book itself ---

ScoreBook::ScoreBook()
    : begunAt(Date(userDefaults().value(writtenAtKey).number().value_or(0)) - mainQueue().now()),
      openedAt(now()),
      devicesError(userDefaults().value(errorKey).number().value_or(0)),
      // Between two programs the backend's clock has only gone on, even if the device's was set back.
      backendsLead(
          std::max(Date::now() + devicesError - now(), userDefaults().value(leadKey).number().value_or(0))) {
    read();
}

Date ScoreBook::now() const {
    return begunAt + mainQueue().now();
}

void ScoreBook::read() {
    for (const JSON& stored : userDefaults().value(cardsKey).elements()) {
        try {
            cards.push_back(decoded<Scorecard>(stored));
        } catch (const DecodingError& error) {
            logError(std::string("The scores of an earlier game can't be read: ") + error.what(), "Score");
        }
    }
    // No game goes on when the program has ended.
    for (Scorecard& card : cards)
        if (!card.endedAt) card.endedAt = openedAt;
    dropUnclaimed();
}

void ScoreBook::dropUnclaimed() {
    std::erase_if(cards,
                  [](const Scorecard& card) { return card.endedAt && card.userID.empty() && !card.restOf; });
}

void ScoreBook::save() const {
    JSON written = encoded(cards);
    if (written == userDefaults().value(cardsKey)) return;
    userDefaults().set(cardsKey, std::move(written));
    userDefaults().set(writtenAtKey, now().sinceReference());
    userDefaults().set(leadKey, backendsLead);
    userDefaults().set(errorKey, devicesError);
}

// --- What happens in a game ---

void ScoreBook::write(const BaseballGame& game, const std::string& userID, std::optional<Date> backendsTime) {
    if (backendsTime) learnBackendsTime(*backendsTime);
    auto card = std::ranges::find(cards, game.id, &Scorecard::gameID);
    if (card == cards.end())
        card = cards.insert(card, Scorecard{.gameID = game.id, .backendsLead = backendsLead});
    card->userID = userID;
    for (Stat stat : {Stat::homeRuns, Stat::strikeouts, Stat::runs})
        card->scores[std::string(rawValue(stat))].resize(std::size_t(game.statCount(stat)), now());
    save();
}

void ScoreBook::close(const std::string& gameID) {
    for (Scorecard& card : cards)
        if (card.gameID == gameID) card.endedAt = now();
    dropUnclaimed();
    save();
}

void ScoreBook::leave(const std::string& gameID, const std::string& restID) {
    close(gameID);
    cards.push_back({.gameID = restID, .restOf = gameID, .backendsLead = backendsLead});
    save();
}

bool ScoreBook::comeBack(const std::string& userID) {
    const auto rest =
        std::ranges::find_if(cards, [](const Scorecard& card) { return card.userID.empty() && card.restOf; });
    if (rest == cards.end()) return false;
    const auto left = std::ranges::find(cards, rest->restOf, &Scorecard::gameID);
    const bool isTheirs = left != cards.end() && left->userID == userID;
    if (isTheirs) {
        for (const auto& [stat, moments] : rest->scores)
            left->scores[stat].insert(left->scores[stat].end(), moments.begin(), moments.end());
        left->endedAt = rest->endedAt;
    }
    if (isTheirs || rest->endedAt) cards.erase(rest);
    save();
    return isTheirs;
}

void ScoreBook::learnBackendsTime(Date time) {
    devicesError = time - Date::now();
    backendsLead = time - now();
    for (Scorecard& card : cards) {
        // How long it was between two programs, only the device's clock could tell.
        const bool isOfEarlierProgram = card.endedAt && *card.endedAt <= openedAt;
        if (!isOfEarlierProgram) card.backendsLead = backendsLead;
    }
}

// --- What it counts for ---

void ScoreBook::countFrom(Date moment, const std::string& userID, const std::string& tournamentID) {
    for (Scorecard& card : cards)
        if (card.userID == userID) card.countsFrom[tournamentID] = moment;
    save();
}

void ScoreBook::listed(const std::string& userID, const std::vector<TournamentsMatchup>& tournaments,
                       Date askedAt, Date backendsTime) {
    learnBackendsTime(backendsTime);
    for (Scorecard& card : cards) {
        if (card.userID != userID) continue;
        for (const TournamentsMatchup& tournament : tournaments) {
            auto& countsFrom =
                card.countsFrom.try_emplace(tournament.id, card.listedAt.value_or(Date())).first->second;
            if (tournament.startsAt > backendsTime) countsFrom = askedAt;
        }
        card.listedAt = askedAt;
    }
    std::erase_if(cards, [&](const Scorecard& card) {
        return card.userID == userID && card.endedAt && *card.endedAt <= askedAt &&
               std::ranges::none_of(tournaments, [&](const TournamentsMatchup& tournament) {
                   return worth(card, tournament) > currentUserScore(tournament);
               });
    });
    save();
}

bool ScoreBook::hasCardsOf(const std::string& userID) const {
    return std::ranges::count(cards, userID, &Scorecard::userID) > 0;
}

ScoreBook::Score ScoreBook::best(const std::string& userID, const TournamentsMatchup& tournament) const {
    Score best;
    for (const Scorecard& card : cards) {
        const std::int64_t value = card.userID == userID ? worth(card, tournament) : 0;
        if (value > best.value) best = {card.gameID, value};
    }
    return best;
}

std::int64_t ScoreBook::worth(const Scorecard& card, const TournamentsMatchup& tournament) const {
    const auto scores = card.scores.find(statKey(tournament));
    if (scores == card.scores.end()) return 0;
    const auto joined = card.countsFrom.find(tournament.id);
    Date countsFrom = joined == card.countsFrom.end() ? Date() : joined->second;
    if (card.backendsLead && tournament.startsAt)
        countsFrom = std::max(countsFrom, *tournament.startsAt - *card.backendsLead);
    return scores->second.end() - std::ranges::lower_bound(scores->second, countsFrom);
}

}  // namespace diamondel
