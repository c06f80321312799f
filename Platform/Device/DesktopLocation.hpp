#pragma once

#include "Platform/Async/Object.hpp"
#include "Platform/Device/DesktopBus.hpp"
#include "Platform/Device/Location.hpp"

namespace platform {

// Where the desktop says that the computer is. It is asked for the first time when somebody needs to know, and from then on
// at each start, as long as it doesn't refuse.
// A place in the settings counts more, if it may.
class DesktopLocation : public Object, public LocationManager {
 public:
    explicit DesktopLocation(bool settingsCount) : settingsCount(settingsCount) {}

    LocationAuthorization authorizationStatus() const override;
    std::optional<Location> location() const override;
    void requestWhenInUseAuthorization() override;
    void startUpdatingLocation() override;
    std::string remedy() const override;

 private:
    std::optional<Location> placeInSettings() const;
    Async<bool> agree();
    void moved(GVariant* news);

    const bool settingsCount;
    LocationAuthorization answer = LocationAuthorization::notDetermined;
    bool isAsking = false;
    std::optional<Location> last;
    std::string session;  // in which the desktop tells of places
    AnyCancellable updates, comeback;
};

}  // namespace platform
