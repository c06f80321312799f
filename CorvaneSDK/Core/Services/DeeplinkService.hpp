#pragma once

#include <functional>
#include <stdexcept>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "CorvaneSDK/Core/Models/Deeplink.hpp"
#include "Platform/Async/Async.hpp"

namespace corvane {

// Why there is no link to share; the text is the host's own where it comes from there.
struct DeeplinkProviderError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Where a link leads, on whatever site it is.
std::optional<CorvaneFlow> flowOf(const DeeplinkType& link);

// Where links of the service's web site lead, and how players get links to share.
class DeeplinkService {
 public:
    // Turns a link on the web site into the one that is shared; the host's.
    std::function<Async<std::string>(std::string webLink)> deeplinkProvider;

    std::optional<CorvaneFlow> navigation(const URL& url) const;
    Async<std::string> makeDeeplink(DeeplinkType link) const;  // throws DeeplinkProviderError
};

}  // namespace corvane
