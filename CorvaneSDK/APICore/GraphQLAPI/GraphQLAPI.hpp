#pragma once

#include <functional>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLRequest.hpp"
#include "Platform/Async/Background.hpp"
#include "Platform/Async/Stream.hpp"

namespace corvane {

// A change that the backend is asked to make, and what its caller wants to know of the answer:
//
//     struct SetContestToPublic {
//         std::string contestId;
//
//         auto operation() const { return GraphSchema::SetContestToPublicMutation{.contestId = contestId}; }
//         bool result(const GraphSchema::SetContestToPublicMutation::Data& data) const {
//             return data.updateContestsByPk() && data.updateContestsByPk()->id() == contestId;
//         }
//     };
//
//     bool isPublic = co_await api->mutation(SetContestToPublic{id});
template <class Request>
concept CorvaneGraphQLMutation = requires(const Request& request) {
    request.result(std::declval<const typename decltype(request.operation())::Data&>());
};

// A subscription that only tells that something has changed, the query that is asked again each time, and
// what its follower wants to know of the answer. One whose answers are long says
//
//     static constexpr bool mapsBesideMainThread = true;
//
// and its map() may use nothing but the answer then.
template <class Firing>
concept CorvaneGraphQLSubscriptionFiringQuery = requires(const Firing& firing) {
    firing.subscription();
    firing.map(std::declval<const typename decltype(firing.query())::Data&>());
};

template <CorvaneGraphQLSubscriptionFiringQuery Firing>
using Update = Result<decltype(std::declval<Firing>().map(
                          std::declval<const typename decltype(std::declval<Firing>().query())::Data&>())),
                      APIError>;

// The plain pair, for those who want all of the data.
template <class Subscription, class Query>
struct LegacySubscriptionFiringQuery {
    Subscription trigger;
    Query fired;

    const Subscription& subscription() const { return trigger; }
    Query query() const { return fired; }
    typename Query::Data map(const typename Query::Data& data) const { return data; }
};
template <class Subscription, class Query>
LegacySubscriptionFiringQuery(Subscription, Query) -> LegacySubscriptionFiringQuery<Subscription, Query>;

// The SDK's road to its backend. Two are registered: the player's own, whose first questions wait for the
// sign-in while changes fail at once without one, and "noAuth" for what must work without a player.
//
//     Injected<GraphQLAPI> api;
//     auto data = co_await api->fetch(GraphSchema::LocationsQuery{});
//
// Everything throws APIError. A request that was sent is finished, also when its caller was cancelled.
class GraphQLAPI : public Object {
 public:
    // Always asks the server.
    template <class Query>
    Async<typename Query::Data> fetch(Query query) {
        GraphQLRequest request(query);
        co_return typename Query::Data(co_await perform(std::move(request)));
    }

    // Is carried out once at most.
    template <CorvaneGraphQLMutation Request>
    auto mutation(Request request) -> Async<
        decltype(request.result(std::declval<const typename decltype(request.operation())::Data&>()))> {
        auto data = co_await mutation(request.operation());
        co_return request.result(data);
    }
    template <class Mutation>
    Async<typename Mutation::Data> mutation(Mutation operation) {
        return fetch(std::move(operation));
    }

    // The query's result now, and again after each change. Ends when its reader stops.
    template <CorvaneGraphQLSubscriptionFiringQuery Firing>
    auto subscriptionFiringQuery(Firing firing) {
        return AsyncStream<Update<Firing>>([&](auto feed) {
            Trigger trigger{
                .subscription = GraphQLRequest(firing.subscription()),
                .query = [firing] { return GraphQLRequest(firing.query()); },
                .yield = [firing, feed](const GraphQLResult& result) -> Async<> {
                    return yieldMapped(firing, feed, result);
                },
                .finish = [feed] { feed.finish(); },
            };
            Task<> following = follow(std::move(trigger));
            feed.onTermination([following] { following.cancel(); });
        });
    }

    // One live subscription's own events.
    template <class Subscription>
    AsyncStream<Result<typename Subscription::Data, APIError>> subscriptionStream(Subscription subscription) {
        using Data = typename Subscription::Data;
        using Element = Result<Data, APIError>;
        return AsyncStream<Element>([&](auto feed) {
            Task<> listening = subscribe(GraphQLRequest(subscription), [feed](const GraphQLResult& result) {
                feed.yield(result ? Element(Data(result.value())) : Element(result.error()));
            });
            feed.onTermination([listening] { listening.cancel(); });
        });
    }

    // Renews what has run out, without waiting for it.
    virtual void refreshTokens() = 0;

 protected:
    using Yield = std::function<void(const GraphQLResult&)>;
    struct Trigger {
        GraphQLRequest subscription;
        std::function<GraphQLRequest()> query;  // made anew for each fetch
        std::function<Async<>(const GraphQLResult&)> yield;
        std::function<void()> finish;
    };

    virtual Async<GraphQLData> perform(GraphQLRequest request) = 0;
    virtual Task<> subscribe(GraphQLRequest subscription, Yield yield) = 0;
    virtual Task<> follow(Trigger trigger) = 0;

 private:
    template <class Firing, class Feed>
    static Async<> yieldMapped(Firing firing, Feed feed, GraphQLResult result) {
        using Data = typename decltype(firing.query())::Data;
        if (!result) {
            feed.yield(result.error());
            co_return;
        }
        auto map = [firing, data = result.value()] { return firing.map(Data(data)); };
        if constexpr (requires { requires Firing::mapsBesideMainThread; })
            feed.yield(co_await inBackground(map));
        else
            feed.yield(map());
    }
};

// The same for subscribers. Fetching starts for each of them, so none misses the first result.
template <CorvaneGraphQLSubscriptionFiringQuery Firing>
Publisher<Update<Firing>> updates(const std::shared_ptr<GraphQLAPI>& api, Firing firing) {
    return publisherOf<Update<Firing>>([api, firing] { return api->subscriptionFiringQuery(firing); });
}

}  // namespace corvane
