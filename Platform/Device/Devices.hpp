#pragma once

namespace platform {

// Tells the container how this machine serves what a phone's sensors and system programs would: where there is no such
// thing, something that says so and answers every call. What was registered before stays.
//
// In a lower environment, where the backend knows that it is being tested, settings (see userDefaults()) fill some of
// the gaps:
//     "deviceLocation"  {"latitude": 40.7, "longitude": -74.0}
//     "trustedRoot"     "file"   a server's root certificate, in PEM form, that counts beside the system's
void registerDevices(bool isLowerEnvironment);

}  // namespace platform
