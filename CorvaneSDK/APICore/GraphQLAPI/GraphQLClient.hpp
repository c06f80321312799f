#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/WebSocketTransport.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Async/Stream.hpp"

namespace corvane {

// Requests over HTTPS, subscriptions over the websocket.
class GraphQLClient {
 public:
    // Without an authentication service, requests carry no token. With one they go out in this player's name only.
    GraphQLClient(std::string apiBaseUrl, HTTPHeaders additionalHeaders,
                  std::shared_ptr<AuthenticationService> auth, std::optional<std::string> player,
                  std::shared_ptr<WebSocketTransport> webSocketTransport);

    Async<GraphQLData> perform(GraphQLRequest request) const;  // throws APIError

    // The subscription's events. One that the backend couldn't start is asked for again.
    AsyncStream<GraphQLResult> subscribe(const GraphQLRequest& request) const;

    const std::shared_ptr<WebSocketTransport> webSocketTransport;

 private:
    Async<GraphQLResult> send(const GraphQLRequest& request) const;
    Async<Tokens> tokensOfPlayer() const;

    Injected<LoggingService> log;
    std::string apiBaseUrl;
    HTTPHeaders additionalHeaders;
    std::shared_ptr<AuthenticationService> auth;
    const std::optional<std::string> player;
};

}  // namespace corvane
