#include "CorvaneSDK/Contests/MyContests/ViewAllContestsViewModel.hpp"

#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

std::vector<MatchupType> ViewAllContestsViewModel::filteredContests() const {
    return filterMatchups(searchText(), contests());
}

std::string ViewAllContestsViewModel::title() const {
    const std::size_t count = contests().size();
    return titleOf(contests.option) + (count ? " (" + std::to_string(count) + ")" : "");
}

}  // namespace corvane
