#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Encoding.hpp"

namespace corvane {

// Tells the backend how to reach this device, and the host what a notification is about.
class PushNotificationService : public ObservableObject {
 public:
    void init();

    // As it was when the program last came to the front, or somebody asked.
    Published<NotificationAuthorization> authorizationStatus{this};
    Async<> refreshAuthorizationStatus();

    // Waits for a player, and goes on until the backend has heard it.
    void registerDevice(Bytes deviceToken);

    // Where a notification leads that the player has tapped, by its payload.
    std::optional<CorvaneFlow> handle(const JSON& userInfo) const;

 private:
    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    Injected<DeeplinkService> deeplink;
    Injected<GraphQLAPI> gqlApi;
    Injected<PushNotifications> notifications;
};

}  // namespace corvane
