#pragma once

#include "CorvaneSDK/Core/Models/Analytic.hpp"
#include "Platform/Async/SharedRun.hpp"
#include "Platform/Device/ProductServices.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class ConfigurationService;
class LoggingService;

// Records how the product is used. Nobody waits for it and nothing depends on it:
//
//     analytics->trackEvent("WelcomeViewed", {{"isLoggedIn", true}});
class AnalyticsService : public Object {
 public:
    void setUserID(std::string id, std::optional<JSON> traits = {});
    void setTraits(JSON traits);
    void trackEvent(std::string name, std::optional<JSON> properties = {});
    void trackScreen(std::string name, std::optional<JSON> properties = {});

 protected:
    virtual void record(Analytic analytic) = 0;
};

// Sends everything once the backend has said under which key.
class BaseAnalyticsService : public AnalyticsService {
 public:
    BaseAnalyticsService();

 protected:
    void record(Analytic analytic) override;

 private:
    Async<> send(Analytic analytic);
    Async<std::shared_ptr<AnalyticsClient>> startedClient();
    JSON withDefaults(const std::optional<JSON>& properties) const;

    const std::shared_ptr<LoggingService> log;
    const std::shared_ptr<ConfigurationService> config;
    SingletonTaskActor<std::shared_ptr<AnalyticsClient>> initActor;
};

}  // namespace corvane
