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
template <OptionalSource Source>
Binding<bool> isEqualTo(Source&& source, const ValueOf<Source>& value) {
    return {[chosen = Binding(source), value] { return chosen() == value; },
            [chosen = Binding(source), value](bool equal) {
                mainQueue().post([=] { chosen = equal ? std::optional(value) : std::nullopt; });
            }};
}

// Tells of every value once it is written.
template <class Source, class Function>
auto didSet(Source&& source, Function function) {
    using T = typename decltype(Binding(source))::Value;
    return Binding<T>([field = Binding(source)] { return field(); },
                      [field = Binding(source), function](T value) {
                          mainQueue().post([=] {
                              field = value;
                              function(value);
                          });
                      });
}

}  // namespace corvane
