/*
 * Asks the backend for an address to upload to, puts the picture there with a PUT, and gives that
 * same address back once the storage has answered with success.
 */
#include "CorvaneSDK/Core/Services/FileUploadsService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/CorvaneLegacyAPI.hpp"
#include "Platform/Network/Network.hpp"

namespace corvane {

Async<std::string> FileUploadsService::upload(std::string image) {
    // Outside the try, so a failure to get the address reaches the caller as it was thrown.
    const std::string address = co_await CorvaneLegacyAPI().createPresignedUploadPost();
    HTTPRequest transfer{.url = address,
                         .method = "PUT",
                         .headers = {{"Content-Type", "image/jpeg"}},
                         .body = std::move(image)};
    try {
        const HTTPResponse stored = co_await network().send(std::move(transfer));
        if (stored.succeeded()) co_return address;
        log->debug("The file storage answered with status " + std::to_string(stored.status));
    } catch (const NetworkError& error) {
        log->debug(error.what());
        throw APIError(error.what(), std::current_exception());
    }
    throw APIError("The picture could not be uploaded. Please try again later.");
}

}  // namespace corvane
