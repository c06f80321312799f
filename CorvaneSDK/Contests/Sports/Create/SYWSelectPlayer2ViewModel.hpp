/*
 * Holds the choices of the opponent step as published values, together with the list of candidates
 * that depends on them. The constructor only stores the creator's player; handlers and the first
 * load come with init().
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/SportsSides.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// allGames is the default and counts as unfiltered in isFiltered().
enum class PlayerSortingOption : uint8_t { allGames, sameGame };

// Against whom a creator's player stands, and by which figure.
class SYWSelectPlayer2ViewModel : public ObservableObject {
 public:
    explicit SYWSelectPlayer2ViewModel(Player player) : selectedPlayer1(std::move(player)) {}
    void init();

    // Constant, because the metrics on offer, the candidates and sides() all relate to this
    // player.
    const Player selectedPlayer1;
    std::optional<std::string> gameSummary() const;  // while they play

    Published<std::optional<Metric>> selectedMetric{this};
    Published<std::optional<Player>> selectedPlayer{this};
    std::optional<PlayerVsPlayerDTO> sides() const;  // when both are chosen

    // The loader reads metric, sorting and search text when it runs, so they have to be set before
    // a load.
    Loaded<std::vector<Player>> filteredPlayers{this, [this] { return fetchPlayers(); }};
    Published<std::string> searchText{this};
    Published<PlayerSortingOption> selectedSortingMethod{this, PlayerSortingOption::allGames};
    bool isFiltered() const;
    void clearFilters();

    Published<bool> showPlayerStats{this, false};
    Published<bool> showSortingOptions{this, false};

 private:
    Async<std::vector<Player>> fetchPlayers();

    Injected<AnalyticsService> analytics;
    Injected<GraphQLAPI> api;
};

}  // namespace corvane
