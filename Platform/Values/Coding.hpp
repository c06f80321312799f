#pragma once

#include <algorithm>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

// --- Enumerations that are texts to the outside ---
//
//     enum class Stat { homeRuns, runs };
//     constexpr auto rawValues(Stat) { return std::array<std::string_view, 2>{"HOMERUNS", "RUNS"}; }
//
//     rawValue(Stat::runs);            // "RUNS"
//     fromRawValue<Stat>("HOMERUNS");  // Stat::homeRuns; empty for an unknown text

template <class Enum>
concept RawRepresentable = std::is_enum_v<Enum> && requires(Enum value) { rawValues(value); };

template <RawRepresentable Enum>
constexpr std::string_view rawValue(Enum value) {
    return rawValues(value)[static_cast<size_t>(value)];
}

template <RawRepresentable Enum>
constexpr std::optional<Enum> fromRawValue(std::string_view text) {
    const auto texts = rawValues(Enum());
    auto found = std::find(texts.begin(), texts.end(), text);
    if (found == texts.end()) return {};
    return static_cast<Enum>(found - texts.begin());
}

// --- Records as JSON objects ---
//
// A record lists its fields once, in order, for both directions:
//
//     struct Team {
//         std::string id;
//         std::optional<std::string> logoUrl;
//
//         static void code(auto& team, auto& field) {
//             field("id", team.id);
//             field("logoUrl", team.logoUrl);
//         }
//     };
//
//     JSON json = encoded(team);
//     Team team = decoded<Team>(json);
//
// An empty optional is left out, and reads as empty when it is missing or null. Whatever else is missing or
// of another kind throws a DecodingError at once. Members that no field asks for are passed over.

struct DecodingError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class T>
T decoded(const JSON& json);
template <class T>
JSON encoded(const T& value);

namespace coding {

template <class T>
inline constexpr bool isOptional = false;
template <class T>
inline constexpr bool isOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool isList = false;
template <class T>
inline constexpr bool isList<std::vector<T>> = true;

struct Writer {
    std::vector<JSON::Field> fields;

    template <class T>
    void operator()(std::string_view name, const T& value) {
        if constexpr (isOptional<T>) {
            if (value) fields.emplace_back(name, encoded(*value));
        } else {
            fields.emplace_back(name, encoded(value));
        }
    }
};

struct Reader {
    const JSON& object;

    template <class T>
    void operator()(std::string_view name, T& value) const {
        const JSON& member = object[name];
        try {
            if constexpr (isOptional<T>) {
                value.reset();
                if (!member.isNull()) value = decoded<typename T::value_type>(member);
            } else {
                value = decoded<T>(member);
            }
        } catch (const DecodingError& error) {
            throw DecodingError(std::string(name) + ": " + error.what());
        }
    }
};

template <class T>
concept Record = requires(T& value, Reader& reader) { T::code(value, reader); };

template <class T>
std::optional<T> readAs(const JSON& json) {
    if constexpr (std::is_same_v<T, bool>) {
        return json.boolean();
    } else if constexpr (std::is_integral_v<T>) {
        auto number = json.integer();
        return number && std::in_range<T>(*number) ? std::optional(static_cast<T>(*number)) : std::nullopt;
    } else if constexpr (std::is_floating_point_v<T>) {
        return json.number();
    } else if constexpr (std::is_same_v<T, Decimal>) {
        return json.decimal();
    } else if constexpr (std::is_same_v<T, Date>) {
        return json.number() ? std::optional(Date(*json.number())) : std::nullopt;
    } else if constexpr (RawRepresentable<T>) {
        return json.string() ? fromRawValue<T>(*json.string()) : std::nullopt;
    } else {
        return json.string();
    }
}

}  // namespace coding

template <class T>
JSON encoded(const T& value) {
    if constexpr (coding::Record<T>) {
        coding::Writer writer;
        T::code(value, writer);
        return JSON::object(std::move(writer.fields));
    } else if constexpr (coding::isList<T>) {
        std::vector<JSON> elements;
        for (const auto& element : value) elements.push_back(encoded(element));
        return JSON::array(std::move(elements));
    } else if constexpr (std::is_same_v<T, Date>) {
        return value.sinceReference();
    } else if constexpr (RawRepresentable<T>) {
        return rawValue(value);
    } else {
        return value;
    }
}

template <class T>
T decoded(const JSON& json) {
    if constexpr (coding::Record<T>) {
        if (json.kind() != JSON::Kind::object) throw DecodingError("no record");
        T value{};
        coding::Reader reader{json};
        T::code(value, reader);
        return value;
    } else if constexpr (coding::isList<T>) {
        if (json.kind() != JSON::Kind::array) throw DecodingError("no list");
        T values;
        for (const JSON& element : json.elements())
            values.push_back(decoded<typename T::value_type>(element));
        return values;
    } else {
        auto value = coding::readAs<T>(json);
        if (!value) throw DecodingError(json.isNull() ? "missing" : "unexpected " + json.toString());
        return *std::move(value);
    }
}

}  // namespace platform
