/*
 * Finds the computer's place, either in the settings or through the desktop's location portal. A
 * request runs agree, which opens a portal session and asks the person; later signals reach moved,
 * which keeps the last place and reports it. The outcome is stored, so that a later start can ask
 * the portal again without being told to. Where a place in the settings counts, it goes before all
 * of this and the portal isn't asked.
 */
#include "Platform/Device/DesktopLocation.hpp"

#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace platform {

static constexpr auto hasAgreed = "desktopTellsLocation";

// The dictionary comes back with a floating reference, which the g_variant_new around it takes
// over.
static GVariant* options(const char* name, const char* token) {
    GVariantBuilder options;
    g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&options, "{sv}", name, g_variant_new_string(token));
    return g_variant_builder_end(&options);
}

std::optional<Location> DesktopLocation::placeInSettings() const {
    const auto& place = userDefaults().value("deviceLocation");
    const auto latitude = place["latitude"].number(), longitude = place["longitude"].number();
    // Both numbers are needed: a latitude without a longitude counts as no place.
    if (!settingsCount || !latitude || !longitude) return std::nullopt;
    return Location{{*latitude, *longitude}};
}

LocationAuthorization DesktopLocation::authorizationStatus() const {
    return placeInSettings() ? LocationAuthorization::authorizedWhenInUse : answer;
}

std::optional<Location> DesktopLocation::location() const {
    const auto place = placeInSettings();
    return place ? place : last;
}

void DesktopLocation::startUpdatingLocation() {
    // Posted rather than sent, so that observers hear of it after this call has returned. The
    // closure has its own copies and doesn't need this object.
    if (const auto place = placeInSettings())
        mainQueue().post([report = didUpdateLocations, place = *place] { report.send({place}); });
    else if (userDefaults().boolean(hasAgreed))
        requestWhenInUseAuthorization();
}

void DesktopLocation::requestWhenInUseAuthorization() {
    if (placeInSettings()) return didChangeAuthorizationStatus.send(authorizationStatus());
    // Set until the answer is in. A second request meanwhile starts no second session.
    if (std::exchange(isAsking, true)) return;  // the answer reaches everybody
    Task(this, [this]() -> Async<> {
        bool agrees = false;
        try {
            agrees = co_await agree();
        } catch (const DesktopError& error) {
            logInfo(std::string("The desktop doesn't know where it is: ") + error.what(), "Location");
        }
        isAsking = false;
        // A DesktopError leaves agrees false, so a desktop without the service is stored like a
        // refusal, and the next start doesn't ask by itself.
        userDefaults().set(hasAgreed, agrees);
        answer = agrees ? LocationAuthorization::authorizedWhenInUse : LocationAuthorization::denied;
        // Whoever comes back may have turned it on. Nobody is bothered twice: the desktop remembers who has refused.
        comeback = agrees ? AnyCancellable()
                          : notificationCentre().publisher(Notification::sceneDidActivate).sink([this] {
                                answer = LocationAuthorization::notDetermined;
                            });
        didChangeAuthorizationStatus.send(answer);
    });
}

// The order matters: updates are listened to before a session exists, and the session's handle is
// kept before Start, because moved compares against it.
Async<bool> DesktopLocation::agree() {
    const DesktopService portal = co_await running(desktopPortal("Location"));
    updates = listenToDesktop(portal, "LocationUpdated", [this](GVariant* news) { moved(news); });
    const std::string token = "location" + std::to_string(g_random_int());
    const Variant opened = co_await callDesktop(
        portal, "CreateSession",
        variant(g_variant_new("(@a{sv})", options("session_handle_token", token.c_str()))), "(o)");
    const char* handle = nullptr;
    g_variant_get(opened.get(), "(&o)", &handle);
    // The handle points into the opened variant, so it is copied into a string that outlives this
    // coroutine.
    session = handle;
    const Variant agreement = co_await askPerson(portal, "Start", [this](const char* token) {
        return g_variant_new("(os@a{sv})", session.c_str(), "", options("handle_token", token));
    });
    co_return agreement != nullptr;
}

void DesktopLocation::moved(GVariant* news) {
    if (!g_variant_is_of_type(news, G_VARIANT_TYPE("(oa{sv})"))) return;
    const char* told = nullptr;
    GVariant* details = nullptr;
    g_variant_get(news, "(&o@a{sv})", &told, &details);
    const Variant place = variant(details);
    Coordinate at;
    // Drops news of other sessions, and news without both coordinates as doubles, so the last good
    // place stays.
    if (told != session || !g_variant_lookup(details, "Latitude", "d", &at.latitude) ||
        !g_variant_lookup(details, "Longitude", "d", &at.longitude))
        return;
    last = Location{at};
    didUpdateLocations.send({*last});
}

// Empty as soon as a place is known, since there is nothing to remedy then.
std::string DesktopLocation::remedy() const {
    if (location()) return "";
    return "open Privacy in this computer's settings, and install geoclue-2.0 if you don't see a Location "
           "setting there";
}

}  // namespace platform
