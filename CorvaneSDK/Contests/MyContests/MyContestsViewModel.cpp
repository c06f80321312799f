#include "CorvaneSDK/Contests/MyContests/MyContestsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

void MyContestsViewModel::init() {
    for (PlayersContests* section : sections()) section->followPlayer();
}

std::array<PlayersContests*, 4> MyContestsViewModel::sections() {
    return {&liveContests, &upcomingContests, &pendingContests, &completedContests};
}

std::vector<MatchupType> MyContestsViewModel::found(const PlayersContests& contests) const {
    return filterMatchups(searchText(), contests());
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
    const bool allFailed = std::ranges::all_of(
        sections(), [](const auto* one) { return one->isEmpty() && one->errorMessage(); });
    return allFailed ? liveContests.errorMessage() : std::nullopt;
}

void MyContestsViewModel::refresh() {
    for (PlayersContests* section : sections()) section->refresh();
}

}  // namespace corvane
