#pragma once

namespace corvane {

// Tells the container how this machine does without the clients that payment companies, compliance services and the
// makers' other providers deliver for phones: each answers every call and grants nothing. What was registered before
// stays, so a host may bring the real ones.
//
// Settings (see userDefaults()) fill some of the gaps:
//     "featureGates"       {"name": true}
// and, in a lower environment, where the backend knows that it is being tested:
//     "geolocationPacket"  "text"
void registerProviders(bool isLowerEnvironment);

}  // namespace corvane
