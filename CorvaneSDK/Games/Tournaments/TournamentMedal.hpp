#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Turning rays of light. They reach beyond their room.
struct GodRaysView : Component<GodRaysView> {
    Color color = Color::white;

    View body(Context& context) const;
};

std::string medalImage(TournamentsMatchup::TournamentPositionIconType iconType);

// What somebody has won, in front of the rays. Both appear half a second after their screen.
struct TournamentMedal : Component<TournamentMedal> {
    TournamentsMatchup::TournamentPositionIconType iconType;
    double heightBefore = 0;  // a share of its height, from which it grows or shrinks
    Color rays = Color::white;

    View body(Context& context) const;
};

}  // namespace corvane
