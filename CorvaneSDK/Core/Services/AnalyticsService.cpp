/*
 * Takes analytics items from the whole product and passes each to the host's listener and to the
 * analytics client. The public methods wrap their arguments into one Analytic and call record,
 * which sends it or, while there is no client, keeps it. The first write key that isn't empty
 * starts the client, and the kept items then follow in their order. Visitors choose the log text
 * and the client call for each kind of item.
 */
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Async/Process.hpp"

namespace corvane {

namespace {

using Listener = std::function<void(const Analytic&)>;

// Shared, so that a caller holding a copy keeps the listener alive even if it is replaced during
// its own call.
struct HostListener {
    std::shared_ptr<const Listener> listener;
};

// What the item says itself wins.
JSON withSDKVersion(const std::optional<JSON>& properties) {
    // The version goes in first and the item's own fields after it, so an item with its own
    // "sdk_version" keeps that one.
    std::vector<JSON::Field> fields{{"sdk_version", settings().sdkVersion}};
    if (properties)
        for (const auto& [name, value] : properties->members()) fields.emplace_back(name.text(), value);
    return JSON::object(std::move(fields));
}

// For the log, which names nobody.
struct Describe {
    static std::string call(const char* name, const std::string& what, const std::optional<JSON>& details) {
        return std::string(name) + " " + what + (details ? " " + details->toString() : "");
    }
    std::string operator()(const Analytic::SetUserID& item) const {
        // Only the traits are described here; the id is left out.
        return call("setUserID", "", item.traits);
    }
    std::string operator()(const Analytic::SetTraits& item) const {
        return call("setTraits", "", item.traits);
    }
    std::string operator()(const Analytic::TrackEvent& item) const {
        return call("trackEvent", item.name, item.properties);
    }
    std::string operator()(const Analytic::TrackScreen& item) const {
        return call("trackScreen", item.name, item.properties);
    }
};

struct Send {
    AnalyticsClient& client;

    void operator()(const Analytic::SetUserID& item) const {
        client.identify(item.id, item.traits.value_or(JSON()));
    }
    // No id is given, as only the traits are new.
    void operator()(const Analytic::SetTraits& item) const { client.identify(std::nullopt, item.traits); }
    void operator()(const Analytic::TrackEvent& item) const {
        client.track(item.name, withSDKVersion(item.properties));
    }
    void operator()(const Analytic::TrackScreen& item) const {
        client.screen(item.name, withSDKVersion(item.properties));
    }
};

}  // namespace

void sendAnalyticsTo(Listener listener) {
    // An empty listener is stored as null, which record checks, so passing one ends the listening.
    process().part<HostListener>().listener =
        listener ? std::make_shared<const Listener>(std::move(listener)) : nullptr;
}

void AnalyticsService::setUserID(std::string id, std::optional<JSON> traits) {
    record({Analytic::SetUserID{std::move(id), std::move(traits)}});
}

void AnalyticsService::setTraits(JSON traits) {
    record({Analytic::SetTraits{std::move(traits)}});
}

void AnalyticsService::trackEvent(std::string name, std::optional<JSON> properties) {
    record({Analytic::TrackEvent{std::move(name), std::move(properties)}});
}

void AnalyticsService::trackScreen(std::string name, std::optional<JSON> properties) {
    record({Analytic::TrackScreen{std::move(name), std::move(properties)}});
}

void BaseAnalyticsService::init() {
    // Later keys don't count: the client keeps the one that it was started with.
    writeKey = config->segmentKey.publisher().sink([this](const std::string& key) {
        // An empty key is passed over and the subscription goes on: after "", "a" and "b", the
        // client runs with "a".
        if (!client && !key.empty()) start(key);
    });
}

void BaseAnalyticsService::start(const std::string& writeKey) {
    client = container().resolve<AnalyticsClient>();
    client->start(writeKey);
    log->debug("Analytics has been initialized", "AnalyticsService");
    // The client is already set and started, so an item recorded during this loop is sent
    // directly. The exchange empties the queue before the first one goes out.
    for (const Analytic& analytic : std::exchange(waiting, {})) send(analytic);
}

// The listener gets the item at once, even when it has to wait for the client, and without the SDK
// version that is added on sending.
void BaseAnalyticsService::record(Analytic analytic) {
    // It may put another one in its place.
    if (const auto listener = process().part<HostListener>().listener) (*listener)(analytic);
    if (client)
        send(analytic);
    else
        waiting.push_back(std::move(analytic));
}

// Needs a client: start sets it before calling this, and record checks for it.
void BaseAnalyticsService::send(const Analytic& analytic) {
    log->debug(std::visit(Describe(), analytic.item), "AnalyticsService");
    std::visit(Send{*client}, analytic.item);
}

}  // namespace corvane
