/*
 * Keeps a player's four lists live and tells the page which state they are in together. init
 * connects the search, watches the three unfinished lists for contests that leave them, and then
 * starts the lists and the news of their scores. rest and refresh belong together: the first stops
 * the lists and drops the news, the second loads the lists and follows the news afresh.
 */
#include "CorvaneSDK/Contests/MyContests/MyContestsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

void MyContestsViewModel::init() {
    assign(searchText.publisher().dropFirst().debounce(0.5), searchedText).store(cancellables);
    // The watchers are set before followPlayer, so they are in place for the first list that
    // arrives.
    for (PlayersContests* section : unfinished()) followEnds(*section);
    for (PlayersContests* section : sections()) section->followPlayer();
    followScores();
}

// Not all that is called off reaches the completed ones by itself.
void MyContestsViewModel::followEnds(PlayersContests& section) {
    // If a list held a and b and now holds b, a has left, and the completed list is loaded again.
    // A first load has nothing before it and so causes no refresh.
    section.onSet([this, &section](const std::vector<MatchupType>& before) {
        const auto hasLeft = [&](const MatchupType& one) {
            return !std::ranges::count(section(), one.id(), &MatchupType::id);
        };
        if (std::ranges::any_of(before, hasLeft)) completedContests.refresh();
    });
}

// What is over has its result.
void MyContestsViewModel::followScores() {
    // Clearing first keeps a repeated refresh from following the same list twice.
    scores.clear();
    for (PlayersContests* section : unfinished()) followNews(*section, "MyContests").store(scores);
}

std::array<PlayersContests*, 3> MyContestsViewModel::unfinished() {
    return {&liveContests, &upcomingContests, &pendingContests};
}

std::array<PlayersContests*, 4> MyContestsViewModel::sections() {
    return {&liveContests, &upcomingContests, &pendingContests, &completedContests};
}

std::vector<MatchupType> MyContestsViewModel::found(const PlayersContests& contests) const {
    return filterMatchups(searchedText(), contests());
}

bool MyContestsViewModel::isLoading() {
    return std::ranges::all_of(sections(),
                               [](const auto* one) { return one->isEmpty() && one->isLoading(); });
}

bool MyContestsViewModel::areAllContestsEmpty() {
    return std::ranges::all_of(sections(), [](const auto* one) {
        return one->isEmpty() && !one->isLoading() && !one->errorMessage();
    });
}

std::optional<std::string> MyContestsViewModel::problem() {
    // One section with contests or without an error is enough for no problem. If all have failed,
    // the live list's message speaks for them.
    const bool allFailed = std::ranges::all_of(
        sections(), [](const auto* one) { return one->isEmpty() && one->errorMessage(); });
    return allFailed ? liveContests.errorMessage() : std::nullopt;
}

void MyContestsViewModel::rest() {
    for (PlayersContests* section : sections()) section->stop();
    scores.clear();
}

void MyContestsViewModel::refresh() {
    for (PlayersContests* section : sections()) section->refresh();
    followScores();
}

}  // namespace corvane
