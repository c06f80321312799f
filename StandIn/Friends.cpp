/*
 * Plays the opponents by the clock. Once a second everySecond() walks through the backend's
 * matchups, and goOn() takes the next step in those that have stood long enough as they are.
 * standingFor() remembers since when that is, and a new challenge is put up as soon as none is
 * waiting.
 */
#include "StandIn/Friends.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"

namespace standin {

namespace {

// Long enough that a person sees one thing after the other.
constexpr double toAccept = 5, toBegin = 5, toPlay = 12, toLosePatience = 120;

}  // namespace

Friends::Friends(Backend& backend)
    : backend(backend),
      casey(backend.add(Player{.username = "coach", .balance = 1'000})),
      ruth(backend.add(Player{.username = "ruthie", .balance = 1'000})),
      clock(mainQueue().repeating(1, [this] { everySecond(); })) {
    challenge();
}

Matchup& Friends::challenge() {
    Matchup& matchup = backend.matchups.emplace_back(
        Matchup{.creatorId = casey.id, .stake = 5, .groups = std::vector<Matchup::Group>(2)});
    // Casey takes group 0, which leaves group 1 to the guest.
    backend.join(matchup, casey, matchup.groups[0].id);
    return matchup;
}

bool Friends::hasGuest(const Matchup& matchup) const {
    return std::ranges::any_of(matchup.playerIds(), [this](const std::string& id) { return !isFriend(id); });
}

double Friends::standingFor(const Matchup& matchup) {
    // The number of players belongs to the state: when a guest joins, "OPEN1" becomes "OPEN2" and
    // the time starts again from 0.
    const std::string state = matchup.status + std::to_string(matchup.playerIds().size());
    auto& standing = standings[matchup.id];
    if (standing.state != state) standing = {state, Date::now()};
    return Date::now() - standing.since;
}

void Friends::everySecond() {
    bool isNew = false, isWaiting = false;
    for (Matchup& matchup : backend.matchups) {
        // |= doesn't stop early, so goOn() runs for the rest even after one has changed.
        isNew |= goOn(matchup);
        isWaiting |= matchup.status == "OPEN" && !hasGuest(matchup);
    }
    // After the loop, so the list doesn't grow while it is walked.
    if (!isWaiting) challenge();
    if (isNew || !isWaiting) backend.publish();
}

bool Friends::goOn(Matchup& matchup) {
    const double seconds = standingFor(matchup);
    if (!hasGuest(matchup) || matchup.isOnProfessionals()) return false;
    const bool isOwn = isFriend(matchup.creatorId);
    if (matchup.status == "OPEN") {
        if (isOwn) return seconds >= toBegin && backend.begin(matchup);
        if (seconds < toAccept) return false;
        // Ruth comes when casey's joining fails. Each arrival changes the state, so the next one
        // has to wait toAccept seconds again.
        if (matchup.subtype == "FREE_FOR_ALL")
            return backend.join(matchup, casey) || backend.join(matchup, ruth);
        return !matchup.holds(casey.id) && backend.join(matchup, casey, matchup.groups[1].id);
    }
    if (matchup.status != "PENDING_OUTCOMES") return false;
    if (isOwn && seconds >= toPlay) {
        // By turns: group 1 the first time, opposite casey, then group 0.
        backend.end(matchup, matchup.groups[results++ % 2 == 0 ? 1 : 0].id);
        return true;
    }
    if (isOwn || seconds < toLosePatience) return false;
    backend.cancel(matchup, "CANCELED_DISPUTE");
    return true;
}

}  // namespace standin
