#include "CorvaneSDK/Contests/MyContests/MyContestsViewModel.hpp"

#include <algorithm>

#include "CorvaneSDK/Contests/MyContests/ContestOrder.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"

namespace corvane {

using Option = ViewAllMatchupsOption;

void MyContestsViewModel::init() {
    for (const Section& section : sections())
        section.contests->onFailure(
            [log = log, title = titleOf(section.option)](const std::exception& error) {
                log->error("Error loading " + title + ": " + error.what(), "Corvane");
                return "Your matchups couldn't be loaded. Please try again.";
            });
    // Nothing of one player's is seen by the next.
    auth->userId.publisher()
        .removeDuplicates()
        .sink([this] {
            for (const Section& section : sections()) section.contests->load();
        })
        .store(cancellables);
}

std::array<MyContestsViewModel::Section, 4> MyContestsViewModel::sections() {
    return {{{Option::inProgress, &liveContests},
             {Option::upcoming, &upcomingContests},
             {Option::pending, &pendingContests},
             {Option::completed, &completedContests}}};
}

Publisher<ContestsUpdate> MyContestsViewModel::firstOf(ViewAllMatchupsOption option) {
    constexpr int64_t matchupLimit = 20;
    const auto order = option == Option::upcoming  ? earliestStartFirst
                       : option == Option::pending ? freshInvitationsFirst
                                                   : newestUpdateFirst;
    return playersContests(option, matchupLimit).map([order](const ContestsUpdate& update) {
        return update ? ContestsUpdate(order(update.value())) : update;
    });
}

std::vector<MatchupType> MyContestsViewModel::found(const Contests& contests) const {
    return searchText().empty() ? contests() : filterMatchups(searchText(), contests());
}

bool MyContestsViewModel::isLoading() {
    return std::ranges::all_of(
        sections(), [](const Section& one) { return one.contests->isEmpty() && one.contests->isLoading(); });
}

bool MyContestsViewModel::areAllContestsEmpty() {
    return std::ranges::all_of(sections(), [](const Section& one) {
        return one.contests->isEmpty() && !one.contests->isLoading() && !one.contests->errorMessage();
    });
}

std::optional<std::string> MyContestsViewModel::problem() {
    const bool allFailed = std::ranges::all_of(sections(), [](const Section& one) {
        return one.contests->isEmpty() && one.contests->errorMessage();
    });
    return allFailed ? liveContests.errorMessage() : std::nullopt;
}

void MyContestsViewModel::refresh() {
    for (const Section& section : sections()) section.contests->refresh();
}

}  // namespace corvane
