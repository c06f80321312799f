#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"
#include "app/GameStatsViewModel.hpp"

namespace diamondel {

// One leaderboard a page. Dots, the wheel and the tabulator turn them.
struct TournamentCarouselSection : platform::Component<TournamentCarouselSection> {
    std::vector<corvane::TournamentsMatchup> tournaments;
    double width;
    double margin;
    bool isOutdated = false;  // nothing is heard of the others
    std::shared_ptr<GameStatsViewModel> viewModel = GameStatsViewModel::shared();

    platform::View body(platform::Context& context) const;
};

// The three best, and the player wherever they stand.
struct TournamentLeaderboardView : platform::Component<TournamentLeaderboardView> {
    corvane::TournamentsMatchup tournament;
    double margin;

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
