#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "GeneratedAPI/Runtime/Selection.hpp"

// The backend's GraphQL API as C++. Everything is made from the four files beside generate.py when the
// project is built: change those, never the result.
//
// An operation is a struct of its variables. Required ones must be named, the others are left out unless
// given, and `nullptr` sends a null:
//
//     GraphSchema::PublicMatchupsQuery query{.limit = 20, .searchText = nullptr};
//     JSON body = GraphSchema::request(query);  // operationName, query, variables
//
// Its answer is read through views, one for each object that the document selects. `read` throws AnswerError
// when something is missing:
//
//     auto data = GraphSchema::read<GraphSchema::PublicMatchupsQuery::Data>(answer["data"]);
//     for (const auto& item : data.matchupPublicFeed()) {
//         if (item && item->matchup()) show(*item->matchup());
//     }
//
// A selection that only spreads a fragment is that fragment's view: show takes a `const MatchupFragment&`.
namespace GraphSchema {

// What is known of an operation apart from the values of its variables.
struct Operation {
    enum class Kind : uint8_t { query, mutation, subscription };
    struct Variable {
        std::string_view name;
        std::string_view type;  // as the document declares it: "[uuid!]!"
    };

    std::string_view name;
    Kind kind;
    std::string_view document;
    std::span<const Fragment* const> fragments;  // all that the document reaches, by name
    std::span<const Variable> variables;
    const Selection* answer;

    std::string text() const;  // as it is sent: the document and a line for each fragment
};

JSON request(const Operation&, const JSON& variables);

template <class O>
JSON request(const O& operation) {
    return request(O::operation, operation.variables());
}

}  // namespace GraphSchema
