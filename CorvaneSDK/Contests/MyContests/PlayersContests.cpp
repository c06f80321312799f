/*
 * Turns one of the four options into its title or into a publisher of the signed-in player's
 * matchups. The player is read once, at the call, so a publisher made earlier keeps asking for the
 * player of that moment.
 */
#include "CorvaneSDK/Contests/MyContests/PlayersContests.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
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

Publisher<ContestsUpdate> playersContests(ViewAllMatchupsOption option, std::optional<int64_t> limit) {
    const auto player = container().resolve<AuthenticationService>()->userId.value();
    // With nobody signed in no request is made; one empty list goes out as a success, so readers
    // see no error.
    if (!player) return Publisher<ContestsUpdate>::just(std::vector<MatchupType>());
    // Generic because the four queries are different types; each must have ownerId, limit and
    // currentUserId. Capturing by reference is enough, as ask is called before this function
    // returns.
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

}  // namespace corvane
