/*
 * Loads the opponents for one player and decides whether a chosen one can stand against them.
 * init() registers the handlers and then asks for the first list; afterwards a new metric, sorting
 * or search text leads to another load, which reads the values of that moment in fetchPlayers().
 * sides() is the one gate to the next step, and the metric's handler uses it too, to drop an
 * opponent who no longer fits.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayer2ViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void SYWSelectPlayer2ViewModel::init() {
    filteredPlayers.onFailure(LoggedFailure{.log = "Failed to load opponents: ",
                                            .player = "The players couldn't be loaded. Please try again."});
    // Others can be measured by another figure.
    selectedMetric.onSet([this](const auto& before) {
        // An emptied or repeated metric neither reports an event nor loads again.
        if (!selectedMetric() || before == selectedMetric()) return;
        analytics->trackEvent("CACContestStatsPressed", JSON::object({{"metric", selectedMetric()->id}}));
        // sides() already sees the new metric. An opponent measured by rebounds but not by points
        // is dropped on a change to points; one measured by both stays.
        if (!sides()) selectedPlayer = std::nullopt;
        filteredPlayers.load();
    });
    selectedSortingMethod.onSet([this](auto before) {
        if (before != selectedSortingMethod()) filteredPlayers.load();
    });
    // The first value is skipped because refresh() below makes the first load. Typing "a", "ab",
    // "abc" without a pause leads to one load, for "abc".
    searchText.publisher()
        .removeDuplicates()
        .dropFirst()
        .debounce(0.5)
        .sink([this] { filteredPlayers.load(); })
        .store(cancellables);
    filteredPlayers.refresh();
}

std::optional<std::string> SYWSelectPlayer2ViewModel::gameSummary() const {
    const auto& game = selectedPlayer1.schedule;
    if (!game || game->status != Schedule::Status::inProgress) return std::nullopt;
    // The qualifier is needed: inside the class the plain name finds this method, not the free
    // function.
    return corvane::gameSummary(*game, selectedPlayer1);
}

// A pitcher isn't measured by hits, and who came in first is only a question among those in the same race.
static bool canMeet(const Player& own, const Player& other, const Metric& metric) {
    using enum Metric::ComparisonType;
    // Only the opponent's list is checked, by id. The metric itself is picked from the own
    // player's list.
    if (!std::ranges::count(other.positionMetrics, metric.id, &Metric::id)) return false;
    const bool isWithinOneEvent =
        metric.comparisonType == lessThanAgainstItself || metric.comparisonType == greaterThanAgainstItself;
    // For a metric compared within one event, both need a game and it must be the same one. Games
    // "A" and "B" fail, and so does a player without a game.
    return !isWithinOneEvent || (own.schedule && other.schedule && own.schedule->id == other.schedule->id);
}

std::optional<PlayerVsPlayerDTO> SYWSelectPlayer2ViewModel::sides() const {
    if (!selectedMetric() || !selectedPlayer()) return std::nullopt;
    if (!canMeet(selectedPlayer1, *selectedPlayer(), *selectedMetric())) return std::nullopt;
    return PlayerVsPlayerDTO{selectedPlayer1, *selectedPlayer(), *selectedMetric()};
}

Async<std::vector<Player>> SYWSelectPlayer2ViewModel::fetchPlayers() {
    constexpr int64_t mostPlayers = 50;
    using Order = GraphSchema::RecommendedPlayersSortPriorityOrder;
    const bool sameGameFirst = selectedSortingMethod() == PlayerSortingOption::sameGame;
    RecommendedPlayersFilter filter{.sports = {selectedPlayer1.sport},
                                    .limit = mostPlayers,
                                    .playerToCompareId = selectedPlayer1.id,
                                    .searchText = searchText(),
                                    .sortPriorityOrder = sameGameFirst ? Order::bySchedule : Order::allGames};
    // Without a metric the filter names none, so candidates can be listed before one is chosen.
    if (selectedMetric()) filter.metricId = selectedMetric()->id;
    co_return recommendedPlayers(co_await api->fetch(recommendedPlayersQuery(filter)))
        .value_or(std::vector<Player>());
}

bool SYWSelectPlayer2ViewModel::isFiltered() const {
    // The metric isn't counted as a filter, and clearFilters() leaves it alone.
    return !searchText().empty() || selectedSortingMethod() != PlayerSortingOption::allGames;
}

void SYWSelectPlayer2ViewModel::clearFilters() {
    // Each value reloads through its own handler, the sorting at once and the text after the
    // pause, and only if it changes.
    searchText = "";
    selectedSortingMethod = PlayerSortingOption::allGames;
}

}  // namespace corvane
