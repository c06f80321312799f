/*
 * Records the moment of each score and works out what a game is worth in a tournament by counting
 * the moments that fall within its time. Moments are by the main queue's clock, rounds and
 * tournaments by the backend's, and a card's backendsLead leads from one to the other. The game's
 * events change the cards, lists of tournaments change the rounds, and best() brings both
 * together. save() stores them, and the constructor reads them back.
 */
#include "app/ScoreBook.hpp"

#include <algorithm>
#include <set>

#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"
#include "app/Leaderboard.hpp"

namespace diamondel {

using namespace platform;
using ::corvane::TournamentsMatchup;

namespace {

constexpr auto cardsKey = "scorecards", roundsKey = "scorecardsRounds", writtenAtKey = "scorecardsWrittenAt",
               errorKey = "scorecardsDevicesError";

// Whoever buys another one begins anew. One that is free begins by itself, with the next score.
std::string roundOf(const std::string& userID, const TournamentsMatchup& tournament) {
    // A bought attempt after the first gets a key of its own: user u1 in tournament t1 has u1t1,
    // then u1t1 with a space and 2. A free tournament keeps the first key whatever the attempt.
    std::int64_t attempt = 1;
    for (const auto& participant : tournament.participants)
        if (participant.id == userID && !tournament.buyInAmount.isZero())
            attempt = participant.attempt.value_or(1);
    return userID + tournament.id + (attempt > 1 ? " " + std::to_string(attempt) : "");
}

}  // namespace

// --- The book itself ---

ScoreBook::ScoreBook()
    : devicesError(userDefaults().value(errorKey).number().value_or(0)),
      // Between two programs the backend's clock has only gone on, even if the device's was set back.
      backendsLead(std::max((Date::now() + devicesError).sinceReference(),
                            userDefaults().value(writtenAtKey).number().value_or(0)) -
                   mainQueue().now()) {
    for (const auto& [round, begunAt] : userDefaults().value(roundsKey).members())
        if (begunAt.number()) rounds[std::string(round.text())] = Date(*begunAt.number());
    for (const JSON& stored : userDefaults().value(cardsKey).elements()) {
        try {
            cards.push_back(decoded<Scorecard>(stored));
            // This is by the present run's clock, because listed() compares it with askedAt, which
            // is too.
            cards.back().endedAt = mainQueue().now();  // no game goes on when the program has ended
        } catch (const DecodingError& error) {
            logError(std::string("The scores of an earlier game can't be read: ") + error.what(), "Score");
        }
    }
}

void ScoreBook::save() {
    learnBackendsTime();
    // What nobody has claimed by its end counts for nobody.
    std::erase_if(cards,
                  [](const Scorecard& card) { return card.endedAt && card.userID.empty() && !card.restOf; });
    userDefaults().set(cardsKey, encoded(cards));
    userDefaults().set(roundsKey, encoded(rounds));
    // The next start takes this as the least that the backend's clock can show. With 1060 written
    // here, a device set back to 900 and an error of 20, it goes by 1060, not by 920.
    userDefaults().set(writtenAtKey, mainQueue().now() + backendsLead);
    userDefaults().set(errorKey, devicesError);
}

// The games of an earlier program keep what was known then: how long it was between the two, only the device's clock
// could tell.
void ScoreBook::learnBackendsTime() {
    const auto time = ::corvane::toldBackendsTime();
    if (!time) return;
    devicesError = *time - Date::now();
    const double before = std::exchange(backendsLead, time->sinceReference() - mainQueue().now());
    // Cards begun in this run hold an exact copy of the old lead, so plain equality finds them.
    for (Scorecard& card : cards)
        if (card.backendsLead == before) card.backendsLead = backendsLead;
}

// --- What happens in a game ---

void ScoreBook::write(const BaseballGame& game, const std::string& userID) {
    auto card = std::ranges::find(cards, game.id, &Scorecard::gameID);
    if (card == cards.end())
        card = cards.insert(card, Scorecard{.gameID = game.id, .backendsLead = backendsLead});
    card->userID = userID;
    // Only new scores get the present moment: home runs at 5 and 9 become 5, 9, 14 when the game
    // counts three at 14. A lower count takes the latest away.
    for (Stat stat : {Stat::homeRuns, Stat::strikeouts, Stat::runs})
        card->scores[std::string(rawValue(stat))].resize(std::size_t(game.statCount(stat)),
                                                         mainQueue().now());
    save();
}

void ScoreBook::close(const std::string& gameID) {
    for (Scorecard& card : cards)
        if (card.gameID == gameID) card.endedAt = mainQueue().now();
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
    // The rest was played after the other game was left, so appending keeps the moments sorted, as
    // worth() needs. With endedAt taken over, a game whose rest still goes on is open again.
    if (isTheirs) {
        for (const auto& [stat, moments] : rest->scores)
            left->scores[stat].insert(left->scores[stat].end(), moments.begin(), moments.end());
        left->endedAt = rest->endedAt;
    }
    // When somebody else comes, a rest that still goes on stays, and the next write() for it puts
    // their name on it. One that has ended is dropped.
    if (isTheirs || rest->endedAt) cards.erase(rest);
    save();
    return isTheirs;
}

// --- What it counts for ---

bool ScoreBook::mustAskFor(const std::string& userID, const TournamentsMatchup& tournament) const {
    const std::string first = userID + tournament.id;  // the backend doesn't tell when others began
    return hasCardsOf(userID) && roundOf(userID, tournament) == first && !rounds.contains(first);
}

void ScoreBook::joined(const std::string& userID, const std::string& tournamentID, Date moment) {
    rounds[userID + tournamentID] = moment;
}

void ScoreBook::listed(const std::string& userID, const std::vector<TournamentsMatchup>& tournaments,
                       double askedAt) {
    learnBackendsTime();
    std::set<std::string> current;
    // A known round keeps its beginning. A new one begins at askedAt plus the lead: asked at 50
    // with a lead of 1000, it begins at 1050. This has to precede the look at the cards below,
    // since worth() gives 0 for an unknown round.
    for (const TournamentsMatchup& tournament : tournaments)
        current.insert(rounds.try_emplace(roundOf(userID, tournament), askedAt + backendsLead).first->first);
    std::erase_if(rounds, [&](const auto& round) {
        return round.first.starts_with(userID) && !current.contains(round.first);
    });
    // A game that ended after the question stays, as the list may be older than its last scores.
    // With no tournaments at all, the player's games that had ended by then go.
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
    const auto round = rounds.find(roundOf(card.userID, tournament));
    if (scores == card.scores.end() || round == rounds.end()) return 0;
    const auto& moments = scores->second;
    const auto firstSince = [&](Date time) {
        return std::ranges::lower_bound(moments, time.sinceReference() - card.backendsLead);
    };
    // With a lead of 1000 and moments 5, 20 and 30, a beginning at 1010 and an end at 1025 become
    // 10 and 25. Only 20 lies between, so the card is worth 1. A score at the very beginning
    // counts, one at the very end doesn't, and an end before the beginning gives 0.
    const auto begin = firstSince(std::max(round->second, tournament.startsAt.value_or(Date())));
    const auto end = tournament.expiresAt ? firstSince(*tournament.expiresAt) : moments.end();
    return std::max<std::int64_t>(0, end - begin);
}

}  // namespace diamondel
