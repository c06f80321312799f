/*
 * Brings news from a subscription into a list of matchups without loading the list again.
 * followNews watches the ids and the loading state and keeps at most one following task. That task
 * takes the events in turn: changesOf compares an event with a copy of the list in the background,
 * and take writes the differences back. The caller holds the returned cancellable for as long as
 * the news are wanted.
 */
#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"

#include <map>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "GeneratedAPI/PublicMatchupsTriggerSubscription.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

using Matchups = std::vector<MatchupType>;
using News = GraphSchema::PublicMatchupsTriggerSubscription::Data;

// before is the very object the list held, by which take finds its place again; now is the copy
// with the news in it.
struct Change {
    std::shared_ptr<const CorvaneMatchup> before, now;
};

std::vector<std::string> idsOf(const Matchups& matchups) {
    std::vector<std::string> ids;
    for (const MatchupType& one : matchups) ids.push_back(one.id());
    return ids;
}

// Changes its own copy. Status, participants and professional details come from the news, and
// everything else stays as it was loaded.
CorvaneMatchup brought(CorvaneMatchup matchup, const CorvaneMatchup& news) {
    matchup.status = news.status;
    for (CorvaneMatchupGroup& side : matchup.participantGroups) {
        const auto* now =
            pointerToFirst(news.participantGroups, [&](const auto& other) { return other.id == side.id; });
        // A side that the news don't name keeps its players.
        if (!now) continue;
        side.participants = now->participants;
        side.professionalPlayerDetails = now->professionalPlayerDetails;
        side.professionalTeamDetails = now->professionalTeamDetails;
    }
    return matchup;
}

// News always tell of all matchups that are followed.
std::vector<Change> changesOf(const Matchups& shown, const News& news) {
    std::map<std::string, std::shared_ptr<const CorvaneMatchup>> known;
    for (const MatchupType& one : shown)
        if (const auto matchup = one.matchup()) known[matchup->id] = matchup;
    std::vector<Change> changes;
    for (const auto& fragment : news.matchup()) {
        const CorvaneMatchup now = CorvaneMatchup::from(fragment);
        const auto old = known.find(now.id);
        // A matchup may have left the list since the subscription began; its news are passed over.
        if (old == known.end()) continue;
        CorvaneMatchup next = brought(*old->second, now);
        // News that alter nothing make no change, so take can return without touching the list.
        if (!saysTheSame(next, *old->second))
            changes.push_back({old->second, std::make_shared<CorvaneMatchup>(std::move(next))});
    }
    return changes;
}

// What has been loaded again meanwhile is newer.
void take(const std::vector<Change>& changes, Loaded<Matchups>& matchups) {
    if (changes.empty()) return;
    matchups.modify([&](Matchups& all) {
        for (const Change& change : changes) {
            // Compares pointers and not ids: if a load has put a new object in its place while the
            // background work ran, nothing is found and the change is dropped.
            const auto old = std::ranges::find(all, change.before, &MatchupType::matchup);
            if (old != all.end()) *old = *change.now;
        }
    });
}

// One after the other, or an older state could win; and beside the main thread, which has pictures to draw.
Task<> following(Loaded<Matchups>& matchups, const std::vector<std::string>& ids) {
    // The task holds its owner weakly, so it doesn't keep the model of a closed page alive. The
    // reference to matchups may be used only while that owner lives.
    return Task<>([&matchups, ids, owner = matchups.object()->weak_from_this()]() -> Async<> {
        const FeedSource source = feedSource();
        auto events = source.api->subscriptionStream(publicMatchupsNews(ids, source.player));
        while (auto event = co_await events.next()) {
            // Held until the event is dealt with, the wait for the background included, so the
            // list can't go away in between.
            const auto alive = owner.lock();
            if (!alive) co_return;
            // A failed event is skipped, and the stream goes on.
            if (!*event) continue;
            take(co_await inBackground([shown = matchups(), news = std::move(*event).value()] {
                     return changesOf(shown, news);
                 }),
                 matchups);
        }
    });
}

}  // namespace

AnyCancellable followNews(Loaded<std::vector<MatchupType>>& matchups, const std::string& logCategory) {
    // Shared by the sink, which replaces the task, and the cancellable returned below, which ends
    // it.
    const auto current = std::make_shared<AnyCancellable>();
    // Each page brings other matchups to follow; their news don't. A slow answer may be older than the last news: after
    // each load they are told again.
    auto ids = combineLatest(matchups.publisher().map(idsOf).removeDuplicates(),
                             matchups.isLoading.publisher().removeDuplicates())
                   .sink([=, &matchups](const auto& now) {
                       const auto& [ids, isLoading] = now;
                       // During a load the task so far goes on. When the load ends, it is
                       // cancelled before the next one starts, so two never write to the list side
                       // by side. Without ids there is nothing to follow.
                       if (ids.empty() || !isLoading) *current = AnyCancellable();
                       if (ids.empty() || isLoading) return;
                       container().resolve<LoggingService>()->debug("Updating matchup updates subscription",
                                                                    logCategory);
                       *current = AnyCancellable([task = following(matchups, ids)] { task.cancel(); });
                   });
    // The watching ends first, or it could start another task after the current one was cancelled.
    return AnyCancellable([ids = std::move(ids), current]() mutable {
        ids.cancel();
        current->cancel();
    });
}

}  // namespace corvane
