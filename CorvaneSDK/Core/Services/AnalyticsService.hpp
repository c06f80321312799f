#pragma once

#include "CorvaneSDK/Core/Models/Analytic.hpp"
#include "CorvaneSDK/Core/Providers/Analytics.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"

namespace corvane {

// Records how the product is used. Nobody waits for it and nothing depends on it:
//
//     analytics->trackEvent("WelcomeViewed", JSON::object({{"isLoggedIn", true}}));
class AnalyticsService : public Object {
 public:
    void setUserID(std::string id, std::optional<JSON> traits = {});
    void setTraits(JSON traits);
    void trackEvent(std::string name, std::optional<JSON> properties = {});
    void trackScreen(std::string name, std::optional<JSON> properties = {});

 protected:
    virtual void record(Analytic analytic) = 0;
};

// From now on the host's listener gets every item, too; a later one replaces it.
void sendAnalyticsTo(std::function<void(const Analytic&)> listener);

// Everything waits until the backend has said under which key it is to be sent.
class BaseAnalyticsService : public AnalyticsService {
 public:
    void init();

 protected:
    void record(Analytic analytic) override;

 private:
    void start(const std::string& writeKey);
    void send(const Analytic& analytic);

    Injected<LoggingService> log;
    Injected<ConfigurationService> config;
    std::shared_ptr<AnalyticsClient> client;  // none before it has its key
    std::vector<Analytic> waiting;
    AnyCancellable writeKey;
};

}  // namespace corvane
