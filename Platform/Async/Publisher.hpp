#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Observable.hpp"
#include "Platform/Values/Identity.hpp"

namespace platform {

struct Unit {
    bool operator==(const Unit&) const = default;
};

// A stream of values that anyone may follow. It never fails: where something can go wrong, the values are
// results.
//
//     auto handle = user.map(&User::name).removeDuplicates().sink([](const std::string& name) {...});
//
// Operators work synchronously, on the sender's turn, except where their name speaks of time or the main
// queue.
template <class T>
class Publisher {
 public:
    using Value = T;
    using Handler = std::function<void(const T&)>;
    using Subscribe = std::function<AnyCancellable(Handler)>;

    explicit Publisher(Subscribe subscribe) : subscribe(std::move(subscribe)) {}

    // Sends this one value to each subscriber.
    static Publisher just(T value) {
        return Publisher([value = std::move(value)](const Handler& handler) {
            handler(value);
            return AnyCancellable([] {});
        });
    }

    // Nothing reaches the handler once the handle is released, not even a value that is already on its way.
    template <class Function>
    [[nodiscard]] AnyCancellable sink(Function function) const {
        struct Subscription {
            Function function;
            bool live = true;
            AnyCancellable upstream = {};
        };
        auto subscription = std::make_shared<Subscription>(Subscription{std::move(function)});
        subscription->upstream = subscribe([weak = std::weak_ptr(subscription)](const T& value) {
            auto subscription = weak.lock();
            if (!subscription || !subscription->live) return;
            if constexpr (std::is_invocable_v<Function&, const T&>)
                subscription->function(value);
            else
                subscription->function();
        });
        return AnyCancellable([subscription] {
            subscription->live = false;
            subscription->upstream.cancel();
        });
    }

    template <class Function>
    auto map(Function function) const {
        using Out = std::decay_t<std::invoke_result_t<Function&, const T&>>;
        return transformed<Out>([function = std::move(function)](const T& value, auto& send) mutable {
            send(std::invoke(function, value));
        });
    }

    template <class Test>
    Publisher filter(Test test) const {
        return transformed<T>([test = std::move(test)](const T& value, auto& send) mutable {
            if (std::invoke(test, value)) send(value);
        });
    }

    // Drops a value that says the same as the last one that passed. Who wants to hear of new players, and not
    // of their new names, follows their ids: user.map(&User::id).removeDuplicates()
    Publisher removeDuplicates() const {
        return transformed<T>([last = std::optional<T>()](const T& value, auto& send) mutable {
            if (last && saysTheSame(*last, value)) return;
            last = value;
            send(value);
        });
    }

    Publisher dropFirst(int count = 1) const {
        return transformed<T>([count](const T& value, auto& send) mutable {
            if (count > 0)
                count--;
            else
                send(value);
        });
    }

    Publisher first() const {
        return transformed<T>([done = false](const T& value, auto& send) mutable {
            if (!std::exchange(done, true)) send(value);
        });
    }

    // The latest value, once there has been quiet for so long.
    Publisher debounce(double seconds) const {
        return timed([seconds](auto& state, const T& value) {
            state->latest = value;
            state->timer = mainQueue().timer(seconds, [weak = std::weak_ptr(state)] {
                if (auto state = weak.lock()) state->sendLatest();
            });
        });
    }

    // At once, then at most one each so many seconds: the latest.
    Publisher throttle(double seconds) const {
        return timed([seconds](auto& state, const T& value) {
            state->latest = value;
            if (state->timer) return;
            state->whenDue = [seconds, weak = std::weak_ptr(state)] {
                auto state = weak.lock();
                if (!state) return;
                state->timer.cancel();
                if (!state->latest) return;
                state->timer = mainQueue().timer(seconds, state->whenDue);
                state->sendLatest();
            };
            state->whenDue();
        });
    }

    // Always on a later turn of the main queue, order kept; the sender may be on any thread.
    Publisher receiveOnMain() const {
        return Publisher([subscribe = subscribe](Handler handler) {
            return subscribe([handler = std::move(handler)](const T& value) {
                mainQueue().post([handler, value] { handler(value); });
            });
        });
    }

 private:
    // Each subscriber gets its own copy of the step, and so of what the step remembers.
    template <class Out, class Step>
    Publisher<Out> transformed(Step step) const {
        return Publisher<Out>(
            [subscribe = subscribe, step = std::move(step)](typename Publisher<Out>::Handler handler) {
                // Shared, because handlers are copied on their way.
                return subscribe([step = std::make_shared<Step>(step),
                                  handler = std::move(handler)](const T& value) { (*step)(value, handler); });
            });
    }

