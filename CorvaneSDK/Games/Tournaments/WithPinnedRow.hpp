#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A page with a leaderboard. The player's own row stays at the lower edge while the leaderboard's is out of sight.
struct WithPinnedRow : Component<WithPinnedRow> {
    View page;
    View row;  // none for those who have no place

    View body(Context& context) const;
};

}  // namespace corvane
