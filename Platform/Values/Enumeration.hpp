#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstddef>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

namespace platform {

// Every case of an enumeration has a text, the raw value. It is the case's name, unless a function beside the
// enumeration lists other texts in the order of the cases:
//
//     enum class WinState : uint8_t { win, loss, tie };
//     rawValue(WinState::win);           // "win"
//     fromRawValue<WinState>("WIN");     // nothing
//
//     enum class Stat : uint8_t { homeRuns, runs };
//     constexpr auto rawValues(Stat) { return std::array<std::string_view, 2>{"HOMERUNS", "RUNS"}; }
//     rawValue(Stat::runs);              // "RUNS"
template <class E>
concept Enumeration = std::is_enum_v<E>;

namespace detail {

template <auto value>
consteval std::string_view written() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("value = ") + 8);
    text.remove_suffix(1);
    return text;
}

// The compiler writes a number that is no case as "(Enum)7".
consteval bool isCase(std::string_view text) {
    const size_t afterType = text.rfind(')') + 1;
    return text[afterType] < '0' || text[afterType] > '9';
}

template <Enumeration E, size_t count = 0>
consteval size_t caseCount() {
    if constexpr (isCase(written<static_cast<E>(count)>())) {
        return caseCount<E, count + 1>();
    } else {
        return count;
    }
}

consteval std::string_view lastName(std::string_view path) {
    path.remove_prefix(path.find_last_of(":.") + 1);
    return path.ends_with('_') ? path.substr(0, path.size() - 1) : path;
}

}  // namespace detail

template <Enumeration E>
inline constexpr auto allCases = []<size_t... i>(std::index_sequence<i...>) {
    return std::array{static_cast<E>(i)...};
}(std::make_index_sequence<detail::caseCount<E>()>());

// Without the underscore that keeps a name apart from a word of the language: `default_` is "default".
template <Enumeration E>
inline constexpr auto caseNames = []<size_t... i>(std::index_sequence<i...>) {
    return std::array{detail::lastName(detail::written<static_cast<E>(i)>())...};
}(std::make_index_sequence<detail::caseCount<E>()>());

namespace detail {

template <Enumeration E>
constexpr std::optional<E> caseWithText(const auto& texts, std::string_view text) {
    const auto found = std::ranges::find(texts, text);
    if (found == texts.end()) return std::nullopt;
    return static_cast<E>(found - texts.begin());
}

}  // namespace detail

template <Enumeration E>
constexpr std::string_view rawValue(E value) {
    if constexpr (requires { rawValues(value); }) {
        return rawValues(value)[static_cast<size_t>(value)];
    } else {
        return caseNames<E>[static_cast<size_t>(value)];
    }
}

// Nothing for any other text; letters count as they are.
template <Enumeration E>
constexpr std::optional<E> fromRawValue(std::string_view text) {
    if constexpr (requires { rawValues(E()); }) {
        return detail::caseWithText<E>(rawValues(E()), text);
    } else {
        return detail::caseWithText<E>(caseNames<E>, text);
    }
}

// Some enumerations arrive under other texts than those they are written with. They have a case `unknown` for
// everything else, and list the texts of the cases before it:
//
//     constexpr auto receivedValues(Schedule::Status) { ... {"PENDING", "COMPLETE"} ...
template <class E>
concept ReceivedEnumeration = Enumeration<E> && requires { receivedValues(E()); };

template <ReceivedEnumeration E>
constexpr E fromReceivedValue(std::string_view text) {
    return detail::caseWithText<E>(receivedValues(E()), text).value_or(E::unknown);
}

}  // namespace platform
