#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

std::string titleOf(ViewAllMatchupsOption option) {
    switch (option) {
        case ViewAllMatchupsOption::inProgress:
            return "In Progress Matchups";
        case ViewAllMatchupsOption::upcoming:
            return "Accepted Upcoming Matchups";
        case ViewAllMatchupsOption::pending:
            return "Waiting to be Accepted";
        case ViewAllMatchupsOption::completed:
            return "Completed Matchups";
    }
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
                 return contestsOf(option, limit).map([order](const Contests& contests) {
                     return contests ? Contests(order(contests.value())) : contests;
                 });
             }),
      option(option) {}

void PlayersContests::followPlayer() {
    onFailure([log = container().resolve<LoggingService>(), option = option](const std::exception& error) {
        log->error("Error loading " + titleOf(option) + ": " + error.what(), "Corvane");
        return "That was an error fetching the data. Please try again later.";
    });
    const auto auth = container().resolve<AuthenticationService>();
    player = auth->userId.publisher().removeDuplicates().sink([this] { load(); });
}

}  // namespace corvane
