#pragma once

#include <any>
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
            members.insert_or_assign(name.key, Member{value, member.value});
        }
        return *this;
    }
    template <class Value>
    Value get(Field<Names, Value> name) const {
        const auto member = members.find(name.key);
        return member == members.end() ? Value() : std::any_cast<Value>(member->second.given);
    }

    JSON toJSON() const {
        std::vector<JSON::Field> sent;
        for (const auto& [key, member] : members) sent.emplace_back(key, member.sent);
        return JSON::object(std::move(sent));
    }
    friend bool operator==(const TableInput&, const TableInput&) = default;

 private:
    struct Member {
        std::any given;
        JSON sent;

        bool operator==(const Member& other) const { return sent == other.sent; }
    };
    std::map<std::string_view, Member> members;
};

}  // namespace GraphSchema
