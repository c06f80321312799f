#pragma once

namespace platform {

// Tells the container how this machine serves what a phone's sensors, closed packages and outside services
// would: where there is no such thing, something that says so and answers every call. What was registered
// before stays.
//
// Settings (see userDefaults()) fill some of the gaps:
//     "featureGates"         {"name": true}
//     "remoteConfiguration"  {"key": "text"}
// and, in a lower environment, where the backend knows that it is being tested:
//     "deviceLocation"       {"latitude": 40.7, "longitude": -74.0}
//     "geolocationPacket"    "text"
//     "trustedRoot"          "file"   a server's root certificate, in PEM form, that counts beside the system's
void registerDevices(bool isLowerEnvironment);

}  // namespace platform
