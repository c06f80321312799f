#pragma once

#include <set>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Brings new notifications to the player, wherever they look: what happens while they are away appears on their desktop,
// until they are back.
class DesktopNews : public ObservableObject {
 public:
    void init();

    // The player has tapped one of them: with the flow that it is about, if it leads anywhere.
    const PassthroughSubject<std::optional<CorvaneFlow>> tapped;
    // There is a new one for a player who is here.
    const PassthroughSubject<std::string> arrived;

 private:
    void watch();
    void tellNew(const std::vector<CorvaneNotification>& unread);
    void tell(const CorvaneNotification& notification);

    Injected<AuthenticationService> auth;
    Injected<UserService> user;
    Injected<DeeplinkService> deeplink;
    Injected<PushNotifications> desktop;
    CurrentInjected<GraphQLAPI> gqlApi;

    bool isAway = false;
    std::optional<Date> since;   // by the backend's clock, they have been here, or away
    std::set<std::string> told;  // since then
    Task<> watching;
};

}  // namespace corvane
