/*
 * Keeps the authorization status current whenever a scene becomes active, registers the device
 * token with the backend, and turns a notification's payload into a place in the program. A
 * registration waits for a signed-in player, and after a failure starts over from that wait.
 */
#include "CorvaneSDK/Core/Services/PushNotificationService.hpp"

#include "GeneratedAPI/InsertDeviceTokenMutation.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

namespace {

constexpr double betweenAttempts = 10;  // seconds

}  // namespace

void PushNotificationService::init() {
    notificationCentre()
        .publisher(Notification::sceneDidActivate)
        .sink([this] { Task(this, [this] { return refreshAuthorizationStatus(); }); })
        .store(cancellables);
}

Async<> PushNotificationService::refreshAuthorizationStatus() {
    const auto status = co_await notifications->authorizationStatus();
    const bool isAuthorized = status == NotificationAuthorization::authorized;
    log->debug(std::string("App foreground Push Notification settings: ") +
                   (isAuthorized ? "authorized" : "not authorized"),
               "PushService");
    authorizationStatus = status;
}

void PushNotificationService::registerDevice(Bytes deviceToken) {
    Task(this, [this, deviceToken]() -> Async<> {
        auto players = valuesOf(auth->isSignedIn.publisher());
        while (auto isSignedIn = co_await players.next())
            if (*isSignedIn) break;
        GraphSchema::InsertDeviceTokenMutation registration{.deviceToken = hexEncoded(deviceToken),
                                                            .platform = "Apple"};
        try {
            const auto answer = co_await gqlApi->mutation(registration);
            if (answer.insertDeviceToken().success()) co_return;
            log->error("The backend hasn't registered this device for push notifications");
        } catch (const APIError& error) {
            log->error("Failed to register for push notifications " + error.errorDescription());
        }
        // A refusal and an APIError both end up here, since success has returned above. The weak
        // reference keeps a pending attempt from holding the service alive; if it is gone by then,
        // the attempts end.
        mainQueue().after(betweenAttempts, [weak = weakly(this), deviceToken] {
            if (auto self = weak.lock()) self->registerDevice(deviceToken);
        });
    });
}

std::optional<CorvaneFlow> PushNotificationService::handle(const JSON& userInfo) const {
    const JSON& data = userInfo["data"];
    // The content may be wrapped in "data" or lie at the top: {"data": {"jsonBody": {"deeplink":
    // ...}}} and {"jsonBody": {"deeplink": ...}} lead to the same link.
    const JSON& payload = data.kind() == JSON::Kind::object ? data : userInfo;
    const auto url = URL::parse(payload["jsonBody"]["deeplink"].string().value_or(""));
    return url ? deeplink->navigation(*url) : std::nullopt;
}

}  // namespace corvane
