#pragma once

#include <utility>

// Two records may mean the same player or the same game, and yet say different things: a new name, a new
// balance. Their == asks what they mean, so that lists and sets find them. Whoever shows, sends on or keeps
// a value asks whether it says the same.
namespace platform {

namespace detail {
inline thread_local bool comparesAll = false;
}

// Whether all is equal, also within records that are compared by less.
template <class T>
bool saysTheSame(const T& a, const T& b) {
    const bool outer = std::exchange(detail::comparesAll, true);
    const bool same = a == b;
    detail::comparesAll = outer;
    return same;
}

// What tells an element from others of its kind: its id, be that a field or a function, else all of it.
template <class Element>
decltype(auto) idOf(const Element& element) {
    if constexpr (requires { element.id(); })
        return element.id();
    else if constexpr (requires { element.id; })
        return (element.id);
    else if constexpr (requires { element->id; })
        return (element->id);
    else
        return (element);
}

}  // namespace platform
