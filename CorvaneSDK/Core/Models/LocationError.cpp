/*
 * Gives the text for a location failure: unauthorized has its own, the other kinds share one.
 */
#include "CorvaneSDK/Core/Models/LocationError.hpp"

namespace corvane {

const char* LocationError::what() const noexcept {
    // String literals outlive the exception, so the pointer stays valid after it is gone.
    return kind == Kind::unauthorized
               ? "We need your location to verify the state you are in. Please make sure location is enabled "
                 "in this computer's settings."
               : "We could not determine your location to verify the state you are in. Please make sure "
                 "location is enabled in this computer's settings.";
}

}  // namespace corvane
