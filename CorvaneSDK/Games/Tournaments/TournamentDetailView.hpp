#pragma once

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// One tournament: what it pays, who leads, and the way in.
struct TournamentDetailView : Component<TournamentDetailView> {
    std::string tournamentId;
    std::optional<TournamentsMatchup> tournament = {};  // shown until a newer state arrives
    bool launchedFromButtonAction = false;
    Screen::TournamentUpdated tournamentUpdatedAction = {};

    View body(Context& context) const;
};

}  // namespace corvane
