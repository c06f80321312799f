#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLClient.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "Platform/Async/Background.hpp"

namespace corvane {

GraphQLClient::GraphQLClient(std::string apiBaseUrl, HTTPHeaders additionalHeaders,
                             std::shared_ptr<AuthenticationService> auth, std::optional<std::string> player,
                             std::shared_ptr<WebSocketTransport> webSocketTransport)
    : webSocketTransport(std::move(webSocketTransport)),
      apiBaseUrl(std::move(apiBaseUrl)),
      additionalHeaders(std::move(additionalHeaders)),
      auth(std::move(auth)),
      player(std::move(player)) {}

// How long a token is good is for the backend to say, whatever this device's clock shows. A request whose token it
// refused has done nothing, so it may go out again with a new one.
Async<GraphQLData> GraphQLClient::perform(GraphQLRequest request) const {
    std::optional<GraphQLResult> result;
    try {
        result = co_await send(request);
        if (auth && !*result && tokenWasRefused(result->error())) result = co_await send(request);
    } catch (...) {
        throw transportError(std::current_exception());
    }
    co_return result->value();
}

// What one player has begun isn't finished in another's name.
Async<Tokens> GraphQLClient::tokensOfPlayer() const {
    Tokens tokens = co_await auth->refreshTokensIfNeeded();
    if (auth->userId.value() != player) throw APIError("Another player has signed in.");
    co_return tokens;
}

// Bodies hold tokens, payment secrets and people's data: the log gets only name, status and size.
Async<GraphQLResult> GraphQLClient::send(const GraphQLRequest& request) const {
    HTTPHeaders headers = additionalHeaders;
    headers["Content-Type"] = "application/json";
    std::optional<Tokens> tokens;
    if (auth) {
        tokens = co_await tokensOfPlayer();
        headers["Authorization"] = "Bearer " + tokens->idToken;
    }

    log->debug("Outgoing request: " + request.name(), "GraphRequest");
    const double askedAt = mainQueue().now();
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
    learnBackendsTime(response, mainQueue().now() - askedAt);

    if (!response.succeeded()) throw ResponseCodeError(response.status, std::move(response.body));
    // A player's matchups may come as megabytes, and the screen shall go on meanwhile.
    auto result = co_await inBackground([body = std::move(response.body), &operation = *request.operation] {
        return queryResult(JSON::parse(body), operation);
    });
    if (tokens && !result && tokenWasRefused(result.error())) auth->tokensWereRefused(*tokens);
    co_return result;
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
