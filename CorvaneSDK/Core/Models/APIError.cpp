/*
 * Builds errors from a list of GraphQL errors or from a message with an optional cause, and gives
 * logs their text.
 */
#include "CorvaneSDK/Core/Models/APIError.hpp"

namespace corvane {

// The first message must be copied before the list is moved away. Members are initialised in the
// order the class declares them, so description has to stay ahead of graphQLErrors there.
APIError::APIError(std::vector<GraphQLError> errors)
    : sort(Kind::graphQL),
      description(errors.empty() ? "Empty error array" : errors.front().message),
      graphQLErrors(std::move(errors)) {}

APIError::APIError(std::string message, std::exception_ptr underlying)
    : sort(Kind::custom), description(std::move(message)), cause(std::move(underlying)) {}

APIError APIError::noData() {
    APIError error("No Data");
    error.sort = Kind::noData;
    return error;
}

std::optional<std::string> APIError::code() const {
    return graphQLErrors.empty() ? std::nullopt : graphQLErrors.front().code;
}

std::string APIError::underlyingError() const {
    if (sort == Kind::noData) return description;
    if (sort == Kind::graphQL) return graphQLErrors.empty() ? "" : description;
    if (!cause) return "nil";
    // An exception_ptr can't be read directly, so it is thrown again to reach what().
    try {
        std::rethrow_exception(cause);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "An unknown error";
    }
}

}  // namespace corvane
