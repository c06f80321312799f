#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "Platform/Async/Async.hpp"

namespace platform {

class Element;

// The component whose body runs right now; what is written in the body may refer to its fields.
class BodyScope {
 public:
    explicit BodyScope(std::shared_ptr<const Element> component)
        : outer(std::exchange(running, std::move(component))) {}
    ~BodyScope() { running = std::move(outer); }
    BodyScope(const BodyScope&) = delete;

    static const std::shared_ptr<const Element>& component() { return running; }

 private:
    inline static std::shared_ptr<const Element> running;
    std::shared_ptr<const Element> outer;
};

namespace detail {
template <class T>
inline constexpr bool isAsync = false;
template <class T>
inline constexpr bool isAsync<Async<T>> = true;
}  // namespace detail

// A function that a view keeps. It also keeps the component in whose body it was written, so `this` and all
// that was captured stay good until the last use, even when the screen has been built again meanwhile.
// Arguments may be left out, and a function that waits (an Async) is started as a task.
template <class Signature>
class Closure;

template <class Result, class... Arguments>
class Closure<Result(Arguments...)> {
 public:
    Closure() = default;
    Closure(std::nullptr_t) {}
    template <class Function>
        requires(!std::same_as<Function, Closure> &&
                 (std::is_invocable_v<Function&, Arguments...> || std::is_invocable_v<Function&>))
    Closure(Function function)
        : held(std::make_shared<const Held>(adapted(std::move(function)), BodyScope::component())) {}

    Result operator()(Arguments... arguments) const {
        auto alive = held;
        if constexpr (std::is_void_v<Result>)
            if (!alive) return;
        BodyScope scope(alive->component);
        return alive->function(std::forward<Arguments>(arguments)...);
    }
    explicit operator bool() const { return held != nullptr; }
    bool operator==(const Closure&) const = default;

 private:
    struct Held {
        Held(std::function<Result(Arguments...)> function, std::shared_ptr<const Element> component)
            : function(std::move(function)), component(std::move(component)) {}
        std::function<Result(Arguments...)> function;
        std::shared_ptr<const Element> component;
    };

    template <class Function>
    static std::function<Result(Arguments...)> adapted(Function function) {
        if constexpr (!std::is_invocable_v<Function&, Arguments...>) {
            return adapted([function = std::move(function)](const std::decay_t<Arguments>&...) mutable {
                return function();
            });
        } else if constexpr (std::is_void_v<Result> &&
                             detail::isAsync<std::invoke_result_t<Function&, Arguments...>>) {
            return [function = std::make_shared<Function>(std::move(function)),
                    component = BodyScope::component()](Arguments... arguments) {
                Task([function, component, ... arguments = std::decay_t<Arguments>(arguments)]() {
                    return (*function)(arguments...);
                });
            };
        } else {
            return function;
        }
    }

    std::shared_ptr<const Held> held;
};

using Action = Closure<void()>;

}  // namespace platform
