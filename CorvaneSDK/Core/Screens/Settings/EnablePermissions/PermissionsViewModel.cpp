/*
 * Keeps track of whether location and push are allowed and what went wrong in enabling them.
 * Location is read on demand, at the start and after each request, while the push status arrives
 * through the subscription made in init().
 */
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsViewModel.hpp"

namespace corvane {

void PermissionsViewModel::init() {
    locationPermissionStatus();
    pushService->authorizationStatus.publisher()
        .sink([this](NotificationAuthorization status) {
            isPushPermissionEnabled = status == NotificationAuthorization::authorized;
        })
        .store(cancellables);
    Task(this, [this] { return pushService->refreshAuthorizationStatus(); });
}

bool PermissionsViewModel::isLocationRefused() const {
    const auto status = locationService->locationManager->authorizationStatus();
    return status == LocationAuthorization::denied || status == LocationAuthorization::restricted;
}

// A remedy "open Settings" becomes "To turn it on here, open Settings."; without a refusal or a
// remedy the result is empty.
std::string PermissionsViewModel::locationRemedy() const {
    const std::string remedy = locationService->locationManager->remedy();
    return remedy.empty() || !isLocationRefused() ? "" : "To turn it on here, " + remedy + ".";
}

void PermissionsViewModel::locationPermissionStatus() {
    const auto status = locationService->locationManager->authorizationStatus();
    isLocationPermissionEnabled = status == LocationAuthorization::authorizedAlways ||
                                  status == LocationAuthorization::authorizedWhenInUse;
    // Only raises the error. enableLocation() takes it back, once a location has really been
    // found.
    if (isLocationRefused()) showEnableLocationError = true;
}

// A place that can't be found just now is no missing permission.
void PermissionsViewModel::enableLocation() {
    analytics->trackEvent("PermissionsPrimerEnableLocationPressed");
    enablingLocation.start([this]() -> Async<> {
        co_await locationService->requestWhenInUseAuthorization(true);
        // The player may have answered during the wait, so the status is read afresh before a
        // location is requested.
        locationPermissionStatus();
        if (!isLocationPermissionEnabled()) co_return;
        try {
            co_await locationService->requestLocation();
            showEnableLocationError = false;
        } catch (const LocationError& error) {
            log->error(std::string("enableLocation() failed with error = ") + error.what(), "Corvane");
        }
    });
}

void PermissionsViewModel::enablePush() {
    Task(this, [this]() -> Async<> {
        co_await pushService->refreshAuthorizationStatus();
        // The flag is written by the sink in init(), so it is read only after the refresh.
        showEnablePushError = !isPushPermissionEnabled();
    });
}

}  // namespace corvane
