#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "GeneratedAPI/Runtime/Operation.hpp"
#include "Platform/Values/Result.hpp"

namespace corvane {

// An operation of the generated API with its variables, whatever its type.
struct GraphQLRequest {
    template <class Operation>
    explicit GraphQLRequest(const Operation& request)
        : operation(&Operation::operation), variables(request.variables()) {}

    std::string name() const { return std::string(operation->name); }
    JSON body() const { return GraphSchema::request(*operation, variables); }

    const GraphSchema::Operation* operation;
    JSON variables;
};

// The variable by which the backend finds a player's own rows. It insists on a UUID: without a player, a new
// one that belongs to nobody.
std::string currentUserVariable(const std::optional<std::string>& userId);

// The data of an answer, checked: every view of the operation can read it.
using GraphQLData = std::shared_ptr<const JSON>;
using GraphQLResult = Result<GraphQLData, APIError>;

// What a caller gets for an answer of the backend, {"data", "errors", "extensions"}: errors win over data.
GraphQLResult queryResult(JSON answer, const GraphSchema::Operation& operation);

// What a caller gets when there was no answer, or none that could be read.
APIError transportError(std::exception_ptr failure);

// Whether the backend may have done what it was asked, and only the answer is missing.
bool answerWasLost(const APIError& error);

// Whether nothing was done for want of a valid token.
bool tokenWasRefused(const APIError& error);

// How that error begins where the whole country is blocked.
inline const std::string onlyInTheUSA = "This feature does not operate outside of the USA.";

// An answer with a status that isn't one of success. Its text may say that the country is blocked.
struct ResponseCodeError : std::runtime_error {
    ResponseCodeError(int status, std::string body)
        : std::runtime_error("The server answered with status " + std::to_string(status)),
          status(status),
          body(std::move(body)) {}

    int status;
    std::string body;
};

}  // namespace corvane
