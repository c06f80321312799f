#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "Platform/Values/Identity.hpp"

namespace platform {

namespace detail {
// A vector claims to be comparable whatever it holds; this looks inside.
template <class T>
constexpr bool comparable() {
    if constexpr (requires { typename T::first_type; })
        return comparable<std::remove_const_t<typename T::first_type>>() &&
               comparable<typename T::second_type>();
    else if constexpr (requires { typename T::value_type; } && !std::is_same_v<T, std::string>)
        return std::equality_comparable<T> && comparable<typename T::value_type>();
    else
        return std::equality_comparable<T>;
}
}  // namespace detail

// A value of any type that still knows how to compare itself, and how to join with the next of its type.
class AnyValue {
 public:
    template <class T>
    static AnyValue of(T value) {
        return {kindOf<T>, std::make_shared<const T>(std::move(value))};
    }

    const std::type_info& type() const { return *kind->type; }
    const void* get() const { return value.get(); }
    template <class T>
    const T* as() const {
        return type() == typeid(T) ? static_cast<const T*>(value.get()) : nullptr;
    }

    // Equal ones say the same. Values that can't be compared are equal only to themselves.
    bool operator==(const AnyValue& other) const { return equal(other, kind->saysTheSame); }
    // By their own ==, which may ask for less.
    bool meansTheSame(const AnyValue& other) const { return equal(other, kind->meansTheSame); }
    std::size_t hash() const { return kind->hash ? kind->hash(value.get()) : 0; }
    // T::combine(next) joins two; without one the later counts.
    AnyValue joined(const AnyValue& next) const {
        return kind->joined ? AnyValue{*kind, kind->joined(value.get(), next.value.get())} : next;
    }

 private:
    struct Kind {
        const std::type_info* type;
        bool (*saysTheSame)(const void*, const void*) = nullptr;
        bool (*meansTheSame)(const void*, const void*) = nullptr;
        std::size_t (*hash)(const void*) = nullptr;
        std::shared_ptr<const void> (*joined)(const void*, const void*) = nullptr;
    };

    template <class T>
    static const T& read(const void* value) {
        return *static_cast<const T*>(value);
    }
    template <class T>
    static constexpr Kind describe() {
        Kind kind{&typeid(T)};
        if constexpr (detail::comparable<T>()) {
            kind.saysTheSame = [](const void* a, const void* b) {
                return platform::saysTheSame(read<T>(a), read<T>(b));
            };
            kind.meansTheSame = [](const void* a, const void* b) { return read<T>(a) == read<T>(b); };
        }
        if constexpr (requires(const T& value) { std::hash<T>()(value); })
            kind.hash = [](const void* value) { return std::hash<T>()(read<T>(value)); };
        if constexpr (requires(T& value) { value.combine(std::as_const(value)); })
            kind.joined = [](const void* a, const void* b) -> std::shared_ptr<const void> {
                auto both = std::make_shared<T>(read<T>(a));
                both->combine(read<T>(b));
                return both;
            };
        return kind;
    }
    template <class T>
    static constexpr Kind kindOf = describe<T>();

    bool equal(const AnyValue& other, bool (*test)(const void*, const void*)) const {
        return value == other.value ||
               (type() == other.type() && test && test(value.get(), other.value.get()));
    }

    AnyValue(const Kind& kind, std::shared_ptr<const void> value) : kind(&kind), value(std::move(value)) {}

    const Kind* kind;
    std::shared_ptr<const void> value;
};

}  // namespace platform
