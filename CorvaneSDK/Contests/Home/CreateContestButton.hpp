#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The round plus that floats above a feed and leads to a new matchup.
struct CreateContestButton : Component<CreateContestButton> {
    View body(Context& context) const;
};

}  // namespace corvane
