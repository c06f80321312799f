/*
 * Loads the contests and recommendations of the small feed and keeps the contests fresh. init
 * connects the failure handlers, the sign-in, the news and the return from the background; the
 * loads then run through newest and recommended.
 */
#include "CorvaneSDK/Contests/PublicFeed/MiniPublicFeedViewModel.hpp"

#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/GetRecommendedMatchupsQuery.hpp"

namespace corvane {

static constexpr auto category = "MiniPublicFeed";

void MiniPublicFeedViewModel::init() {
    // Handlers come before the first load, so that an early failure already finds them.
    contests.onFailure(LoggedFailure{.log = "Public feed load error ",
                                     .category = category,
                                     .player = "Error getting more items. Please retry"});
    recommendedMatchups.onFailure(LoggedFailure{});
    // Another user loads the contests anew, but not the recommendations, which init loads once.
    auth->userId.publisher().removeDuplicates().sink([this] { contests.load(); }).store(cancellables);
    recommendedMatchups.load();
    followNews(contests, category).store(cancellables);
    refreshAfterAbsence(contests, category).store(cancellables);
}

Async<std::vector<MatchupType>> MiniPublicFeedViewModel::newest() {
    log->debug("Updating Matchups", category);
    // One page is all this feed shows: the cursor in page.next is dropped.
    const Page<MatchupType> page =
        co_await feedPage({.limit = config->limitsFeedItems(), .playerIds = playerIDs});
    co_return page.elements;
}

Async<std::vector<RecommendedMatchup>> MiniPublicFeedViewModel::recommended() {
    const auto ids = playerIDs.value_or(std::vector<std::string>());
    const GraphSchema::GetRecommendedMatchupsQuery query{
        .params = {.maxRecommendations = 10, .playerIds = {ids.begin(), ids.end()}}};
    co_return corvane::recommendedMatchups(co_await feedSource().api->fetch(query));
}

}  // namespace corvane
