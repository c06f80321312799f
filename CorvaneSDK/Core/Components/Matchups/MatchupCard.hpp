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

// The same for lists that hold games among friends, too. It throws a shadow.
struct ContestCard : Component<ContestCard> {
    MatchupType contest;

    View body(Context& context) const;
    bool operator==(const ContestCard&) const =
        default;  // so that only the changed one of a long list is built again
};

}  // namespace corvane
