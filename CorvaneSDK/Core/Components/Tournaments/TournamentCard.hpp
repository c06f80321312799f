#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A tournament among a player's matchups: who takes part, and what it is about or how it has ended.
struct TournamentCard : Component<TournamentCard> {
    TournamentsMatchup tournament;

    View body(Context& context) const;

 private:
    std::string placementText() const;  // "YOU PLACED 2ND!" for those who win something
    std::string potText() const;
};

}  // namespace corvane
