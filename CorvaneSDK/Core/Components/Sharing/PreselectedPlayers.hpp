#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/ShareItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Whom a player has in mind already while they create a matchup. They go along in the surroundings:
//
//     flow.environment(PreselectedPlayers{{{ShareItem::User{ann}}}})
struct PreselectedPlayers {
    std::vector<ShareItem> shareTo = {};

    bool operator==(const PreselectedPlayers&) const = default;
};

// Once the matchup is there, one tap asks them to join. Takes no room when there is nobody.
struct AskPreselectedPlayers : Component<AskPreselectedPlayers> {
    std::string matchupId;

    View body(Context& context) const;
};

}  // namespace corvane
