#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"

namespace corvane {

namespace {

using Matchups = std::vector<MatchupType>;
using News = Result<GraphSchema::PublicMatchupsTriggerSubscription::Data, APIError>;

std::vector<std::string> idsOf(const Matchups& matchups) {
    std::vector<std::string> ids;
    for (const MatchupType& one : matchups) ids.push_back(one.id());
    return ids;
}

Publisher<News> newsOf(const std::vector<std::string>& ids) {
    return publisherOf<News>([ids] {
        const FeedSource source = feedSource();
        return source.api->subscriptionStream(publicMatchupsNews(ids, source.player));
    });
}

CorvaneMatchup brought(CorvaneMatchup matchup, const CorvaneMatchup& news) {
    matchup.status = news.status;
    for (CorvaneMatchupGroup& side : matchup.participantGroups)
        if (const auto* now = pointerToFirst(news.participantGroups,
                                             [&](const auto& other) { return other.id == side.id; }))
            side.participants = now->participants;
    return matchup;
}

void take(const CorvaneMatchup& news, Loaded<Matchups>& matchups) {
    const auto& all = matchups();
    const auto old = std::ranges::find(all, news.id, &MatchupType::id);
    if (old == all.end() || !old->matchup()) return;
    const CorvaneMatchup next = brought(*old->matchup(), news);
    if (next == *old->matchup()) return;
    matchups.modify([&, index = old - all.begin()](Matchups& list) { list[std::size_t(index)] = next; });
}

}  // namespace

AnyCancellable followNews(Loaded<std::vector<MatchupType>>& matchups) {
    // Each page brings other matchups to follow; their news don't.
    const auto following = std::make_shared<AnyCancellable>();
    auto ids =
        matchups.publisher().map(idsOf).removeDuplicates().sink([&matchups, following](const auto& ids) {
            *following = ids.empty() ? AnyCancellable() : newsOf(ids).sink([&matchups](const News& news) {
                if (!news) return;
                for (const auto& fragment : news.value().matchup())
                    take(CorvaneMatchup::from(fragment), matchups);
            });
        });
    return AnyCancellable([ids = std::move(ids), following]() mutable {
        ids.cancel();
        following->cancel();
    });
}

}  // namespace corvane
