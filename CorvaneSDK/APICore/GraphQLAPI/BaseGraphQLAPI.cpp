#include "CorvaneSDK/APICore/GraphQLAPI/BaseGraphQLAPI.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLClient.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/LiveConnection.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Values/URL.hpp"

namespace corvane {

namespace {

constexpr auto category = "GraphQLTransport";
constexpr auto playerHasLeft = "The player has signed out.";
constexpr double untilNewTokensCount = 2;
constexpr double betweenLooksAtTheSocket = 1;
constexpr double longestPause = 30;

HTTPHeaders headersOf(const BaseGraphQLAPI::Settings& settings) {
    HTTPHeaders headers{{"sdkVersion", settings.sdkVersion}, {"deviceOS", "iOS"}};
    headers.insert(settings.additionalHeaders.begin(), settings.additionalHeaders.end());
    return headers;
}

std::string textOf(bool value) {
    return value ? "true" : "false";
}

bool isAddress(const std::string& text, std::string_view scheme) {
    auto url = URL::parse(text);
    return url && url->scheme() == scheme && !url->host().empty();
}

}  // namespace

BaseGraphQLAPI::BaseGraphQLAPI(Settings settings, std::shared_ptr<AuthenticationService> auth)
    : settings(std::move(settings)), auth(std::move(auth)) {}

void BaseGraphQLAPI::init() {
    if (settings.requiresAuthentication) {
        auth->userId.publisher()
            .sink([this](auto& id) {
                if (!player) player = id;
                hasPlayerLeft |= player != id;
            })
            .store(cancellables);
        auth->currentTokens.publisher()
            .removeDuplicates()
            .sink([this](auto& tokens) { tokensDidChange(tokens); })
            .store(cancellables);
    }
    notificationCentre()
        .publisher(Notification::sceneWillEnterForeground)
        .sink([this] { willEnterForeground(); })
        .store(cancellables);
    notificationCentre()
        .publisher(Notification::sceneDidEnterBackground)
        .sink([this] { didEnterBackground(); })
        .store(cancellables);
    log->debug("Client service created, authenticated: " + textOf(settings.requiresAuthentication), category);
}

// Streams that are still read keep the transport, but nobody would tell it any more that its player has left.
BaseGraphQLAPI::~BaseGraphQLAPI() {
    if (auto transport = webSocketTransport.lock()) transport->pauseConnection();
    log->debug("Client service ended, authenticated: " + textOf(settings.requiresAuthentication), category);
}

// --- The client ---

Async<BaseGraphQLAPI::Client> BaseGraphQLAPI::client() {
    return initActor.run([weak = weakly(this), auth = settings.requiresAuthentication ? auth : nullptr]() {
        return [](auto weak, auto auth) -> Async<Client> {
            if (auth) {
                auto tokens = valuesOf(auth->currentTokens.publisher());
                while (auto current = co_await tokens.next())
                    if (*current) break;
            }
            auto self = weak.lock();
            co_return self ? self->makeClient() : nullptr;
        }(weak, auth);
    });
}

BaseGraphQLAPI::Client BaseGraphQLAPI::makeClient() {
    log->debug("Initializing the client, authenticated: " + textOf(settings.requiresAuthentication),
               category);
    if (!isAddress(settings.apiBaseUrl, "https") || !isAddress(settings.webSocketBaseURL, "wss")) {
        log->error("The backend's addresses are missing or wrong", category);
        return nullptr;
    }
    WebSocketTransport::Delegate delegate{
        .didConnect =
            [log = log, wasConnected = false]() mutable {
                liveConnection().hasBegun();
                const bool isBack = std::exchange(wasConnected, true);
                log->debug(isBack ? "Web socket did reconnect" : "Web socket did connect", category);
            },
        // As over HTTPS: another try with new tokens, if it was for them.
        .wasRefused =
            [auth = settings.requiresAuthentication ? auth : nullptr] {
                if (auth && auth->currentTokens.value())
                    auth->tokensWereRefused(*auth->currentTokens.value());
            },
        .didDisconnect =
            [weak = weakly(this)](const std::string& reason) {
                if (auto self = weak.lock()) self->webSocketDidDisconnect(reason);
            },
    };
    auto transport = make<WebSocketTransport>(
        settings.webSocketBaseURL, webSocketPayload(auth->currentTokens.value()), std::move(delegate));
    transport->resumeConnection();
    webSocketTransport = transport;
    return std::make_shared<GraphQLClient>(settings.apiBaseUrl, headersOf(settings),
                                           settings.requiresAuthentication ? auth : nullptr, player,
                                           transport);
}

// A websocket has no headers of its own after the first request: they travel in its first message.
JSON BaseGraphQLAPI::webSocketPayload(const std::optional<Tokens>& tokens) const {
    HTTPHeaders headers = headersOf(settings);
    if (settings.requiresAuthentication && tokens)
        headers.emplace("Authorization", "Bearer " + tokens->idToken);
    std::vector<JSON::Field> fields;
    for (auto& [name, value] : headers) fields.emplace_back(name, value);
    return JSON::object({{"headers", JSON::object(std::move(fields))}});
}

// A question may wait for the sign-in. A change may not: whoever comes next hasn't asked for it.
Async<GraphQLData> BaseGraphQLAPI::perform(GraphQLRequest request) {
    const bool isChange = request.operation->kind == GraphSchema::Operation::Kind::mutation;
    if (settings.requiresAuthentication && isChange && !auth->currentTokens.value())
        throw APIError("Please sign in first.");
    auto client = co_await this->client();
    if (!client) throw APIError("The GraphQL client could not be created.");
    if (hasPlayerLeft) throw APIError(playerHasLeft);
    co_return co_await client->perform(std::move(request));
}

// --- Tokens and the app's comings and goings ---

void BaseGraphQLAPI::refreshTokens() {
    if (!settings.requiresAuthentication) return;
    Task<> refreshing([auth = auth]() -> Async<> {
        // Who is waiting for tokens is told through currentTokens; a failure meets the next request.
        try {
            co_await auth->refreshTokensIfNeeded();
        } catch (const std::exception&) {
        }
    });
}

// The websocket goes with its player: it closes when he signs out, and greets the server anew with new
// tokens.
void BaseGraphQLAPI::tokensDidChange(const std::optional<Tokens>& tokens) {
    resuming.cancel();
    auto transport = webSocketTransport.lock();
    if (!transport) return;
    transport->pauseConnection();
    if (!tokens) return;
    transport->updateConnectingPayload(webSocketPayload(tokens));
    log->debug("updating websocket headers ...", category);
    resuming = mainQueue().timer(untilNewTokensCount, [this] { resumeWebSocket(); });
}

// What is still at work for a player who has left stays silent, whoever signs in next.
void BaseGraphQLAPI::resumeWebSocket() {
    if (settings.requiresAuthentication && (!auth->currentTokens.value() || hasPlayerLeft)) return;
    if (auto transport = webSocketTransport.lock()) transport->resumeConnection();
}

void BaseGraphQLAPI::willEnterForeground() {
    log->debug("Did enter foreground, refreshing tokens", category);
    resumeWebSocket();
    refreshTokens();
}

void BaseGraphQLAPI::didEnterBackground() {
    log->debug("Entered Background", category);
    resuming.cancel();
    if (auto transport = webSocketTransport.lock()) transport->pauseConnection();
}

void BaseGraphQLAPI::webSocketDidDisconnect(const std::string& reason) {
    log->debug("Web socket disconnected, Error: " + reason, category);
    liveConnection().hasEnded();
    refreshTokens();
}

// --- Live data ---

Task<> BaseGraphQLAPI::subscribe(GraphQLRequest subscription, Yield yield) {
    return Task<>(
        [weak = weakly(this), subscription = std::move(subscription), yield = std::move(yield)]() -> Async<> {
            Client client;
            if (auto self = weak.lock()) client = co_await self->client();
            if (!client) co_return;
            auto events = client->subscribe(subscription);
            while (auto event = co_await events.next()) yield(*event);
        });
}

Task<> BaseGraphQLAPI::follow(Trigger trigger) {
    return Task<>(
        [weak = weakly(this), trigger = std::move(trigger)] { return followTrigger(weak, trigger); });
}

// Holds the service only while it uses it, so an open stream doesn't keep a signed-out player's service
// alive.
Async<> BaseGraphQLAPI::followTrigger(std::weak_ptr<BaseGraphQLAPI> weak, const Trigger& trigger) {
    auto fetch = [&weak, &trigger]() -> Async<std::optional<GraphQLResult>> {
        auto self = weak.lock();
        if (!self) co_return std::nullopt;
        try {
            co_return co_await self->perform(trigger.query());
        } catch (const APIError& error) {
            co_return error;
        }
    };

    Client client;
    if (auto self = weak.lock()) client = co_await self->client();
    if (!client) co_return trigger.finish();

    // Nothing is lost when the first one fails: the next event fetches again.
    if (auto first = co_await fetch(); first && *first) co_await trigger.yield(*first);
    while (!weak.expired() && !client->webSocketTransport->isConnected()) {
        if (weak.lock()->hasPlayerLeft) {
            co_await trigger.yield(APIError(playerHasLeft));  // somebody may still wait for the first result
            co_return trigger.finish();
        }
        if (!co_await sleepFor(betweenLooksAtTheSocket)) co_return;
    }

    // An event comes only once, so what it tells of is fetched until it arrives. A failure is told once, too.
    auto fetchUntilItArrives = [&fetch, &trigger]() -> Async<> {
        for (double pause = 1;; pause = std::min(2 * pause, longestPause)) {
            const auto renewed = co_await fetch();
            if (!renewed) co_return;
            if (*renewed || pause == 1) co_await trigger.yield(*renewed);
            const bool wasUnderstood = *renewed || renewed->error().kind() == APIError::Kind::graphQL;
            if (wasUnderstood || !co_await sleepFor(pause)) co_return;
        }
    };

    auto events = client->subscribe(trigger.subscription);
    while (auto event = co_await events.next()) {
        if (*event) {
            co_await fetchUntilItArrives();
        } else if (event->error().errorDescription().find("connection_error") != std::string::npos) {
            if (auto self = weak.lock()) self->recoverTokens();
        } else {
            co_await trigger.yield(*event);
        }
    }
}

void BaseGraphQLAPI::recoverTokens() {
    log->error("Websocket jwt expired error caught", category);
    mainQueue().after(untilNewTokensCount, [weak = weakly(this)] {
        if (auto self = weak.lock()) self->refreshTokens();
    });
}

}  // namespace corvane
