#pragma once

#include <type_traits>
#include <utility>
#include <variant>

namespace platform {

// What came of an attempt, as a value: a stream that carries results never fails itself. Value and error are
// of different types; an attempt without a value is Result<std::monostate, E>.
template <class T, class E>
class Result {
    static_assert(!std::is_same_v<T, E>);

 public:
    Result(T value) : content(std::in_place_index<0>, std::move(value)) {}
    Result(E error) : content(std::in_place_index<1>, std::move(error)) {}

    bool succeeded() const { return content.index() == 0; }
    explicit operator bool() const { return succeeded(); }

    // Throws the error when there is no value.
    const T& value() const& {
        if (!succeeded()) throw error();
        return std::get<0>(content);
    }
    T value() && {
        if (!succeeded()) throw error();
        return std::get<0>(std::move(content));
    }
    const E& error() const { return std::get<1>(content); }

    friend bool operator==(const Result&, const Result&) = default;

 private:
    std::variant<T, E> content;
};

}  // namespace platform
