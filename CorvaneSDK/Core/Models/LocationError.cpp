#include "CorvaneSDK/Core/Models/LocationError.hpp"

namespace corvane {

const char* LocationError::what() const noexcept {
    return kind == Kind::unauthorized
               ? "We need your location to verify the state you are in. Please make sure location is enabled "
                 "for this app in your iOS Settings."
               : "We could not determine your location to verify the state you are in. Please make sure "
                 "location is enabled for this app in your iOS Settings.";
}

}  // namespace corvane
