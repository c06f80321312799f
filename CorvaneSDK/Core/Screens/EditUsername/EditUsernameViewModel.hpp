#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/LoggingService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Another name for the player who is signed in.
class EditUsernameViewModel : public ObservableObject {
 public:
    Published<std::string> username{this, ""};
    Published<std::optional<std::string>> errorMessage{this, std::nullopt};
    Published<bool> isLoading{this, false};
    Published<bool> success{this, false};

    void submit();

 private:
    Async<std::optional<std::string>> change(std::string name);

    LazyInjected<GraphQLAPI> api;
    LazyInjected<LoggingService> log;
    LazyInjected<UserService> user;
};

}  // namespace corvane
