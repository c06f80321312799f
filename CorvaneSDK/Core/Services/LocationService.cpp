/*
 * Turns the location manager's events into answers for coroutines that wait. A request parks its
 * continuation in one of two lists, and the subscriptions made in init() answer the whole list
 * when the manager reports a status, a place or a failure. So init() has to run before anybody
 * asks; without it a location request could only time out. A change of player ends what is still
 * waiting.
 */
#include "CorvaneSDK/Core/Services/LocationService.hpp"

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

// A device that can't find itself says nothing, and somebody waits in front of a button.
static constexpr double patience = 30;  // seconds

namespace {

// Says what helps on this device.
class NoLocation : public LocationError {
 public:
    // Only unauthorized reads "We need your location"; the other kinds share the second wording.
    // An empty remedy means that there is nothing to enable, and the text says so.
    NoLocation(Kind kind, const std::string& remedy)
        : LocationError(kind),
          text(std::string(kind == Kind::unauthorized ? "We need your location"
                                                      : "We could not determine your location") +
               " to verify the state you are in. " +
               (remedy.empty() ? "There are no location services on this system."
                               : "Please enable location services: " + remedy + ".")) {}
    const char* what() const noexcept override { return text.c_str(); }

 private:
    // A member, because what() hands out a pointer into it that has to last as long as the
    // exception.
    std::string text;
};

}  // namespace

void LocationService::init() {
    locationManager->didUpdateLocations.publisher()
        .sink([this](const std::vector<Location>& locations) {
            if (!locations.empty()) didUpdate(locations.back());
        })
        .store(cancellables);
    locationManager->didFailWithError.publisher()
        .sink([this](const LocationManagerError& error) { didFail(error); })
        .store(cancellables);
    locationManager->didChangeAuthorizationStatus.publisher()
        .sink([this](LocationAuthorization status) {
            // Still undecided is no answer, so the requests stay in the list until a real one
            // comes.
            if (status == LocationAuthorization::notDetermined) return;
            // The list is emptied before anybody resumes: who asks again right away lands in a new
            // list, not in the one being walked.
            for (auto& request : std::exchange(authorizationRequests, {})) request.resume(status);
        })
        .store(cancellables);
    auth->userId.publisher()
        .removeDuplicates()
        .dropFirst()
        .sink([this] {
            authorizationRequests.clear();
            for (auto& request : std::exchange(locationRequests, {})) request.fail(Abandoned());
        })
        .store(cancellables);
    locationManager->startUpdatingLocation();
}

Async<LocationAuthorization> LocationService::requestWhenInUseAuthorization(bool changesAnswer) {
    using enum LocationAuthorization;
    const auto status = locationManager->authorizationStatus();
    // With denied, the default call returns denied at once, and changesAnswer = true asks again. A
    // granted permission is returned either way.
    if (status != notDetermined && !(changesAnswer && (status == denied || status == restricted)))
        co_return status;
    co_return co_await withContinuation<LocationAuthorization>([this](auto request) {
        // Stored before the manager is asked, so that even an immediate answer finds it.
        authorizationRequests.push_back(request);
        locationManager->requestWhenInUseAuthorization();
    });
}

Async<Location> LocationService::requestLocation() {
    const auto status = co_await requestWhenInUseAuthorization();
    if (status != LocationAuthorization::authorizedAlways &&
        status != LocationAuthorization::authorizedWhenInUse)
        throw NoLocation(LocationError::Kind::unauthorized, locationManager->remedy());
    if (auto known = locationManager->location()) {
        // Goes through didUpdate() so that others who are still waiting get this place too.
        didUpdate(*known);
        co_return *known;
    }
    // Lives in the coroutine's frame, outside the lambda, so the timer lasts as long as the wait
    // and is cancelled with it.
    AnyCancellable timeout;
    co_return co_await withContinuation<Location>([&](auto request) {
        locationRequests.push_back(request);
        timeout = mainQueue().timer(patience, [request, remedy = locationManager->remedy()] {
            request.fail(NoLocation(LocationError::Kind::unableToDetermineLocation, remedy));
        });
    });
}

void LocationService::didUpdate(const Location& location) {
    lastLocation = location;
    for (auto& request : std::exchange(locationRequests, {})) request.resume(location);
}

void LocationService::didFail(const LocationManagerError& error) {
    // Nobody is failed here: the requests wait on for an update or for their own 30 seconds.
    if (error.code == LocationManagerError::Code::locationUnknown)
        return log->info("ignoring unknown location as Core Location will keep trying", "LocationService");
    const NoLocation failure(error.code == LocationManagerError::Code::denied
                                 ? LocationError::Kind::clError
                                 : LocationError::Kind::unableToDetermineLocation,
                             locationManager->remedy());
    for (auto& request : std::exchange(locationRequests, {})) request.fail(failure);
    log->error(std::string("Location manager error: ") + error.what(), "LocationService");
}

Async<Placemark> LocationService::address(Location location) {
    auto placemarks = co_await container().resolve<MapService>()->reverseGeocode(location);
    if (placemarks.empty()) throw APIError("No address found");
    co_return placemarks.front();
}

bool LocationService::hasSeenPermissionsPopup() const {
    return userDefaults().boolean("hasSeenPermissionsPopup");
}

}  // namespace corvane
