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

// Tells that one of the player's lists has changed, and first how it stands.
template <class List>
static Publisher<Unit> changesOf(const List& list) {
    using Trigger = decltype(list.subscription());
    using Event = Result<typename Trigger::Data, APIError>;
    return publisherOf<Event>([api = container().resolve<GraphQLAPI>(), trigger = list.subscription()] {
               return api->subscriptionStream(trigger);
           })
        .map([](const Event&) { return Unit(); });
}

// The trigger of the games in progress is silent when friends begin one or end it. But then it leaves another list, or
// comes to the top of the completed ones.
static Publisher<Unit> changesOfOthers(const std::string& player) {
    constexpr double untilAllHaveSpoken = 0.1;
    return merge<Unit>({changesOf(SentMatchupInvitesFiringQuery{.ownerId = player}),
                        changesOf(ConfirmedMatchupsFiringQuery{.ownerId = player}),
                        changesOf(CompletedMatchupsFiringQuery{.ownerId = player, .limit = 1})})
        .debounce(untilAllHaveSpoken);
}

static Publisher<Contests> askedAgainAfter(const Publisher<Unit>& changes, const Publisher<Contests>& list) {
    return Publisher<Contests>([=](const auto& handler) {
        const auto newest = std::make_shared<AnyCancellable>(list.sink(handler));
        auto following = changes.sink([=] { *newest = list.sink(handler); });
        return AnyCancellable([=]() mutable {
            following.cancel();
            newest->cancel();
        });
    });
}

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
            return askedAgainAfter(changesOfOthers(*player), ask(InProgressMatchupsFiringQuery()));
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
