#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Fields.hpp"
#include "Platform/Values/JSON.hpp"
#include "Platform/Values/UUID.hpp"

// Plain structs as JSON objects, without a line of their own:
//
//     struct Team {
//         std::string id;
//         std::optional<std::string> logoUrl = {};
//     };
//
//     encoded(team);        // {"id":"t1"}
//     decoded<Team>(json);  // throws DecodingError "id: missing"
//
// Members are named like the fields, without the underscore of `private_`. An empty optional is left out, and
// reads as empty when it is missing or null. Whatever else is missing or of another kind throws at once.
// Members that no field asks for are passed over. Times are seconds since 1 January 2001.
//
// A struct whose members differ from its fields lists them, once for both directions:
//
//         static void code(auto& team, auto& field) {
//             field("identifier", team.id);
//         }
namespace platform {

struct DecodingError : std::runtime_error {
    explicit DecodingError(std::string reason, std::string path = "")
        : std::runtime_error(path.empty() ? reason : path + ": " + reason),
          reason(std::move(reason)),
          path(std::move(path)) {}

    std::string reason;
    std::string path;  // "teams[1].wagerAmount"
};

template <class T>
JSON encoded(const T& value);
template <class T>
T decoded(const JSON& json);

namespace coding {

// std::optional and Indirect.
template <class T>
concept Optional = requires(const T& value) {
    value.has_value();
    *value;
};
template <class T>
concept List = std::same_as<T, std::vector<typename T::value_type>>;
template <class T>
concept Dictionary = std::same_as<T, std::map<std::string, typename T::mapped_type>>;
template <class T>
concept Leaf = std::is_arithmetic_v<T> || std::same_as<T, std::string> || std::same_as<T, Decimal> ||
               std::same_as<T, JSON>;

// Calls visit(name, field) for each member in its order.
template <class Record, class Visit>
void eachMember(Record& record, Visit visit) {
    if constexpr (requires { std::remove_const_t<Record>::code(record, visit); }) {
        return std::remove_const_t<Record>::code(record, visit);
    }
    withFields(record, [&](auto&... field) {
        size_t index = 0;
        (visit(fieldNames<std::remove_const_t<Record>>[index++], field), ...);
    });
}

// What fails inside says where it stands.
template <class Read>
void at(const std::string& place, Read read) {
    try {
        read();
    } catch (const DecodingError& error) {
        const bool joined = error.path.empty() || error.path.starts_with('[');
        throw DecodingError(error.reason, place + (joined ? "" : ".") + error.path);
    }
}

struct Writer {
    std::vector<JSON::Field>& members;

    template <class T>
    void operator()(std::string_view name, const T& value) const {
        if constexpr (Optional<T>) {
            if (!value) return;
        }
        members.emplace_back(name, encoded(value));
    }
};

struct Reader {
    const JSON& object;

    template <class T>
    void operator()(std::string_view name, T& value) const {
        at(std::string(name), [&] { value = decoded<T>(object[name]); });
    }
};

template <class T>
std::optional<T> readLeaf(const JSON& json) {
    if constexpr (std::same_as<T, bool>) {
        return json.boolean();
    } else if constexpr (std::integral<T>) {
        const auto number = json.integer();
        return number && std::in_range<T>(*number) ? std::optional(static_cast<T>(*number)) : std::nullopt;
    } else if constexpr (std::same_as<T, std::string>) {
        return json.string();
    } else if constexpr (std::same_as<T, UUID>) {
        return UUID::parse(json.string().value_or(""));
    } else if constexpr (ReceivedEnumeration<T>) {
        // Reads what was written as well as what the backend sends.
        if (!json.string()) return std::nullopt;
        return fromRawValue<T>(*json.string()).value_or(fromReceivedValue<T>(*json.string()));
    } else if constexpr (Enumeration<T>) {
        return json.string() ? fromRawValue<T>(*json.string()) : std::nullopt;
    } else if constexpr (std::same_as<T, Decimal>) {
        return json.kind() == JSON::Kind::number ? json.decimal() : std::nullopt;
    } else {
        const auto number = json.number();
        return number ? std::optional(T(*number)) : std::nullopt;
    }
}

}  // namespace coding

template <class T>
JSON encoded(const T& value) {
    if constexpr (coding::Optional<T>) {
        return value ? encoded(*value) : JSON();
    } else if constexpr (Enumeration<T>) {
        return rawValue(value);
    } else if constexpr (std::same_as<T, Date>) {
        return value.sinceReference();
    } else if constexpr (std::same_as<T, UUID>) {
        return value.toString();
    } else if constexpr (coding::Leaf<T>) {
        return value;
    } else if constexpr (coding::List<T>) {
        std::vector<JSON> elements;
        for (const auto& element : value) elements.push_back(encoded(element));
        return JSON::array(std::move(elements));
    } else {
        std::vector<JSON::Field> members;
        const coding::Writer write{members};
        if constexpr (coding::Dictionary<T>) {
            for (const auto& [name, member] : value) write(name, member);
        } else {
            coding::eachMember(value, write);
        }
        return JSON::object(std::move(members));
    }
}

template <class T>
T decoded(const JSON& json) {
    if constexpr (coding::Optional<T>) {
        return json.isNull() ? T() : T(decoded<typename T::value_type>(json));
    } else if constexpr (std::same_as<T, JSON>) {
        return json;
    } else {
        if (json.isNull()) throw DecodingError("missing");
        if constexpr (coding::List<T>) {
            if (json.kind() != JSON::Kind::array) throw DecodingError("no list");
            T list;
            for (const JSON& element : json.elements()) {
                coding::at("[" + std::to_string(list.size()) + "]",
                           [&] { list.push_back(decoded<typename T::value_type>(element)); });
            }
            return list;
        } else if constexpr (coding::Leaf<T> || Enumeration<T> || std::same_as<T, Date> ||
                             std::same_as<T, UUID>) {
            auto value = coding::readLeaf<T>(json);
            // The value itself may be a person's, and errors end in logs.
            if (!value) throw DecodingError("unexpected " + std::string(rawValue(json.kind())));
            return *std::move(value);
        } else {
            if (json.kind() != JSON::Kind::object) throw DecodingError("no record");
            const coding::Reader read{json};
            T result{};
            if constexpr (coding::Dictionary<T>) {
                for (const auto& [name, member] : json.members())
                    read(name.text(), result[std::string(name.text())]);
            } else {
                coding::eachMember(result, read);
            }
            return result;
        }
    }
}

// Agrees with equality, so that records can be keys: std::unordered_set<Team, RecordHash>. A record that
// compares by less than all its fields tells by what with `identity()`.
struct RecordHash {
    template <class T>
    size_t operator()(const T& value) const {
        size_t hash = 0;
        const auto feed = [&](const auto& part) {
            hash = (hash ^ (*this)(part)) * 0x9E3779B97F4A7C15;
            hash ^= hash >> 32;
        };
        if constexpr (requires { value.identity(); }) {
            feed(value.identity());
        } else if constexpr (coding::Optional<T>) {
            feed(value.has_value());
            if (value) feed(*value);
        } else if constexpr (requires { std::hash<T>()(value); }) {
            return std::hash<T>()(value);
        } else if constexpr (coding::List<T>) {
            feed(value.size());
            for (const auto& element : value) feed(element);
        } else if constexpr (coding::Dictionary<T>) {
            for (const auto& [name, member] : value) feed(name), feed(member);
        } else {
            withFields(value, [&](const auto&... field) { (feed(field), ...); });
        }
        return hash;
    }
};

}  // namespace platform
