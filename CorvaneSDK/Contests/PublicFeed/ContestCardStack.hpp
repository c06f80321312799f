#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// One thing in the column of a feed.
struct FeedItem {
    int position = 0;  // among the matchups
    std::optional<MatchupType> matchup = {};
    std::shared_ptr<const RecommendedMatchup> recommended = {};
    std::string heading = {};

    std::string identity() const;
};

// Offers the next recommended matchup after each third one, and those that are left after the last.
std::vector<FeedItem> displayableItems(const std::vector<MatchupType>& matchups,
                                       const std::vector<RecommendedMatchup>& recommended = {});

// A card of the column. What happened to a matchup that can't be taken any more stands in front of it.
struct FeedCard : Component<FeedCard> {
    FeedItem item;

    View body(Context& context) const;
};

}  // namespace corvane
