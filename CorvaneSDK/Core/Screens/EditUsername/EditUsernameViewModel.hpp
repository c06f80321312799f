/*
 * Declares the model for a change of username, whose progress and error are those of its one
 * submission.
 */
#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Another name for the player who is signed in.
class EditUsernameViewModel : public ObservableObject {
 public:
    void init();

    Published<std::string> username{this, ""};
    Submission submission{this};
    // This and errorMessage are references into submission, not copies, so they must stay declared
    // below it.
    Published<bool>& isLoading = submission.isLoading;
    Published<std::optional<std::string>>& errorMessage = submission.errorMessage;
    Published<bool> success{this, false};

    void submit();

 private:
    Async<> change(std::string name);

    LazyInjected<GraphQLAPI> api;
    LazyInjected<UserService> user;
};

}  // namespace corvane
