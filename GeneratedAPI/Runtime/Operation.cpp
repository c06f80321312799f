/*
 * Turns an operation and its variables into the JSON body of a GraphQL request.
 */
#include "GeneratedAPI/Runtime/Operation.hpp"

namespace GraphSchema {

std::string Operation::text() const {
    std::string text(document);
    for (const Fragment* fragment : fragments) text.append("\n").append(fragment->text);
    return text;
}

JSON request(const Operation& operation, const JSON& variables) {
    JSON::Field sent("variables", variables);
    // Null variables are left out altogether, not sent as a null.
    sent.absent = variables.isNull();
    return JSON::object({{"operationName", operation.name}, {"query", operation.text()}, sent});
}

}  // namespace GraphSchema
