#pragma once

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class YourProfileViewModel : public ObservableObject {
 public:
    void init() {
        assign(user->currentUser.publisher(), currentUser).store(cancellables);
        assign(user->notifications.publisher(), notifications).store(cancellables);
    }

    Published<CorvaneUser> currentUser{this};
    Published<std::vector<CorvaneNotification>> notifications{this};  // unread

 private:
    Injected<UserService> user;
};

}  // namespace corvane
