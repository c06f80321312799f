#include "CorvaneSDK/Contests/MyContests/ViewAllContestsViewModel.hpp"

#include "CorvaneSDK/Contests/MyContests/ContestOrder.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

void ViewAllContestsViewModel::init() {
    contests.onFailure([log = log, title = titleOf(option)](const std::exception& error) {
        log->error("Error loading " + title + ": " + error.what(), "Corvane");
        return "Your matchups couldn't be loaded. Please try again.";
    });
    auth->userId.publisher().removeDuplicates().sink([this] { contests.load(); }).store(cancellables);
}

Publisher<ContestsUpdate> ViewAllContestsViewModel::sortedContests() const {
    return playersContests(option).map([](const ContestsUpdate& update) {
        return update ? ContestsUpdate(newestUpdateFirst(update.value())) : update;
    });
}

std::vector<MatchupType> ViewAllContestsViewModel::filteredContests() const {
    return searchText().empty() ? contests() : filterMatchups(searchText(), contests());
}

std::string ViewAllContestsViewModel::title() const {
    const std::size_t count = contests().size();
    return titleOf(option) + (count ? " (" + std::to_string(count) + ")" : "");
}

}  // namespace corvane
