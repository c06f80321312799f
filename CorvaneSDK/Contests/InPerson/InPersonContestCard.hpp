#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

// Contests of the older kind: games among friends that are held as GamesMatchup and, older still, as IRLContest. Hosts
// may still have such records; today's backend tells of every game as a CorvaneMatchup, which Games/MatchupDetails
// shows. This card is the only door to what is in here.
namespace corvane {

using namespace platform;

// The card that fits how the game stands.
struct InPersonContestCard : Component<InPersonContestCard> {
    GamesMatchup contest;

    View body(Context& context) const;
};

}  // namespace corvane
