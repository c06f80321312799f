#include "Platform/Device/Devices.hpp"

#include "Platform/Device/ComputerOwner.hpp"
#include "Platform/Device/CrashReporter.hpp"
#include "Platform/Device/DesktopLocation.hpp"
#include "Platform/Device/DesktopMail.hpp"
#include "Platform/Device/DesktopNotifications.hpp"
#include "Platform/Device/PhotoChooser.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

namespace {

// The co_return after each throw can't be reached, but it makes the method a coroutine. The
// exception then travels in the Async result instead of leaving the call directly.
class NoMaps : public MapService {
    const std::runtime_error unavailable{"Address suggestions are not available."};

    Async<std::vector<Placemark>> reverseGeocode(Location) override {
        throw std::runtime_error("No address found");
        co_return {};
    }
    bool suggestsAddresses() const override { return false; }
    Async<std::vector<AddressSuggestion>> complete(std::string) override {
        throw unavailable;
        co_return {};
    }
    Async<std::vector<Placemark>> search(AddressSuggestion) override {
        throw unavailable;
        co_return {};
    }
};

// Without the setting nothing happens. A file that can't be read or added is logged, and the
// program starts without it.
void trustRootFromSettings() {
    auto file = userDefaults().string("trustedRoot");
    if (!file) return;
    try {
        trustedRoots().add(readFile(*file));
    } catch (const std::exception& error) {
        logError(std::string("The trusted root can't be used: ") + error.what(), "Network");
    }
}

// Whoever comes back to the program may have travelled meanwhile.
struct Journeys {
    // The subscription lives as long as this object, which is why registerDevices makes it a part
    // of the process.
    AnyCancellable ends = notificationCentre().publisher(Notification::sceneDidActivate).sink(followTimeZone);
};

}  // namespace

void registerDevices(bool isLowerEnvironment) {
    process().part<Journeys>();
    if (isLowerEnvironment) trustRootFromSettings();
    auto& services = container();
    services.offer<AuthenticationContext, ComputerOwner>(Scope::shared);
    // The path is worked out inside the factory, so the support folder isn't looked up until the
    // factory runs.
    services.offer<CrashReporter>(Scope::application, [] {
        return make<CrashReporter>(appFolders().support.path() / "crash-report.txt");
    });
    // The flag becomes settingsCount: only in a lower environment may a place from the settings
    // stand in for the one the desktop reports.
    services.offer<LocationManager>(Scope::application,
                                    [=] { return make<DesktopLocation>(isLowerEnvironment); });
    services.offer<MailComposer, DesktopMail>(Scope::application);
    services.offer<MapService, NoMaps>(Scope::application);
    services.offer<Pasteboard, DesktopPasteboard>(Scope::application);
    services.offer<PersonsAccount, SignedInAccount>(Scope::application);
    services.offer<PhotoChooser, DesktopPhotoChooser>(Scope::application);
    services.offer<PushNotifications, DesktopNotifications>(Scope::application);
    services.offer<SystemBrowser, DesktopBrowser>(Scope::application);
}

}  // namespace platform