    template <class Arrive>
    Publisher timed(Arrive arrive) const {
        struct State {
            std::optional<T> latest;
            AnyCancellable timer;
            std::function<void()> whenDue;
            Handler handler;

            void sendLatest() {
                auto value = std::exchange(latest, std::nullopt);
                if (value) handler(*value);
            }
        };
        return Publisher([subscribe = subscribe, arrive = std::move(arrive)](Handler handler) {
            auto state = std::make_shared<State>();
            state->handler = std::move(handler);
            auto upstream = subscribe([state, arrive](const T& value) { arrive(state, value); });
            return AnyCancellable([state, upstream]() mutable {
                upstream.cancel();
                state->timer.cancel();
                state->latest.reset();
            });
        });
    }

    Subscribe subscribe;
};

// Sends when every source has a value, and then on each change, the newest value of all of them.
template <class... T>
Publisher<std::tuple<T...>> combineLatest(const Publisher<T>&... sources) {
    using All = std::tuple<T...>;
    return Publisher<All>([... sources = sources](typename Publisher<All>::Handler handler) {
        struct State {
            std::tuple<std::optional<T>...> latest;
            typename Publisher<All>::Handler handler;

            void sendWhenComplete() {
                std::apply(
                    [&](auto&... value) {
                        if ((value && ...)) handler(All(*value...));
                    },
                    latest);
            }
        };
        auto state = std::make_shared<State>();
        state->handler = std::move(handler);
        auto subscriptions = std::make_shared<Cancellables>();
        [&]<std::size_t... index>(std::index_sequence<index...>) {
            (subscriptions->push_back(sources.sink([state](const T& value) {
                std::get<index>(state->latest) = value;
                state->sendWhenComplete();
            })),
             ...);
        }(std::index_sequence_for<T...>());
        return AnyCancellable([subscriptions] { subscriptions->clear(); });
    });
}

template <class T>
Publisher<T> merge(std::vector<Publisher<T>> sources) {
    return Publisher<T>([sources = std::move(sources)](typename Publisher<T>::Handler handler) {
        auto subscriptions = std::make_shared<Cancellables>();
        for (auto& source : sources) subscriptions->push_back(source.sink(handler));
        return AnyCancellable([subscriptions] { subscriptions->clear(); });
    });
}

// Those who follow a subject or a published property.
template <class T>
class Subscribers {
 public:
    using Handler = typename Publisher<T>::Handler;

    AnyCancellable add(Handler handler) {
        auto entry = std::make_shared<Handler>(std::move(handler));
        list->push_back(entry);
        return AnyCancellable([weakList = std::weak_ptr(list), entry] {
            if (auto list = weakList.lock()) std::erase(*list, entry);
        });
    }

    // Who subscribes while this runs gets the next value; who leaves gets nothing more, since a sink checks
    // itself.
    void send(const T& value) {
        if (list->empty()) return;
        auto now = *list;
        for (auto& handler : now) (*handler)(value);
    }

 private:
    std::shared_ptr<std::vector<std::shared_ptr<Handler>>> list =
        std::make_shared<std::vector<std::shared_ptr<Handler>>>();
};

// Sends to those who are there; remembers nothing.
template <class T>
class PassthroughSubject {
 public:
    void send(const T& value) const { subscribers->send(value); }
    void send() const
        requires std::same_as<T, Unit>
    {
        send(Unit{});
    }

    Publisher<T> publisher() const {
        return Publisher<T>([subscribers = subscribers](typename Publisher<T>::Handler handler) {
            return subscribers->add(std::move(handler));
        });
    }
    operator Publisher<T>() const { return publisher(); }

    // The same subject, not the same value.
    bool operator==(const PassthroughSubject&) const = default;

 private:
    std::shared_ptr<Subscribers<T>> subscribers = std::make_shared<Subscribers<T>>();
};

// Keeps the latest value and hands it to each new subscriber. Stores first, then sends. A view that reads it is built
// again when it changes.
template <class T>
class CurrentValueSubject {
 public:
    explicit CurrentValueSubject(T value = {}) : state(std::make_shared<State>(std::move(value))) {}

    const T& value() const {
        state->wasRead();
        return state->value;
    }

    void send(T value) const {
        state->willChange();
        state->value = std::move(value);
        state->subscribers.send(T(state->value));
    }

    template <class Change>
    void modify(Change change) const {
        T value = state->value;
        change(value);
        send(std::move(value));
    }

    Publisher<T> publisher() const {
        return Publisher<T>([state = state](typename Publisher<T>::Handler handler) {
            auto handle = state->subscribers.add(handler);
            handler(T(state->value));
            return handle;
        });
    }
    operator Publisher<T>() const { return publisher(); }

    // The same subject, not the same value.
    bool operator==(const CurrentValueSubject&) const = default;

 private:
    struct State : Observable {
        explicit State(T value) : value(std::move(value)) {}
        T value;
        Subscribers<T> subscribers;
    };
    std::shared_ptr<State> state;
};

}  // namespace platform
