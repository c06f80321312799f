#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "Platform/Async/Async.hpp"

namespace platform {

// Elements that arrive over time, for one consumer:
//
//     AsyncStream<Message> messages([&](auto feed) {
//         socket.onMessage([feed](Message message) { feed.yield(message); });
//     });
//     while (auto message = co_await messages.next()) ...
//
// Elements wait unread without limit. next() gives nothing when the stream is finished or the reading task
// was cancelled; that, or dropping the stream, is its termination, which the feeding side hears of once.
template <class T>
class AsyncStream {
    struct State {
        std::deque<T> unread;
        bool finished = false;
        bool newestOnly = false;
        std::function<void()> onTermination;
        std::optional<detail::Waker> waiting;

        void wake() {
            if (auto waker = std::exchange(waiting, std::nullopt)) waker->wake();
        }
        void terminate() {
            finished = true;
            if (auto tell = std::exchange(onTermination, nullptr)) tell();
            wake();
        }
    };

 public:
    // The feeding end. Any thread may use it; elements arrive on the main queue, in order.
    class Feed {
     public:
        void yield(T element) const {
            mainQueue().post([weak = state, element = std::move(element)]() mutable {
                auto state = weak.lock();
                if (!state || state->finished) return;
                if (state->newestOnly) state->unread.clear();
                state->unread.push_back(std::move(element));
                state->wake();
            });
        }
        void finish() const {
            mainQueue().post([weak = state] {
                if (auto state = weak.lock()) state->terminate();
            });
        }
        // Runs once, on the main queue; at once when the stream has ended already.
        void onTermination(std::function<void()> tell) const {
            auto state = this->state.lock();
            if (!state || state->finished) return tell();
            state->onTermination = std::move(tell);
        }

     private:
        friend class AsyncStream;
        explicit Feed(std::weak_ptr<State> state) : state(std::move(state)) {}
        std::weak_ptr<State> state;
    };

    explicit AsyncStream(const std::function<void(Feed)>& begin) { begin(Feed(state)); }
    AsyncStream(AsyncStream&&) noexcept = default;
    AsyncStream& operator=(AsyncStream&& other) noexcept {
        std::swap(state, other.state);
        return *this;
    }
    ~AsyncStream() {
        if (state) state->terminate();
    }

    static AsyncStream keepingNewest(const std::function<void(Feed)>& begin) {
        AsyncStream stream;
        stream.state->newestOnly = true;
        begin(Feed(stream.state));
        return stream;
    }

    struct Next {
        std::shared_ptr<State> state;
        detail::Run* run = nullptr;

        bool await_ready() const { return false; }
        template <class P>
        bool await_suspend(std::coroutine_handle<P> waiting) {
            run = waiting.promise().run;
            if (run->cancelled) state->terminate();
            if (state->finished || !state->unread.empty()) return false;
            state->waiting.emplace(waiting);
            run->onCancel = [weak = std::weak_ptr(state)] {
                if (auto state = weak.lock()) state->terminate();
            };
            return true;
        }
        std::optional<T> await_resume() {
            run->onCancel = nullptr;
            if (run->cancelled || state->unread.empty()) return std::nullopt;
            std::optional<T> element(std::move(state->unread.front()));
            state->unread.pop_front();
            return element;
        }
    };
    [[nodiscard]] Next next() { return {state}; }

 private:
    AsyncStream() = default;
    std::shared_ptr<State> state = std::make_shared<State>();
};

// A publisher's values for a loop: the current one first, then always the newest that wasn't read yet.
template <class T>
AsyncStream<T> valuesOf(const Publisher<T>& publisher) {
    return AsyncStream<T>::keepingNewest([&](auto feed) {
        auto subscription =
            std::make_shared<AnyCancellable>(publisher.sink([feed](const T& value) { feed.yield(value); }));
        feed.onTermination([subscription] { subscription->cancel(); });
    });
}

// Each subscriber starts a stream of its own and ends it by leaving, so no first element is lost.
template <class T>
Publisher<T> publisherOf(std::function<AsyncStream<T>()> start) {
    return Publisher<T>([start = std::move(start)](typename Publisher<T>::Handler handler) {
        Task<> reading([start, handler]() -> Async<> {
            auto stream = start();
            while (auto element = co_await stream.next()) handler(*element);
        });
        return AnyCancellable([reading] { reading.cancel(); });
    });
}

}  // namespace platform
