#pragma once

#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The card of one contest in every list of them, of whatever kind it is. It throws a shadow.
struct ContestCard : Component<ContestCard> {
    MatchupType contest;

    View body(Context& context) const;
    bool operator==(const ContestCard&) const =
        default;  // so that only the changed one of a long list is built again
};

}  // namespace corvane
