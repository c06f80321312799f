#pragma once

#include <cstdint>
#include <string_view>
#include <variant>

#include "Platform/UI/AnyValue.hpp"

namespace platform {

// What tells one row or one view from its equals: a number, a string, or any value that can be compared.
class Identifier {
 public:
    template <class T>
        requires(!std::same_as<T, Identifier> && (detail::comparable<T>() || std::is_array_v<T>))
    Identifier(const T& value) : value(stored(value)) {}

    // Compares no other type by turning it into one of these.
    template <std::same_as<Identifier> Same>
    friend bool operator==(const Same& a, const Same& b) {
        auto *ofA = std::get_if<AnyValue>(&a.value), *ofB = std::get_if<AnyValue>(&b.value);
        return ofA && ofB ? ofA->meansTheSame(*ofB) : a.value == b.value;
    }
    std::size_t hash() const {
        if (auto* number = std::get_if<std::int64_t>(&value)) return std::hash<std::int64_t>()(*number);
        if (auto* text = std::get_if<std::string>(&value)) return std::hash<std::string>()(*text);
        return std::get<AnyValue>(value).hash();
    }

 private:
    using Stored = std::variant<std::int64_t, std::string, AnyValue>;

    template <class T>
    static Stored stored(const T& value) {
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return static_cast<std::int64_t>(value);
        else if constexpr (std::is_convertible_v<const T&, std::string_view>)
            return std::string(std::string_view(value));
        else
            return AnyValue::of(value);
    }

    Stored value;
};

}  // namespace platform
