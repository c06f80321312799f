#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"

namespace corvane {

struct ConfigurationData {
    std::string id;
    std::string name;
    std::string value;

    bool operator==(const ConfigurationData&) const = default;
};

// The query's result and every later one.
template <class Subscription, class Query>
Publisher<Result<typename Query::Data, APIError>> fetchPublisher(const std::shared_ptr<GraphQLAPI>& api,
                                                                 Subscription subscription, Query query) {
    return updates(api, LegacySubscriptionFiringQuery{std::move(subscription), std::move(query)});
}

// What older code asks of the backend.
class CorvaneLegacyAPI {
 public:
    // The whole configuration, and again after each change.
    Publisher<Result<std::vector<ConfigurationData>, APIError>> configurationPublisher(
        bool requiresAuthentication);
    // As it is at this moment, for a player.
    Async<std::vector<ConfigurationData>> configuration();

    // Where a picture may be uploaded. Whoever has the address may upload: don't log it.
    Async<std::string> createPresignedUploadPost();
};

}  // namespace corvane
