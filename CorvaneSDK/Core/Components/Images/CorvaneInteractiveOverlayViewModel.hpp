#pragma once

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Behind the names and pictures of players. Those who are signed in see their own as they are now, also on
// screens that were loaded before they changed them.
class CorvaneInteractiveOverlayViewModel : public ObservableObject {
 public:
    CorvaneInteractiveOverlayViewModel() {
        cancellables.push_back(
            assign(container().resolve<UserService>()->currentUser.publisher(), currentUser));
    }

    CorvaneUser latest(const CorvaneUser& user) const { return user == currentUser() ? currentUser() : user; }

 private:
    Published<CorvaneUser> currentUser{this};
};

}  // namespace corvane
