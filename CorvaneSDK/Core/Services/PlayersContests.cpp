#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// In the order of the options.
static const struct {
    const char* title;
    const char* nameInLog;
} texts[] = {
    {"In Progress Matchups", "in progress"},
    {"Accepted Upcoming Matchups", "confirmed"},
    {"Waiting to be Accepted", "sent"},
    {"Completed Matchups", "completed"},
};

std::string titleOf(ViewAllMatchupsOption option) {
    return texts[std::size_t(option)].title;
}

using Contests = Result<std::vector<MatchupType>, APIError>;

Publisher<Contests> contestsOf(ViewAllMatchupsOption option, const std::optional<int64_t>& limit) {
    const auto player = container().resolve<AuthenticationService>()->userId.value();
    if (!player) return Publisher<Contests>::just(std::vector<MatchupType>());
    const auto ask = [&](auto question) {
        question.ownerId = *player;
        question.limit = limit;
        question.currentUserId = player;
        return updates(container().resolve<GraphQLAPI>(), question);
    };
    switch (option) {
        case ViewAllMatchupsOption::inProgress:
            return ask(InProgressMatchupsFiringQuery());
        case ViewAllMatchupsOption::upcoming:
            return ask(ConfirmedMatchupsFiringQuery());
        case ViewAllMatchupsOption::pending:
            return ask(SentMatchupInvitesFiringQuery());
        case ViewAllMatchupsOption::completed:
            return ask(CompletedMatchupsFiringQuery());
    }
}

PlayersContests::PlayersContests(ObservableObject* owner, ViewAllMatchupsOption option, Order order,
                                 std::optional<int64_t> limit)
    : Loaded(owner,
             [=] {
                 return contestsOf(option, limit).map([=](const Contests& contests) {
                     if (!contests) return contests;
                     auto sorted = order(contests.value());
                     if (limit && std::ssize(sorted) > *limit)
                         sorted.erase(sorted.begin() + *limit, sorted.end());
                     return Contests(std::move(sorted));
                 });
             }),
      option(option) {}

void PlayersContests::followPlayer() {
    onFailure([log = container().resolve<LoggingService>(), option = option](const std::exception& error) {
        const std::string list = texts[std::size_t(option)].nameInLog;
        log->error("Error loading " + list + " Corvane Matchups: " + error.what(), "Corvane");
        return "That was an error fetching the data. Please try again later.";
    });
    const auto auth = container().resolve<AuthenticationService>();
    player = auth->userId.publisher().removeDuplicates().sink([this] { load(); });
}

}  // namespace corvane
