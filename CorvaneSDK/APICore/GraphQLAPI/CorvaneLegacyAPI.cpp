/*
 * Serves older callers through a GraphQLAPI that is resolved from the container on each call, so
 * nothing is kept between calls. Configuration comes either as a publisher that queries again
 * after each subscription event or as a single fetch, and both turn their rows into
 * ConfigurationData in entriesOf. The publisher hands failures on as values, while the coroutines
 * throw them.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/CorvaneLegacyAPI.hpp"

#include "GeneratedAPI/CreatePresignedUploadPostMutation.hpp"
#include "GeneratedAPI/GetConfigurationDataSubscription.hpp"
#include "GeneratedAPI/PreloadGetConfigurationDataQuery.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

static std::vector<ConfigurationData> entriesOf(
    const GraphSchema::PreloadGetConfigurationDataQuery::Data& data) {
    std::vector<ConfigurationData> entries;
    for (auto& row : data.configuration()) entries.push_back({row.id(), row.name(), row.value()});
    return entries;
}

Publisher<Result<std::vector<ConfigurationData>, APIError>> CorvaneLegacyAPI::configurationPublisher(
    bool requiresAuthentication) {
    using Configuration = Result<std::vector<ConfigurationData>, APIError>;
    auto api = container().resolve<GraphQLAPI>(requiresAuthentication ? "" : "noAuth");
    return fetchPublisher(api, GraphSchema::GetConfigurationDataSubscription{},
                          GraphSchema::PreloadGetConfigurationDataQuery{})
        .map([](auto& result) -> Configuration {
            // An error is one more element, not the end: a later event can still bring entries.
            if (!result) return result.error();
            return entriesOf(result.value());
        });
}

Async<std::vector<ConfigurationData>> CorvaneLegacyAPI::configuration() {
    auto api = container().resolve<GraphQLAPI>();
    co_return entriesOf(co_await api->fetch(GraphSchema::PreloadGetConfigurationDataQuery{}));
}

Async<std::string> CorvaneLegacyAPI::createPresignedUploadPost() {
    auto api = container().resolve<GraphQLAPI>();
    auto answer = co_await api->mutation(GraphSchema::CreatePresignedUploadPostMutation{});
    auto post = answer.createPresignedUploadPost();
    // A request that failed has already thrown above; this is for an answer that came without a
    // post.
    if (!post) throw APIError("No Data for S3Upload Post");
    co_return post->url();
}

}  // namespace corvane
