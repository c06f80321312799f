#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <iosfwd>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/NullableInput.hpp"

namespace platform {

struct JSONError : std::runtime_error {
    enum class Reason { malformed, tooDeep, notANumber };

    JSONError(Reason reason, const std::string& message) : std::runtime_error(message), reason(reason) {}

    Reason reason;
};

// An immutable JSON value. Numbers keep their text, so no digit of an amount is lost; objects keep their
// members in ascending order of their names. A value is 16 bytes: short texts live inside, everything else in
// memory that belongs to the outermost value. That makes reading a large answer and dropping it again cheap,
// and copying a part out of it a single allocation. References and string views into a value are good as long
// as it lives.
//
//     JSON order = JSON::object({{"id", 7}, {"tags", JSON::array({"new", nullptr})}});
//     order["tags"][0].string();   // "new"
//     order["price"]["cents"];     // null: what isn't there reads as null
class JSON {
 public:
    enum class Kind : uint8_t { null, boolean, number, string, array, object };
    struct Member;
    struct Field;

    JSON() noexcept : cell{.near = {}} {}
    JSON(std::nullptr_t) noexcept : JSON() {}
    JSON(std::same_as<bool> auto value) noexcept : JSON() {
        cell.near.kind = Kind::boolean;
        cell.near.size = value;
    }
    template <std::integral Integer>
        requires(!std::same_as<Integer, bool> && !std::same_as<Integer, char>)
    JSON(Integer number) : JSON(Kind::number, std::to_string(number)) {}
    JSON(double number);  // throws JSONError for infinities and NaN
    JSON(const Decimal& number) : JSON(Kind::number, number.toString()) {}
    JSON(char) = delete;
    JSON(std::string_view text) : JSON(Kind::string, text) {}
    JSON(const std::string& text) : JSON(Kind::string, text) {}
    JSON(const char* text) : JSON(Kind::string, text) {}
    template <class T>
        requires requires(const T& value) {
            { value.toJSON() } -> std::convertible_to<JSON>;
        }
    JSON(const T& value) : JSON(value.toJSON()) {}
    template <class T>
    JSON(const std::optional<T>& value) : JSON(value ? JSON(*value) : JSON()) {}
    template <class T>
    JSON(const NullableInput<T>& value) : JSON(value.value()) {}
    template <class T>
    JSON(const std::vector<T>& values) : JSON(array(std::vector<JSON>(values.begin(), values.end()))) {}

    // Fields that are absent (an empty optional, an absent NullableInput) are left out; of equal names the
    // last field counts.
    static JSON object(std::initializer_list<Field> fields);
    static JSON object(std::vector<Field> fields);
    static JSON array(std::vector<JSON> elements);

    JSON(const JSON& other);
    JSON(JSON&& other) noexcept : cell(other.cell) { other.cell = {.near = {}}; }
    JSON& operator=(JSON other) noexcept {
        std::swap(cell, other.cell);
        return *this;
    }
    ~JSON() {
        if (cell.near.storage == Storage::owned) release();
    }

    // Refuses nesting deeper than 256, invalid UTF-8 and anything after the value with a JSONError.
    static JSON parse(std::string_view text);
    std::string toString() const;  // without blanks
    std::string toPrettyString() const;

    Kind kind() const { return cell.near.kind; }
    bool isNull() const { return kind() == Kind::null; }

    // Each is empty when the value is of another kind.
    std::optional<bool> boolean() const;
    std::optional<int64_t> integer() const;  // also empty for fractions and what doesn't fit
    std::optional<double> number() const;
    std::optional<Decimal> decimal() const;  // amounts travel as numbers and as texts; reads both
    std::optional<std::string> string() const;
    std::string_view text() const;  // a string's content or a number as it was written
    std::span<const JSON> elements() const;
    std::span<const Member> members() const;

    const JSON* find(std::string_view name) const;  // tells a member that is missing from one that is null
    const JSON& operator[](std::string_view name) const;
    const JSON& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    const JSON& operator[](size_t index) const;
    const JSON& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }

    friend bool operator==(const JSON&, const JSON&);  // numbers by their value: 1.0 equals 1
    friend std::ostream& operator<<(std::ostream&, const JSON&);

 private:
    enum class Storage : uint8_t {
        inside,    // the value itself
        borrowed,  // memory of a value further out
        owned,     // memory of its own, with that of all parts
    };
    // Both begin alike, so kind and storage can be read through either.
    struct Near {
        Kind kind;
        Storage storage;
        uint8_t size;
        char text[13];
    };
    struct Far {
        Kind kind;
        Storage storage;
        uint32_t size;
        void* content;
    };
    union Cell {
        Near near;
        Far far;
    };
    class Memory;
    class Reader;
    struct Cells;

    JSON(Kind kind, std::string_view text);
    static JSON object(std::span<const Field> fields);  // takes the values out of the fields
    void release() noexcept;

    Cell cell;
};

struct JSON::Member {
    JSON name;
    JSON value;
};

struct JSON::Field {
    template <class T>
    Field(std::string_view name, T&& value)
        : name(name), absent(isAbsent(value)), value(std::forward<T>(value)) {}

    mutable JSON name;  // so that the elements of an initializer list can be moved from
    bool absent;
    mutable JSON value;

 private:
    template <class T>
    static bool isAbsent(const T&) {
        return false;
    }
    template <class T>
    static bool isAbsent(const std::optional<T>& value) {
        return !value;
    }
    template <class T>
    static bool isAbsent(const NullableInput<T>& value) {
        return value.isAbsent();
    }
};

inline JSON JSON::object(std::initializer_list<Field> fields) {
    return object(std::span<const Field>(fields.begin(), fields.size()));
}

inline JSON JSON::object(std::vector<Field> fields) {
    return object(std::span<const Field>(fields));
}

}  // namespace platform
