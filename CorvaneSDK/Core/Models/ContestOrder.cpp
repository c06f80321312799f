/*
 * Sorts lists of contests by a key worked out from each one's times. The three public functions
 * differ just in the key they hand to sortedBy, where the smallest comes first.
 */
#include "CorvaneSDK/Core/Models/ContestOrder.hpp"

#include <algorithm>
#include <numeric>

#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"

namespace corvane {

namespace {

// Each key is worked out once.
template <class KeyOf>
std::vector<MatchupType> sortedBy(const std::vector<MatchupType>& contests, KeyOf keyOf) {
    using Key = std::invoke_result_t<KeyOf, const MatchupType&>;
    std::vector<std::pair<Key, const MatchupType*>> keyed;
    // Pointers into contests, so that the sort moves pairs instead of whole contests, which are
    // copied once at the end. The list must not change meanwhile.
    for (const MatchupType& one : contests) keyed.emplace_back(keyOf(one), &one);
    std::ranges::stable_sort(keyed, {}, [](const auto& one) { return one.first; });
    std::vector<MatchupType> sorted;
    for (const auto& [key, contest] : keyed) sorted.push_back(*contest);
    return sorted;
}

Date createdAt(const MatchupType& contest) {
    return contest.games() ? contest.games()->createdAt : contest.matchup()->createdAt;
}
Date updatedAt(const MatchupType& contest) {
    return contest.games() ? contest.games()->updatedAt : contest.matchup()->updatedAt;
}
// One moment serves a whole list: a clock that goes on would turn round those that start together.
double untilStart(const MatchupType& contest, Date now) {
    return contest.matchup() ? contest.matchup()->timeUntilStart(now) : 0;
}

}  // namespace

std::vector<MatchupType> newestUpdateFirst(std::vector<MatchupType> contests) {
    // Negated, so that the latest update has the smallest key.
    return sortedBy(contests, [](const auto& one) { return -updatedAt(one).since1970(); });
}

std::vector<MatchupType> earliestStartFirst(std::vector<MatchupType> contests) {
    return sortedBy(contests, [now = backendsTime()](const auto& one) { return untilStart(one, now); });
}

std::vector<MatchupType> freshInvitationsFirst(std::vector<MatchupType> contests) {
    constexpr double fresh = 5 * 60;
    return sortedBy(contests, [now = backendsTime()](const auto& one) {
        const double age = now - createdAt(one);
        // Pairs compare by their first number, then by the second. Sent 60 seconds ago gives (0,
        // 60), ahead of (0, 120); sent ten minutes ago gives (1, time until start). With abs,
        // creation times slightly ahead of this clock count as fresh, too.
        return std::abs(age) < fresh ? std::pair(0, age) : std::pair(1, untilStart(one, now));
    });
}

}  // namespace corvane
