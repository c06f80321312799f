/*
 * Turns a tournament's participants into rows sorted by place, and finds the signed-in player's
 * row and score among them. A row reads its score as a whole number and recognises the player by
 * id.
 */
#include "app/Leaderboard.hpp"

#include <charconv>
#include <limits>
#include <map>
#include <ranges>

#include "app/Corvane.hpp"

namespace diamondel {

using namespace ::corvane;

namespace {

std::int64_t wholeNumber(std::string_view text) {
    // from_chars() takes a minus but no plus: "+12" becomes 12, while "+-5" keeps its plus and
    // ends as 0.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    std::int64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number: "12.5" stops at the dot and gives 0, as does a value
    // beyond 64 bits.
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

}  // namespace

LeaderboardEntry::LeaderboardEntry(const TournamentsMatchup::Participant& participant)
    : username(participant.username),
      score(wholeNumber(participant.score.value_or(""))),
      place(participant.place),
      isCurrentUser(diamondel::corvane().userID() == participant.id) {}

std::vector<LeaderboardEntry> leaderboardEntries(const TournamentsMatchup& tournament) {
    std::multimap<std::int64_t, LeaderboardEntry> byPlace;
    // Equal places keep the order of the participants, as a multimap inserts behind equal keys.
    for (const auto& participant : tournament.participants)
        byPlace.emplace(participant.place.value_or(std::numeric_limits<std::int64_t>::max()), participant);
    auto entries = std::views::values(byPlace);
    return {entries.begin(), entries.end()};
}

std::optional<LeaderboardEntry> currentUserEntry(const TournamentsMatchup& tournament) {
    for (const auto& entry : leaderboardEntries(tournament))
        if (entry.isCurrentUser) return entry;
    return std::nullopt;
}

std::int64_t currentUserScore(const TournamentsMatchup& tournament) {
    auto entry = currentUserEntry(tournament);
    return entry ? entry->score : 0;
}

std::string statKey(const TournamentsMatchup& tournament) {
    return tournament.game ? tournament.game->id : "";
}

}  // namespace diamondel
