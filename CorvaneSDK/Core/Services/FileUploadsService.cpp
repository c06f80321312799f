#include "CorvaneSDK/Core/Services/FileUploadsService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "GeneratedAPI/CreatePresignedUploadPostMutation.hpp"
#include "Platform/Network/Network.hpp"

namespace corvane {

Async<std::string> FileUploadsService::upload(std::string image) {
    auto api = container().resolve<GraphQLAPI>();
    auto answer = co_await api->mutation(GraphSchema::CreatePresignedUploadPostMutation{});
    auto post = answer.createPresignedUploadPost();
    if (!post) throw APIError("No Data for S3Upload Post");

    HTTPRequest transfer{.url = post->url(),
                         .method = "PUT",
                         .headers = {{"Content-Type", "image/jpeg"}},
                         .body = std::move(image)};
    try {
        const HTTPResponse stored = co_await network().send(std::move(transfer));
        if (stored.succeeded()) co_return post->url();
        log->debug("The file storage answered with status " + std::to_string(stored.status));
    } catch (const NetworkError& error) {
        log->debug(error.what());
        throw APIError(error.what(), std::current_exception());
    }
    throw APIError("The picture could not be uploaded. Please try again later.");
}

}  // namespace corvane
