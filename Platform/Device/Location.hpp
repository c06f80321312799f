#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"

namespace platform {

struct Coordinate {
    double latitude = 0;
    double longitude = 0;
    friend bool operator==(const Coordinate&, const Coordinate&) = default;
};

struct Location {
    Coordinate coordinate;
    friend bool operator==(const Location&, const Location&) = default;
};

enum class LocationAuthorization { notDetermined, restricted, denied, authorizedAlways, authorizedWhenInUse };

struct LocationManagerError : std::runtime_error {
    enum class Code { locationUnknown, denied, other };  // an unknown location may still be found

    LocationManagerError(Code code, const std::string& text) : std::runtime_error(text), code(code) {}

    Code code;
};

// The device's sense of where it is.
class LocationManager {
 public:
    virtual ~LocationManager() = default;

    virtual LocationAuthorization authorizationStatus() const = 0;
    virtual std::optional<Location> location() const = 0;  // the last one known
    virtual void requestWhenInUseAuthorization() = 0;
    virtual void startUpdatingLocation() = 0;
    // What a person has to do so that there is a location, as the end of a sentence. Empty where nothing helps.
    virtual std::string remedy() const { return ""; }

    PassthroughSubject<std::vector<Location>> didUpdateLocations;
    PassthroughSubject<LocationManagerError> didFailWithError;
    PassthroughSubject<LocationAuthorization> didChangeAuthorizationStatus;
};

struct PostalAddress {
    std::string street;
    std::string city;
    std::string state;
    std::string postalCode;
};

struct Placemark {
    std::optional<PostalAddress> postalAddress;
};

struct AddressSuggestion {
    std::string title;
    std::string subtitle;
};

// Knows which addresses exist and where they are.
class MapService {
 public:
    virtual ~MapService() = default;

    virtual Async<std::vector<Placemark>> reverseGeocode(Location location) = 0;
    virtual bool suggestsAddresses() const { return true; }  // else nobody has to be told of each failure
    virtual Async<std::vector<AddressSuggestion>> complete(std::string queryFragment) = 0;
    virtual Async<std::vector<Placemark>> search(AddressSuggestion suggestion) = 0;
};

}  // namespace platform
