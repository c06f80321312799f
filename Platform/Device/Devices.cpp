#include "Platform/Device/Devices.hpp"

#include "Platform/Device/Compliance.hpp"
#include "Platform/Device/ComputerOwner.hpp"
#include "Platform/Device/CrashReporter.hpp"
#include "Platform/Device/DesktopLocation.hpp"
#include "Platform/Device/DesktopNotifications.hpp"
#include "Platform/Device/Payments.hpp"
#include "Platform/Device/PhotoChooser.hpp"
#include "Platform/Device/ProductServices.hpp"
#include "Platform/Device/Support.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace platform {

namespace {

struct Unavailable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class T>
Async<T> unavailable(std::string reason) {
    throw Unavailable(reason);
    co_return T();
}

class NoMaps : public MapService {
    Async<std::vector<Placemark>> reverseGeocode(Location) override {
        return unavailable<std::vector<Placemark>>("No address found");
    }
    bool suggestsAddresses() const override { return false; }
    Async<std::vector<AddressSuggestion>> complete(std::string) override {
        return unavailable<std::vector<AddressSuggestion>>("Address suggestions are not available.");
    }
    Async<std::vector<Placemark>> search(AddressSuggestion) override {
        return unavailable<std::vector<Placemark>>("Address suggestions are not available.");
    }
};

// Hands out the packet of the settings, which the backend judges, or refuses.
class FixedGeolocation : public GeolocationClient {
 public:
    explicit FixedGeolocation(std::optional<std::string> packet) : packet(std::move(packet)) {}

    Async<std::string> requestGeolocation(GeolocationRequest) override {
        if (!packet) throw notHere;
        co_return *packet;
    }

    bool isMyIpServiceRunning() const override { return false; }
    void startMyIpService(std::function<void(std::string)>,
                          std::function<void(GeolocationError)> failed) override {
        mainQueue().post([failed, error = notHere] { failed(error); });
    }
    void stopMyIpService() override {}
    void acknowledgeMyIpSuccess() override {}

 private:
    std::optional<std::string> packet;
    const GeolocationError notHere{-1, "Geolocation is not available on this device."};
};

class NoDeviceRisk : public DeviceRiskClient {
    void start(const DeviceRiskOptions&) override {}
    Async<DeviceRiskResponse> updateOptions(std::string, std::string) override {
        co_return DeviceRiskResponse();
    }
    Async<DeviceRiskResponse> submitData() override { co_return DeviceRiskResponse(); }
};

class NoPaymentGateway : public PaymentGateway {
    std::shared_ptr<PaymentClient> client(const std::string&) override { return nullptr; }
    bool isVenmoInstalled() const override { return false; }
    void setReturnURLScheme(const std::string&) override {}
    bool handleReturn(const URL&) override { return false; }
};

class NoPaymentSheet : public PaymentSheet {
    Async<std::optional<std::string>> authorize(PaymentRequest) override {
        return unavailable<std::optional<std::string>>("There is no pay sheet on this device.");
    }
    void complete(bool) override {}
};

class NoBankLink : public BankLinkWidget {
    void open(const std::string&, const std::string&, Callbacks callbacks) override {
        mainQueue().post(
            [onError = callbacks.onError] { onError("Bank accounts can't be linked on this device."); });
    }
};

class GatesFromSettings : public FeatureFlagClient {
    Async<> initialize(std::string, std::string) override { co_return; }
    Async<> updateUser(FeatureFlagUser) override { co_return; }
    bool checkGate(const std::string& name) const override {
        return userDefaults().value("featureGates")[name].boolean().value_or(false);
    }
};

class UnsentAnalytics : public AnalyticsClient {
    void start(const std::string&) override {}
    void identify(const std::optional<std::string>&, const JSON&) override {}
    void track(const std::string& name, const JSON&) override { logDebug("event " + name, "Analytics"); }
    void screen(const std::string& title, const JSON&) override { logDebug("screen " + title, "Analytics"); }
};

class ConfigurationFromSettings : public RemoteConfiguration {
    static constexpr auto key = "remoteConfiguration";

