#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

void EditUsernameViewModel::submit() {
    if (isLoading()) return;
    isLoading = true;
    Task(this, [this]() -> Async<> {
        try {
            errorMessage = co_await change(username());
            if (!errorMessage()) success = true;
        } catch (const APIError& error) {
            errorMessage = error.errorDescription();
            log->error("Failed to change the username: " + error.underlyingError());
        }
        isLoading = false;
    });
}

// What is wrong with the name, if anything is.
Async<std::optional<std::string>> EditUsernameViewModel::change(std::string name) {
    std::size_t length = characterCount(name);
    if (length == 0) co_return "Username cannot be empty.";
    if (length < 4 || length > 14)
        co_return "Username must be less than 15 characters, and longer than 3 characters.";

    auto answer = co_await api->fetch(GraphSchema::UsernameValidationQuery{name});
    if (!answer.validateUsername()) co_return "Failed to verify username, please try again later.";
    if (!answer.validateUsername()->success())
        co_return "This username is already taken, please enter a different one.";

    errorMessage = std::nullopt;
    if (!co_await api->mutation(UpdateUsername{user->currentUser.value().id, name}))
        co_return "Failed to update username, please try again later.";
    co_return std::nullopt;
}

}  // namespace corvane
