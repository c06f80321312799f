#pragma once

#include "StandIn/Backend/Player.hpp"

namespace standin {

struct Tournament {
    struct Round {
        int64_t score;
        Date closedAt;
    };
    struct Entry {
        std::string playerId;
        std::optional<int64_t> score = {};  // the best of all attempts
        int64_t attempt = 1;
        int64_t attemptScore = 0;
        std::optional<Date> finishedAt = {};
        Decimal paid = 0;                // for all rounds
        std::vector<Round> rounds = {};  // those that have ended
        bool hasNews = false;            // of a round whose result its player hasn't seen
        int64_t placeBefore = 0;         // the last round, if it wasn't the first
        Date joinedAt = Date::now();
    };

    std::string id = newId();
    std::string title;
    std::string gameId = "HOMERUNS";
    std::string rewardType = "POOL_TOURNAMENT_NO_REWARD";
    Decimal buyIn = 0;
    int64_t maxAttempts = 1;
    std::optional<int64_t> maxParticipants = {};
    std::string joinCode = "";  // one that has a code is private
    std::string status = "OPEN";
    Date startsAt = Date::now();
    Date expiresAt = Date::now() + 7 * 24 * 60 * 60;
    std::vector<Entry> entries = {};
    Row details = {};                     // more of them: "description", "icon_url"
    std::vector<int64_t> shares = {100};  // of the pot, in percent, for the first, the second...
    bool isRegular = false;               // when it has ended, the next one begins

    Entry* entryOf(const std::string& playerId);
    void beginRound(Entry& entry);
    void setScore(Entry& entry, int64_t score);
    void endRound(Entry& entry, Date now);
    int64_t placeOf(const Entry& entry) const;  // those with equal scores share one
    bool isOpen(Date now) const { return status == "OPEN" && now < expiresAt; }
    bool hasRoom() const { return !maxParticipants || std::ssize(entries) < *maxParticipants; }
    Decimal pot() const;
    // What each of the entries has won as it stands, by player: together the whole pot.
    std::map<std::string, Decimal> prizes() const;
    // Who has ended a round may play another, as long as there are any left.
    bool hasRoundFor(const Entry& entry) const { return entry.finishedAt && entry.attempt < maxAttempts; }
};

}  // namespace standin
