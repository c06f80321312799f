#pragma once

#include <exception>
#include <optional>
#include <string>
#include <vector>

#include "Platform/Values/JSON.hpp"

namespace corvane {

using namespace platform;

// One of the errors with which the backend answered.
struct GraphQLError {
    std::string message;
    std::optional<std::string> code = {};
    std::optional<JSON> extensions = {};  // as it came

    bool isTokenInvalid() const { return code == "invalid-jwt"; }
};

// Whatever the backend answers that isn't data. People see errorDescription(), logs get underlyingError().
class APIError : public std::exception {
 public:
    enum class Kind { graphQL, custom, noData };

    explicit APIError(std::vector<GraphQLError> errors);  // the list may be empty
    explicit APIError(std::string message, std::exception_ptr underlying = nullptr);
    static APIError noData();

    Kind kind() const { return sort; }
    const std::vector<GraphQLError>& errors() const { return graphQLErrors; }

    std::optional<std::string> code() const;  // of the first error
    const std::string& errorDescription() const { return description; }
    std::string underlyingError() const;
    const std::exception_ptr& underlying() const { return cause; }

    const char* what() const noexcept override { return description.c_str(); }

 private:
    Kind sort;
    std::string description;
    std::vector<GraphQLError> graphQLErrors;
    std::exception_ptr cause;
};

}  // namespace corvane