    Async<> fetch() override {
        if (userDefaults().value(key).isNull()) throw Unavailable("There is no remote configuration.");
        co_return;
    }
    Async<> activate() override {
        active = userDefaults().value(key);
        co_return;
    }
    std::string string(const std::string& name) const override { return active[name].string().value_or(""); }
    Publisher<Unit> updates() override {
        return userDefaults().publisher(key).dropFirst().map([](const JSON&) { return Unit(); });
    }

    JSON active;
};

class NoSupport : public SupportProvider {
    static constexpr auto reason = "Customer support can't be reached from this device.";

    bool isReachable() const override { return false; }
    void initialize(const std::string&, const std::string&, const std::string&) override {}
    void setIdentity(const std::optional<std::string>&, const std::optional<std::string>&) override {}
    Async<SupportTicket> createRequest(std::string, std::string, std::vector<std::string>) override {
        return unavailable<SupportTicket>(reason);
    }
    Async<std::vector<SupportTicket>> getAllRequests() override {
        return unavailable<std::vector<SupportTicket>>(reason);
    }
    Async<std::vector<SupportComment>> getComments(std::string) override {
        return unavailable<std::vector<SupportComment>>(reason);
    }
    Async<SupportComment> addComment(std::string, std::string, std::vector<std::string>) override {
        return unavailable<SupportComment>(reason);
    }
    Async<> uploadAttachment(std::string, std::string, std::string) override { throw Unavailable(reason); }
};

class NoMail : public MailComposer {
    bool canSendMail() const override { return false; }
    void present(const Mail&) override {}
};

void trustRootFromSettings() {
    auto file = userDefaults().string("trustedRoot");
    if (!file) return;
    try {
        trustedRoots().add(readFile(*file));
    } catch (const std::exception& error) {
        logError(std::string("The trusted root can't be used: ") + error.what(), "Network");
    }
}

template <class Service, std::invocable Factory>
void offer(Factory factory, Scope scope = Scope::application) {
    if (!container().isRegistered<Service>()) container().add<Service>(scope, std::move(factory));
}

template <class Service, class Implementation>
void offer(Scope scope = Scope::application) {
    offer<Service>([] { return make<Implementation>(); }, scope);
}

}  // namespace

void registerDevices(bool isLowerEnvironment) {
    if (isLowerEnvironment) trustRootFromSettings();
    offer<LocationManager>([=] { return make<DesktopLocation>(isLowerEnvironment); });
    offer<GeolocationClient>([=] {
        return make<FixedGeolocation>(isLowerEnvironment ? userDefaults().string("geolocationPacket")
                                                         : std::nullopt);
    });
    offer<CrashReporter>(
        [] { return make<CrashReporter>(appFolders().support.path() / "crash-report.txt"); });
    offer<PersonsAccount, SignedInAccount>();
    offer<AuthenticationContext, ComputerOwner>(Scope::shared);
    offer<MapService, NoMaps>();
    offer<DeviceRiskClient, NoDeviceRisk>();
    offer<PaymentGateway, NoPaymentGateway>();
    offer<PaymentSheet, NoPaymentSheet>();
    offer<BankLinkWidget, NoBankLink>();
    offer<FeatureFlagClient, GatesFromSettings>();
    offer<AnalyticsClient, UnsentAnalytics>();
    offer<RemoteConfiguration, ConfigurationFromSettings>();
    offer<PushNotifications, DesktopNotifications>();
    offer<SupportProvider, NoSupport>();
    offer<MailComposer, NoMail>();
    offer<SystemBrowser, DesktopBrowser>();
    offer<Pasteboard, DesktopPasteboard>();
    offer<PhotoChooser, DesktopPhotoChooser>();
}

}  // namespace platform
