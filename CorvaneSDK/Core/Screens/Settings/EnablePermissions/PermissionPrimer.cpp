/*
 * Decides from a configuration switch, the device's location status and what the player has
 * already seen whether the primer should come up.
 */
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionPrimer.hpp"

#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"

namespace corvane {

bool isPermissionPrimerDue() {
    using enum LocationAuthorization;
    if (!container().resolve<ConfigurationService>()->permissionPrimerEnabled()) return false;
    const auto status = container().resolve<LocationManager>()->authorizationStatus();
    // A refusal makes it due again, even for those who have seen it.
    if (status == restricted || status == denied) return true;
    return status != authorizedAlways && !container().resolve<LocationService>()->hasSeenPermissionsPopup();
}

}  // namespace corvane
