/*
 * Loads the contests of one option, filters them by the search and builds the title.
 */
#include "CorvaneSDK/Contests/MyContests/ViewAllContestsViewModel.hpp"

#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

void ViewAllContestsViewModel::init() {
    assign(searchText.publisher().dropFirst().debounce(0.5), searchedText).store(cancellables);
    contests.followPlayer();
    // Completed contests have their result, so only the other options follow the news.
    if (contests.option != ViewAllMatchupsOption::completed)
        followNews(contests, "ViewAllContests").store(cancellables);
}

std::vector<MatchupType> ViewAllContestsViewModel::filteredContests() const {
    return filterMatchups(searchedText(), contests());
}

std::string ViewAllContestsViewModel::title() const {
    // Counts the contests before the search; an empty list gets no "(0)".
    const std::size_t count = contests().size();
    return titleOf(contests.option) + (count ? " (" + std::to_string(count) + ")" : "");
}

}  // namespace corvane
