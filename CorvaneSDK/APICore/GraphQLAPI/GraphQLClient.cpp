#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLClient.hpp"

#include <algorithm>

namespace corvane {

GraphQLClient::GraphQLClient(std::string apiBaseUrl, HTTPHeaders additionalHeaders,
                             std::shared_ptr<AuthenticationService> auth,
                             std::shared_ptr<WebSocketTransport> webSocketTransport)
    : webSocketTransport(std::move(webSocketTransport)),
      apiBaseUrl(std::move(apiBaseUrl)),
      additionalHeaders(std::move(additionalHeaders)),
      auth(std::move(auth)) {}

Async<GraphQLData> GraphQLClient::perform(GraphQLRequest request) const {
    const GraphSchema::Operation& operation = *request.operation;
    JSON answer;
    try {
        answer = co_await send(std::move(request));
    } catch (...) {
        throw transportError(std::current_exception());
    }
    co_return queryResult(std::move(answer), operation).value();
}

// Bodies hold tokens, payment secrets and people's data: the log gets only name, status and size.
Async<JSON> GraphQLClient::send(GraphQLRequest request) const {
    HTTPHeaders headers = additionalHeaders;
    headers["Content-Type"] = "application/json";
    if (auth) headers["Authorization"] = "Bearer " + (co_await auth->refreshTokensIfNeeded()).idToken;

    log->debug("Outgoing request: " + request.name(), "GraphRequest");
    auto response = co_await network().send({
        .url = apiBaseUrl,
        .method = "POST",
        .headers = std::move(headers),
        .body = request.body().toString(),
        .onlyReads = request.operation->kind == GraphSchema::Operation::Kind::query,
    });
    log->debug(request.name() + " " + std::to_string(response.status) +
                   " Data: " + std::to_string(response.body.size()) + " bytes",
               "GraphQLResponse");

    if (!response.succeeded()) throw ResponseCodeError(response.status, std::move(response.body));
    co_return JSON::parse(response.body);
}

// --- Subscriptions ---

namespace {

constexpr double untilNextStart = 1;

class LiveSubscription {
 public:
    LiveSubscription(std::shared_ptr<WebSocketTransport> transport, GraphQLRequest request,
                     AsyncStream<GraphQLResult>::Feed feed)
        : transport(std::move(transport)), request(std::move(request)), feed(std::move(feed)) {}

    void start() {
        task = transport->subscribe(request, [this](const GraphQLResult& result) { handle(result); });
    }

 private:
    void handle(const GraphQLResult& result) {
        if (!result && std::ranges::any_of(result.error().errors(),
                                           [](auto& error) { return error.code == "start-failed"; }))
            restart = mainQueue().timer(untilNextStart, [this] { start(); });
        else
            feed.yield(result);
    }

    std::shared_ptr<WebSocketTransport> transport;
    GraphQLRequest request;
    AsyncStream<GraphQLResult>::Feed feed;
    AnyCancellable task;
    AnyCancellable restart;
};

}  // namespace

AsyncStream<GraphQLResult> GraphQLClient::subscribe(const GraphQLRequest& request) const {
    return AsyncStream<GraphQLResult>([&](auto feed) {
        auto live = std::make_shared<LiveSubscription>(webSocketTransport, request, feed);
        live->start();
        feed.onTermination([live] {});
    });
}

}  // namespace corvane
