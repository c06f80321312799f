#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A matchup on professional players or teams, live from its creation to its outcome: to accept, to follow, and for its
// creator to cancel.
struct MatchupDetails : Component<MatchupDetails> {
    std::string matchupId;
    std::optional<std::string> groupIdToJoinMatchup = {};  // the side that the player was invited to

    View body(Context& context) const;
};

}  // namespace corvane
