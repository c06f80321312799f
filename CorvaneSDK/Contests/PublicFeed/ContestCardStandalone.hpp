#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// One matchup, live, for a host's own screen.
struct ContestCardStandalone : Component<ContestCardStandalone> {
    std::string matchupId;

    View body(Context& context) const;
};

}  // namespace corvane
