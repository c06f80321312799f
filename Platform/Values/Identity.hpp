#pragma once

namespace platform {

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
