/*
 * Gives the container an implementation of each provider interface that works without the
 * provider. Calls that merely tell something are dropped or logged, and questions get a no, an
 * empty answer or a null. Where a result can't be made up, the call fails: coroutines throw, and
 * interfaces with callbacks get their error through the main queue. Settings are read in two
 * places, for feature gates and for the geolocation packet, the latter in a lower environment
 * only.
 */
#include "CorvaneSDK/Core/Providers/Providers.hpp"

#include "CorvaneSDK/Core/Providers/Analytics.hpp"
#include "CorvaneSDK/Core/Providers/Compliance.hpp"
#include "CorvaneSDK/Core/Providers/FeatureFlags.hpp"
#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "CorvaneSDK/Core/Providers/Support.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

namespace {

// Hands out the packet of the settings, which the backend judges, or refuses.
class FixedGeolocation : public GeolocationClient {
 public:
    explicit FixedGeolocation(std::optional<std::string> packet) : packet(std::move(packet)) {}

    Async<std::string> requestGeolocation(GeolocationRequest) override {
        // The co_return below makes this a coroutine, so the error goes to its promise and from
        // there to whoever awaits, not out of the call itself.
        if (!packet) throw notHere;
        co_return *packet;
    }

    bool isMyIpServiceRunning() const override { return false; }
    // Reports the failure through the queue instead of calling back from within the call. The task
    // holds copies of the callback and the error, so it needs nothing of this object when it runs.
    void startMyIpService(std::function<void(std::string)>,
                          std::function<void(GeolocationError)> failed) override {
        mainQueue().post([failed, error = notHere] { failed(error); });
    }
    void stopMyIpService() override {}
    void acknowledgeMyIpSuccess() override {}

 private:
    // Empty means that each request is refused with notHere.
    std::optional<std::string> packet;
    const GeolocationError notHere{-1, "Geolocation is not available on this device."};
};

// Its responses have neither status nor message, so they claim neither success nor failure.
class NoDeviceRisk : public DeviceRiskClient {
    void start(const DeviceRiskOptions&) override {}
    Async<DeviceRiskResponse> updateOptions(std::string, std::string) override {
        co_return DeviceRiskResponse();
    }
    Async<DeviceRiskResponse> submitData() override { co_return DeviceRiskResponse(); }
};

class NoPaymentGateway : public PaymentGateway {
    // Null is how the interface says that an authorization was refused; callers have to test for
    // it before they ask for a token.
    std::shared_ptr<PaymentClient> client(const std::string&) override { return nullptr; }
    bool isVenmoInstalled() const override { return false; }
    void setReturnURLScheme(const std::string&) override {}
    bool handleReturn(const URL&) override { return false; }
};

class NoPaymentSheet : public PaymentSheet {
    Async<std::optional<std::string>> authorize(PaymentRequest) override {
        throw std::runtime_error("There is no pay sheet on this device.");
        // Never reached, but without it the function would be no coroutine and would throw at the
        // call, before anything is awaited.
        co_return {};
    }
    void complete(bool) override {}
};

// Needs onError to be set, since calling an empty std::function throws. The other callbacks are
// never called, so a caller mustn't wait for onClose or onLoad.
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
        // Looks the gate up at each call, so a changed setting counts from the next check on.
        // Whatever yields no boolean counts as off.
        return userDefaults().value("featureGates")[name].boolean().value_or(false);
    }
};

// Logs names only; traits and properties stay out of the log.
class UnsentAnalytics : public AnalyticsClient {
    void start(const std::string&) override {}
    void identify(const std::optional<std::string>&, const JSON&) override {}
    void track(const std::string& name, const JSON&) override { logDebug("event " + name, "Analytics"); }
    void screen(const std::string& title, const JSON&) override { logDebug("screen " + title, "Analytics"); }
};

class NoSupport : public SupportProvider {
    // Shared by all the coroutines below; each throw copies it.
    const std::runtime_error unreachable{"Customer support can't be reached from this device."};

    // Overrides the default of true, by which a screen can tell in advance that writing is
    // pointless.
    bool isReachable() const override { return false; }
    void initialize(const std::string&, const std::string&, const std::string&) override {}
    void setIdentity(const std::optional<std::string>&, const std::optional<std::string>&,
                     const std::optional<std::string>&) override {}
    Async<SupportTicket> createRequest(std::string, std::string, std::vector<std::string>) override {
        throw unreachable;
        co_return {};
    }
    Async<std::vector<SupportTicket>> getAllRequests() override {
        throw unreachable;
        co_return {};
    }
    Async<std::vector<SupportComment>> getComments(std::string) override {
        throw unreachable;
        co_return {};
    }
    Async<SupportComment> addComment(std::string, std::string, std::vector<std::string>) override {
        throw unreachable;
        co_return {};
    }
    Async<> uploadAttachment(std::string, std::string, std::string) override {
        throw unreachable;
        co_return;
    }
};

}  // namespace

void registerProviders(bool isLowerEnvironment) {
    auto& services = container();
    services.offer<AnalyticsClient, UnsentAnalytics>(Scope::application);
    services.offer<BankLinkWidget, NoBankLink>(Scope::application);
    services.offer<DeviceRiskClient, NoDeviceRisk>(Scope::application);
    services.offer<FeatureFlagClient, GatesFromSettings>(Scope::application);
    // Needs a factory because the packet has to be passed to the constructor. The flag is captured
    // by value, as the factory may run after this function has returned. Outside a lower
    // environment the setting isn't even read, and requests are refused.
    services.offer<GeolocationClient>(Scope::application, [=] {
        return make<FixedGeolocation>(isLowerEnvironment ? userDefaults().string("geolocationPacket")
                                                         : std::nullopt);
    });
    services.offer<PaymentGateway, NoPaymentGateway>(Scope::application);
    services.offer<PaymentSheet, NoPaymentSheet>(Scope::application);
    services.offer<SupportProvider, NoSupport>(Scope::application);
}

}  // namespace corvane
