#pragma once

#include <optional>
#include <utility>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/Binding.hpp"

namespace corvane {

using namespace platform;

// Handles that look at another one in their own way. They write on a later turn of the main queue. Whether
// there is a value at all tells isPresent().

// Whether that very value is chosen; writing false leaves nothing chosen.
template <class T>
Binding<bool> isEqualTo(const Binding<std::optional<T>>& source, T value) {
    return {[source, value] { return source() == value; },
            [source, value](bool equal) {
                mainQueue().post([=] { source = equal ? std::optional(value) : std::nullopt; });
            }};
}

// Tells of every value once it is written.
template <class T, class Function>
Binding<T> didSet(const Binding<T>& source, Function function) {
    return {[source] { return source(); },
            [source, function](T value) {
                mainQueue().post([=] {
                    source = value;
                    function(value);
                });
            }};
}

}  // namespace corvane
