#pragma once

#include <map>
#include <string_view>
#include <type_traits>

#include "GeneratedAPI/Runtime/Scalars.hpp"

namespace GraphSchema {

template <class Names, class Value>
struct Field {
    std::string_view key;
};

// A filter over a table's rows, or rows to insert. Every field starts absent; the fields' names and types
// stand in GeneratedAPI/TableInputs.hpp, so only who fills one needs to include it.
//
//     using Share = Social_shares_insert_input;
//     Share().set(Share::Fields::type, "GAMES_MATCHUP").set(Share::Fields::receivingUserId, nullptr);
template <class Names>
class TableInput {
 public:
    using Fields = Names;

    template <class Value>
    TableInput& set(Field<Names, Value> name, const std::type_identity_t<Value>& value) {
        const JSON::Field member = field(name.key, value);
        if (member.absent) {
            members.erase(name.key);
        } else {
            members.insert_or_assign(name.key, member.value);
        }
        return *this;
    }

    JSON toJSON() const {
        std::vector<JSON::Field> sent;
        for (const auto& [key, value] : members) sent.emplace_back(key, value);
        return JSON::object(std::move(sent));
    }
    friend bool operator==(const TableInput&, const TableInput&) = default;

 private:
    std::map<std::string_view, JSON> members;
};

}  // namespace GraphSchema
