#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A matchup of any kind in a list. A tap leads to its details; whoever can join does it here.
struct MatchupCard : Component<MatchupCard> {
    std::shared_ptr<const CorvaneMatchup> matchup;

    View body(Context& context) const;
};

}  // namespace corvane
