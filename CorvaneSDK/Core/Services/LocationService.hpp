#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

// Asks the device where it is, and its owner for the permission to know. Who waits for an answer when their player
// leaves gets none: what the player had begun isn't finished later.
class LocationService : public ObservableObject {
 public:
    void init();

    Injected<LocationManager> locationManager;
    Published<std::optional<Location>> lastLocation{this};

    // The person is asked once; later the answer is known, unless they want to change it.
    Async<LocationAuthorization> requestWhenInUseAuthorization(bool changesAnswer = false);
    // Throws LocationError.
    Async<Location> requestLocation();
    // Throws what the map service throws, or APIError.
    Async<Placemark> address(Location location);

    // Whether the SDK has explained already what it needs the location for.
    bool hasSeenPermissionsPopup() const;

 private:
    void didUpdate(const Location& location);
    void didFail(const LocationManagerError& error);

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    std::vector<Continuation<LocationAuthorization>> authorizationRequests;
    std::vector<Continuation<Location>> locationRequests;
};

}  // namespace corvane
