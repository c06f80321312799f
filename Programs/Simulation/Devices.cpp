#include "Programs/Simulation/Devices.hpp"

#include "CorvaneSDK/Core/Providers/Analytics.hpp"
#include "CorvaneSDK/Core/Providers/Compliance.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace simulation {

namespace {

// Gives one fixed place, and only after startUpdatingLocation() has been called and the
// reception's delay has passed. Until then location() is empty.
class Satellites : public LocationManager {
 public:
    explicit Satellites(Phone& phone) : phone(phone) {}

    LocationAuthorization authorizationStatus() const override {
        return phone.reception.isAllowed ? LocationAuthorization::authorizedWhenInUse
                                         : LocationAuthorization::denied;
    }
    std::optional<Location> location() const override {
        // Notes that somebody asked in vain. The moment of asking is then recorded when the fix
        // arrives; with a known place it is recorded at once. The flag is mutable because the
        // interface makes this method const.
        isAwaited = !known;
        if (known) phone.placeAskedAt = now();
        return known;
    }
    // No dialog is played: the answer follows within the call and repeats what the reception
    // allows at present.
    void requestWhenInUseAuthorization() override {
        didChangeAuthorizationStatus.send(authorizationStatus());
    }
    void startUpdatingLocation() override {
        firstFix = mainQueue().timer(phone.reception.locationAfter, [this] {
            // Stored before the listeners are told, so that one who calls location() in response
            // already finds it.
            known = Location{{40.83, -73.93}};
            if (isAwaited) phone.placeAskedAt = now();
            didUpdateLocations.send({*known});
        });
    }

 private:
    Phone& phone;
    std::optional<Location> known;
    mutable bool isAwaited = false;
    AnyCancellable firstFix;
};

// Like the real one it works on one request at a time: who asks again gets the answer, the one before gets none. Each
// packet names its player, so the umpire sees when another one uses it.
class LocationProofs : public corvane::GeolocationClient {
 public:
    LocationProofs(Phone& phone, const standin::Backend& backend) : phone(phone), backend(backend) {}

    Async<std::string> requestGeolocation(corvane::GeolocationRequest request) override {
        co_return co_await withContinuation<std::string>([&](const Continuation<std::string>& answer) {
            // Settled when the request is made, not when the answer is due: a change of reception
            // in between doesn't alter this packet.
            const auto packet = packetFor(request.userId);
            unanswered.reset();
            // A deaf reception keeps the request and leaves it open. The timer is cancelled too,
            // or the request before this one would still be answered.
            if (phone.reception.deaf) {
                unanswered = answer;
                return underway.cancel();
            }
            // Replacing the timer drops the one before, and with it the earlier answer. Without a
            // packet the request fails with code 600 once the same delay has passed.
            underway = mainQueue().timer(phone.reception.proofAfter, [answer, packet] {
                if (packet)
                    answer.resume(*packet);
                else
                    answer.fail(corvane::GeolocationError(600, "No location"));
            });
        });
    }

    // The stored callback is itself the running state: starting sets it, stopping empties it, and
    // there is no separate flag to keep in step.
    bool isMyIpServiceRunning() const override { return bool(phone.addressChanged); }
    void startMyIpService(std::function<void(std::string)> changed,
                          std::function<void(corvane::GeolocationError)>) override {
        phone.addressChanged = std::move(changed);
    }
    void stopMyIpService() override { phone.addressChanged = {}; }
    void acknowledgeMyIpSuccess() override {}

 private:
    // Good and expired packets end in the player's id, so for player 7 the text ends in " of 7". A
    // forbidden place names nobody, and no proof at all becomes an error in requestGeolocation().
    std::optional<std::string> packetFor(const std::string& playerId) const {
        switch (phone.reception.proof) {
            case Reception::Proof::good:
                return backend.goodGeoPacket + " of " + playerId;
            case Reception::Proof::expired:
                return backend.expiredGeoPacket + " of " + playerId;
            case Reception::Proof::forbidden:
                return "from a forbidden place";
            case Reception::Proof::none:
                return std::nullopt;
        }
    }

    Phone& phone;
    const standin::Backend& backend;
    std::optional<Continuation<std::string>> unanswered;
    AnyCancellable underway;
};

class Browser : public SystemBrowser {
 public:
    explicit Browser(Umpire& umpire) : umpire(umpire) {}
    // Opens nothing, but reports success, so the program goes on as if the page had come up.
    bool open(const URL& url) override {
        umpire.judge("the browser's address", url.toString());
        return true;
    }

 private:
    Umpire& umpire;
};

class Clipboard : public Pasteboard {
 public:
    explicit Clipboard(Umpire& umpire) : umpire(umpire) {}
    void setString(const std::string& text) override {
        umpire.judge("the clipboard", text);
        content = text;
    }
    std::string string() override { return content; }

 private:
    Umpire& umpire;
    std::string content;
};

class Desktop : public PushNotifications {
 public:
    // The list lives in the Phone and outlasts this object, so titles left by an earlier program
    // are cleared when the service is made.
    Desktop(Phone& phone, Umpire& umpire) : phone(phone), umpire(umpire) { phone.desktop.clear(); }
    Async<NotificationAuthorization> authorizationStatus() override {
        co_return NotificationAuthorization::authorized;
    }
    // Title and text are judged together, but only the title is kept. The callback is dropped, so
    // a notification shown here can't be clicked through it.
    void show(const std::string& title, const std::string& text, std::function<void()>) override {
        umpire.judge("a notification on the desktop", title + " " + text);
        phone.desktop.push_back(title);
    }
    void removeAll() override { phone.desktop.clear(); }

 private:
    Phone& phone;
    Umpire& umpire;
};

class Analytics : public corvane::AnalyticsClient {
 public:
    explicit Analytics(Umpire& umpire) : umpire(umpire) {}
    void start(const std::string&) override {}
    void identify(const std::optional<std::string>&, const JSON& traits) override {
        umpire.judgeFields("what the makers are told", traits);
    }
    void track(const std::string& name, const JSON& properties) override {
        umpire.judgeFields("what the makers are told of " + name, properties);
    }
    // Goes through track(), so that screens are judged by the same rule as events.
    void screen(const std::string& title, const JSON& properties) override { track(title, properties); }

 private:
    Umpire& umpire;
};

}  // namespace

// The factories hold references to these three objects and may run later, when a service is first
// resolved. Phone, backend and umpire therefore have to outlive the services.
void addDevices(Phone& phone, const standin::Backend& backend, Umpire& umpire) {
    auto& services = container();
    services.add<LocationManager>(Scope::application, [&] { return make<Satellites>(phone); });
    services.add<corvane::GeolocationClient>(Scope::application,
                                             [&] { return make<LocationProofs>(phone, backend); });
    services.add<SystemBrowser>(Scope::application, [&] { return make<Browser>(umpire); });
    services.add<Pasteboard>(Scope::application, [&] { return make<Clipboard>(umpire); });
    services.add<PushNotifications>(Scope::application, [&] { return make<Desktop>(phone, umpire); });
    services.add<corvane::AnalyticsClient>(Scope::application, [&] { return make<Analytics>(umpire); });
}

}  // namespace simulation
