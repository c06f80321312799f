#pragma once

#include <optional>
#include <utility>

namespace platform {

// The value of a nullable input: absent (left out of the request), null (sent as null) or a value.
template <class T>
class NullableInput {
 public:
    NullableInput() = default;
    NullableInput(std::nullptr_t) : present(true) {}
    NullableInput(std::nullopt_t) {}
    NullableInput(T value) : content(std::move(value)), present(true) {}
    NullableInput(std::optional<T> value) : content(std::move(value)), present(content.has_value()) {}

    template <class U>
        requires(std::is_convertible_v<U &&, T> && !std::is_same_v<std::remove_cvref_t<U>, T>)
    NullableInput(U&& value) : content(std::in_place, std::forward<U>(value)), present(true) {}

    bool isAbsent() const { return !present; }
    bool isNull() const { return present && !content; }
    const std::optional<T>& value() const { return content; }

    friend bool operator==(const NullableInput&, const NullableInput&) = default;

 private:
    std::optional<T> content;
    bool present = false;
};

// An input that is sent as null, and not left out, when there is no value.
template <class T>
NullableInput<T> orNull(const std::optional<T>& value) {
    return value ? NullableInput<T>(*value) : nullptr;
}

}  // namespace platform
