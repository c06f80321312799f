#pragma once

#include "GeneratedAPI/Runtime/Operation.hpp"

// What a server needs to answer for the backend: which requests exist and what their variables may hold.
// Answers are made with `select`.
namespace GraphSchema {

// An input with its fields or an enum with its cases.
struct SchemaType {
    std::string_view name;
    bool isEnum;
    std::span<const Operation::Variable> members;
};

std::span<const SchemaType> allTypes();  // ascending by name
std::span<const Operation* const> allOperations();

const Operation* findOperation(std::string_view name);

struct VariablesError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Throws VariablesError with the place of the first thing that the schema doesn't allow.
void checkVariables(const Operation&, const JSON& variables);

}  // namespace GraphSchema
