#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// Everybody may read the feed, also without an account.
struct FeedSource {
    std::optional<std::string> player;
    std::shared_ptr<GraphQLAPI> api;
};
FeedSource feedSource();

// A page as the player who is signed in sees it.
Async<Page<MatchupType>> feedPage(PublicFeedPage wanted);

// Loads a feed again when its reader comes back to the program after some minutes, or to an empty one.
AnyCancellable refreshAfterAbsence(Loading& feed, const std::string& logCategory);

}  // namespace corvane
