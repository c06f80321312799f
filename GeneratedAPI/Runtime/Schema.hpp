#pragma once

#include "GeneratedAPI/Runtime/Operation.hpp"

// What a server needs to answer for the backend: which requests exist and what their variables may hold.
// Answers are made with `select`.
namespace GraphSchema {

// An object or an input with its fields, an enum with its cases.
struct SchemaType {
    enum class Kind : uint8_t { object, input, enumeration };

    std::string_view name;
    Kind kind;
    std::span<const Operation::Variable> members;
};

std::span<const SchemaType> allTypes();  // ascending by name
std::span<const Operation* const> allOperations();

// Both go by the exact name, as it stands in the schema; an answer's "__typename" is one of an object.
const SchemaType* findType(std::string_view name);
const Operation* findOperation(std::string_view name);

struct VariablesError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Throws VariablesError with the place of the first thing that the schema doesn't allow.
void checkVariables(const Operation&, const JSON& variables);

}  // namespace GraphSchema
