/*
 * Delivers the player's lists of matchups as live streams, and orders and shortens them for the
 * screens. contestsOf() picks the query for an option; the games in progress are also asked for
 * anew when another list changes or a game among friends ends. PlayersContests adds the order, the
 * limit, the log entry and the text for failures. It loads again when the signed-in player
 * changes, because contestsOf() reads the player once per call.
 */
#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "GeneratedAPI/PublicMatchupsTriggerSubscription.hpp"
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
    // The option's value is the index: completed is 3 and gives the fourth row, so options and
    // rows must be changed together.
    return texts[std::size_t(option)].title;
}

using Contests = Result<std::vector<MatchupType>, APIError>;

// Tells that one of the player's lists has changed, and first how it stands.
template <class List>
static Publisher<Unit> changesOf(const List& list) {
    using Trigger = decltype(list.subscription());
    using Event = Result<typename Trigger::Data, APIError>;
    // Errors arrive as events like data do, and both become the same bare signal. A failing
    // trigger therefore also has the list asked for again.
    return publisherOf<Event>([api = container().resolve<GraphQLAPI>(), trigger = list.subscription()] {
               return api->subscriptionStream(trigger);
           })
        .map([](const Event&) { return Unit(); });
}

// The trigger of the games in progress is silent when friends begin one or end it. But then it leaves another list, or
// comes to the top of the completed ones.
static Publisher<Unit> changesOfOthers(const std::string& player) {
    // Each of the three triggers speaks once at the start. The debounce joins these, and any later
    // burst with gaps below a tenth of a second, into one signal, so the list isn't requested
    // three times in a row.
    constexpr double untilAllHaveSpoken = 0.1;
    return merge<Unit>({changesOf(SentMatchupInvitesFiringQuery{.ownerId = player}),
                        changesOf(ConfirmedMatchupsFiringQuery{.ownerId = player}),
                        changesOf(CompletedMatchupsFiringQuery{.ownerId = player, .limit = 1})})
        .debounce(untilAllHaveSpoken);
}

// Follows what the newest value leads to.
template <class Function, class T>
static auto newest(const Publisher<T>& values, Function leadsTo) {
    using Next = std::invoke_result_t<Function&, const T&>;
    return Next([=](const auto& handler) {
        const auto current = std::make_shared<AnyCancellable>();
        // Assigning to current ends the former inner subscription, so the handler hears only the
        // stream of the newest value. The holder is shared because this handler and the
        // cancellation below both need it.
        auto following = values.sink([=](const T& value) { *current = leadsTo(value).sink(handler); });
        return AnyCancellable([=]() mutable {
            // The outer subscription ends first, so that no late value can start another inner one
            // after current has been cancelled.
            following.cancel();
            current->cancel();
        });
    });
}

// A failed list gives no ids, so inProgress() stops watching for ends until a list arrives again.
static std::vector<std::string> playedAmongFriends(const Contests& contests) {
    std::vector<std::string> ids;
    if (contests)
        for (const CorvaneMatchup& matchup : MatchupType::corvaneMatchups(contests.value()))
            if (matchup.status == CorvaneMatchupStatus::pendingOutcomes) ids.push_back(matchup.id);
    return ids;
}

// When one of these games is called off, no list may tell of it.
static Publisher<Unit> endsOf(const std::vector<std::string>& ids, const std::string& player) {
    using News = Result<GraphSchema::PublicMatchupsTriggerSubscription::Data, APIError>;
    if (ids.empty()) return merge<Unit>({});
    return publisherOf<News>([api = container().resolve<GraphQLAPI>(), ids, player] {
               return api->subscriptionStream(publicMatchupsNews(ids, player));
           })
        .filter([ids](const News& news) {
            const auto isPlayed = [](const auto& matchup) {
                return CorvaneMatchup::from(matchup).status == CorvaneMatchupStatus::pendingOutcomes;
            };
            // With three ids watched, news that shows two of them as pendingOutcomes gives 2 < 3
            // and passes as an end. News with all three is dropped, and so is an error.
            return news && std::ranges::count_if(news.value().matchup(), isPlayed) < std::ssize(ids);
        })
        .map([](const News&) { return Unit(); });
}

static Publisher<Contests> inProgress(const std::string& player, const Publisher<Contests>& list) {
    // The list steers its own renewal: each result sends the ids of the running games here, they
    // decide what endsOf() watches, and an end makes the list be subscribed to again.
    // removeDuplicates() keeps a result with the same ids from opening that watch anew.
    const PassthroughSubject<std::vector<std::string>> played;
    const auto ends = newest(played.publisher().removeDuplicates(),
                             [player](const auto& ids) { return endsOf(ids, player); });
    // The just({}) has the list asked for at once; changesOfOthers() speaks only after a trigger
    // has answered and the debounce has passed.
    return newest(merge<Unit>({ends, changesOfOthers(player), Publisher<Unit>::just({})}),
                  [list](Unit) { return list; })
        .map([played](const Contests& contests) {
            played.send(playedAmongFriends(contests));
            return contests;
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
            return inProgress(*player, ask(InProgressMatchupsFiringQuery()));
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
                     // Cut after ordering: with a limit of 3 and five contests, the first three by
                     // this order stay, however they arrived.
                     if (limit && std::ssize(sorted) > *limit)
                         sorted.erase(sorted.begin() + *limit, sorted.end());
                     return Contests(std::move(sorted));
                 });
             }),
      option(option) {}

void PlayersContests::followPlayer() {
    // Set before the subscription below, which can start the first load immediately.
    onFailure([log = container().resolve<LoggingService>(), option = option](const std::exception& error) {
        const std::string list = texts[std::size_t(option)].nameInLog;
        log->error("Error loading " + list + " Corvane Matchups: " + error.what(), "Corvane");
        return "That was an error fetching the data. Please try again later.";
    });
    const auto auth = container().resolve<AuthenticationService>();
    // The publisher gives the present value on subscribing, so this also makes the first load.
    // Signing out loads too and yields the empty list of nobody.
    player = auth->userId.publisher().removeDuplicates().sink([this] { load(); });
}

}  // namespace corvane
