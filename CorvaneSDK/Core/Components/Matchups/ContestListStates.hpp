#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

// What stands in a list of contests in place of its cards.
namespace corvane {

using namespace platform;

// A card that is on its way.
struct ContestFeedCardSkeleton : Component<ContestFeedCardSkeleton> {
    View body(Context& context) const;
};

// "You currently have no matchup activity."
struct ContestEmptyStateView : Component<ContestEmptyStateView> {
    std::string bannerText;

    View body(Context& context) const;
};

// The same for a whole screen of professional sports.
struct SYWEmptyState : Component<SYWEmptyState> {
    std::string title;
    std::string subtitle;

    View body(Context& context) const;
};

// A single card that has nothing to show.
struct ContestCardNoContest : Component<ContestCardNoContest> {
    View body(Context& context) const;
};

}  // namespace corvane
