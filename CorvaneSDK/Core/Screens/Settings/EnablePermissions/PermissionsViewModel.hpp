#pragma once

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/Core/Services/PushNotificationService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Whether the player lets the device say where they are, and tell them what happens while they are elsewhere.
class PermissionsViewModel : public ObservableObject {
 public:
    void init();

    Published<bool> isLocationPermissionEnabled{this, false};
    Published<bool> isPushPermissionEnabled{this, false};
    Published<bool> showEnableLocationError{this, false};  // until the device has told its place
    Published<bool> showEnablePushError{this, false};

    Submission enablingLocation{this};
    void enableLocation();
    void enablePush();

    void locationPermissionStatus();  // asks the device anew
    bool isLocationRefused() const;
    std::string locationRemedy() const;  // what the player has to do on this device

 private:
    Injected<LocationService> locationService;
    Injected<PushNotificationService> pushService;
    Injected<LoggingService> log;
    Injected<AnalyticsService> analytics;
};

}  // namespace corvane
