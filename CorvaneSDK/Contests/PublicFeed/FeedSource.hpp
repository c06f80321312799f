#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"

namespace corvane {

// Everybody may read the feed, also without an account.
struct FeedSource {
    std::optional<std::string> player;
    std::shared_ptr<GraphQLAPI> api;
};
FeedSource feedSource();

}  // namespace corvane
