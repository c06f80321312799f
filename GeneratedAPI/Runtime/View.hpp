#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <ostream>
#include <string>
#include <string_view>
#include <vector>

#include "GeneratedAPI/Runtime/Scalars.hpp"
#include "GeneratedAPI/Runtime/SchemaEnumValue.hpp"
#include "GeneratedAPI/Runtime/Selection.hpp"

namespace GraphSchema {

// A typed reader over a part of an answer. Views share the answer and never change it, so they are cheap to
// copy and stay good for as long as someone keeps one. They come from `read`, which has checked everything
// they read.
class View {
 public:
    explicit View(std::shared_ptr<const JSON> data) : part(std::move(data)) {}

    const JSON& data() const { return *part; }

    friend std::ostream& operator<<(std::ostream& out, const View& view) { return out << view.data(); }

 protected:
    template <class T>
    T read(std::string_view key) const {
        return Reader<T>::read(part, (*part)[key]);
    }

 private:
    template <class T>
    struct Reader;

    std::shared_ptr<const JSON> part;
};

template <class T>
concept ReadableView = std::derived_from<T, View>;

// The view of an answer; throws AnswerError when it lacks something that the view would read.
template <ReadableView V>
V read(JSON answer) {
    check(answer, V::selection);
    return V(std::make_shared<const JSON>(std::move(answer)));
}

// Two views are equal when all that they read is.
template <ReadableView V>
bool operator==(const V& left, const V& right) {
    return readsTheSame(left.data(), right.data(), V::selection);
}

template <class T>
struct View::Reader {
    using Owner = std::shared_ptr<const JSON>;

    static T read(const Owner& owner, const JSON& value) {
        if constexpr (ReadableView<T>) {
            return T(Owner(owner, &value));
        } else {
            return value;
        }
    }
};

template <>
struct View::Reader<std::string> {
    static std::string read(const auto&, const JSON& value) { return std::string(value.text()); }
};

template <>
struct View::Reader<int64_t> {
    static int64_t read(const auto&, const JSON& value) { return value.integer().value_or(0); }
};

template <>
struct View::Reader<double> {
    static double read(const auto&, const JSON& value) { return value.number().value_or(0); }
};

template <>
struct View::Reader<bool> {
    static bool read(const auto&, const JSON& value) { return value.boolean().value_or(false); }
};

template <>
struct View::Reader<Decimal> {
    static Decimal read(const auto&, const JSON& value) { return value.decimal().value_or(0); }
};

template <>
struct View::Reader<Date> {
    static Date read(const auto&, const JSON& value) { return Date::parse(value.text()).value_or(Date()); }
};

template <>
struct View::Reader<Geography> {
    static Geography read(const auto&, const JSON& value) {
        return Geography::fromJSON(value).value_or(Geography());
    }
};

template <class Enum>
struct View::Reader<SchemaEnumValue<Enum>> {
    static SchemaEnumValue<Enum> read(const auto&, const JSON& value) {
        return SchemaEnumValue<Enum>(value.text());
    }
};

template <class T>
struct View::Reader<std::optional<T>> {
    static std::optional<T> read(const auto& owner, const JSON& value) {
        if (value.isNull()) return std::nullopt;
        return Reader<T>::read(owner, value);
    }
};

template <class T>
struct View::Reader<std::vector<T>> {
    static std::vector<T> read(const auto& owner, const JSON& value) {
        std::vector<T> list;
        list.reserve(value.elements().size());
        for (const JSON& element : value.elements()) list.push_back(Reader<T>::read(owner, element));
        return list;
    }
};

}  // namespace GraphSchema
