/*
 * Runs all GraphQL subscriptions over one websocket and brings them back after a loss. Each
 * connection opens with connection_init, and subscriptions are started only once connection_ack
 * has come. Incoming text goes through receive, read and take to the handler, with long texts read
 * aside. The members have no lock; the work that runs aside gets copies and calls only the static
 * read.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/WebSocketTransport.hpp"

#include <algorithm>

#include "Platform/Values/UUID.hpp"

namespace corvane {

namespace {

constexpr auto category = "NativeSocket";
constexpr double reconnectionInterval = 0.5;
constexpr double afterRefusal = 5;  // long enough for new tokens to arrive first
constexpr std::size_t manyConnections = 50;

}  // namespace

WebSocketTransport::WebSocketTransport(const std::string& url, JSON payload, Delegate delegate)
    : payload(std::move(payload)),
      delegate(std::move(delegate)),
      socket(url,
             {.didConnect =
                  [this] {
                      // The member, not the parameter, is read at each connection, so a payload
                      // from updateConnectingPayload counts from the next one.
                      socket.write(
                          JSON::object({{"type", "connection_init"}, {"payload", this->payload}}).toString());
                      this->delegate.didConnect();
                  },
              .didReceive = [this](const std::string& text) { receive(text); },
              .didDisconnect =
                  [this](const std::string& reason) {
                      // Comes before the delegate is told, so that a delegate that calls
                      // pauseConnection cancels this timer. The other way round, the connection
                      // would return in spite of the pause.
                      reconnect(reconnectionInterval);
                      this->delegate.didDisconnect(reason);
                  }}) {}

void WebSocketTransport::pauseConnection() {
    reconnection.cancel();
    // Makes messages that are still being read count as outdated; receive compares this number
    // when they are done.
    ++connection;
    acknowledged = false;
    socket.disconnect();
}

void WebSocketTransport::resumeConnection() {
    reconnection.cancel();
    socket.connect();
}

void WebSocketTransport::reconnect(double seconds) {
    // Also cancels an earlier timer, so at most one reconnection is pending.
    pauseConnection();
    reconnection = mainQueue().timer(seconds, [this] { socket.connect(); });
}

// --- What the server says ---

struct WebSocketTransport::Message {
    std::string type = {}, id = {};
    std::optional<GraphQLResult> result = {};  // for the subscription with the id
    std::string problem = {};                  // why it can't be read
};

WebSocketTransport::Message WebSocketTransport::read(const std::string& text,
                                                     const Operations& operations) try {
    const JSON whole = JSON::parse(text);
    Message message{.type = std::string(whole["type"].text()), .id = std::string(whole["id"].text())};
    const auto operation = operations.find(message.id);
    // Other types, and ids that have no subscription, keep an empty result, and take then passes
    // nothing on.
    if ((message.type == "data" || message.type == "error") && operation != operations.end())
        message.result = queryResult(whole["payload"], *operation->second);
    return message;
} catch (const JSONError& error) {
    return {.problem = error.what()};
}

// A thousand matchups take a while to read, and the screen shall go on meanwhile. What comes after them waits its turn.
void WebSocketTransport::receive(const std::string& text) {
    constexpr std::size_t quicklyRead = 50'000;
    Operations operations;
    for (auto& [number, subscription] : subscriptions)
        operations[subscription.id] = subscription.request.operation;
    // Size alone doesn't decide: a short text that arrives while a long one is being read must
    // queue behind it, or it would overtake.
    if (beingRead == 0 && text.size() <= quicklyRead) return take(read(text, operations));

    ++beingRead;
    auto work = [text = std::make_shared<const std::string>(text), operations] {
        return read(*text, operations);
    };
    Task(this, [this, work, connection = connection]() -> Async<> {
        const Message message = co_await reading.run(work);
        // Counted down even if the message is then dropped; otherwise short texts would take the
        // detour from then on.
        --beingRead;
        if (connection == this->connection) take(message);
    });
}

void WebSocketTransport::take(const Message& message) {
    if (!message.problem.empty()) return log->debug("Unprocessed message: " + message.problem, category);
    if (message.type == "connection_ack") {
        acknowledged = true;
        refused = false;
        // Covers those that were begun while there was no connection as well as those that are
        // coming back.
        for (auto& [number, subscription] : subscriptions) start(subscription);
    } else if (message.type == "connection_error") {
        refuse();
    } else if (message.result) {
        // Searched again, because the subscription may have ended while its message was being
        // read.
        auto subscription =
            std::ranges::find_if(subscriptions, [&](auto& each) { return each.second.id == message.id; });
        if (subscription != subscriptions.end()) tell(subscription, *message.result);
    }
    // One that is "complete" has ended at the server only: it starts again with the next connection.
}

// The handler may end its subscription, and itself with it.
void WebSocketTransport::tell(Numbered::iterator subscription, const GraphQLResult& result) {
    // A copy, since stop removes the entry that holds the original while the call is still
    // running.
    auto handler = subscription->second.handler;
    handler(result);
}

void WebSocketTransport::refuse() {
    const GraphQLResult refusal = APIError({GraphQLError{"connection_error"}});
    reconnect(afterRefusal);
    if (!std::exchange(refused, true)) delegate.wasRefused();
    // Goes by number because handlers may add or remove entries, which could invalidate an
    // iterator. With 0, 1 and 2 begun and 1 ended, 1 is passed over.
    for (int number = 0; number < begun; number++)
        if (auto subscription = subscriptions.find(number); subscription != subscriptions.end())
            tell(subscription, refusal);
    delegate.didDisconnect("connection_error");
}

// --- Subscriptions ---

AnyCancellable WebSocketTransport::subscribe(GraphQLRequest request,
                                             std::function<void(const GraphQLResult&)> handler) {
    // Numbers aren't used again, so a late handle can't stop somebody else's subscription.
    int number = begun++;
    auto& subscription =
        subscriptions
            .emplace(number, Subscription{UUID::random().toString(), std::move(request), std::move(handler)})
            .first->second;
    if (acknowledged) start(subscription);
    log->debug("Start connection: " + subscription.request.name(), category);
    checkCount();
    // The handle holds the transport weakly and may outlive it.
    return AnyCancellable([weak = weakly(this), number] {
        if (auto self = weak.lock()) self->stop(number);
    });
}

void WebSocketTransport::start(const Subscription& subscription) {
    socket.write(
        JSON::object({{"id", subscription.id}, {"type", "start"}, {"payload", subscription.request.body()}})
            .toString());
}

void WebSocketTransport::stop(int number) {
    auto subscription = subscriptions.extract(number);
    if (!subscription) return;
    // Before the acknowledgement nothing was started on this connection, so there is nothing to
    // stop.
    if (acknowledged)
        socket.write(JSON::object({{"id", subscription.mapped().id}, {"type", "stop"}}).toString());
    log->debug("Close connection: " + subscription.mapped().request.name(), category);
    checkCount();
}

void WebSocketTransport::checkCount() const {
    // Only logs and refuses nothing: 50 pass quietly, 51 are reported.
    if (subscriptions.size() > manyConnections) log->error("Hasura connection count over 50", category);
    log->debug("Current connections: " + std::to_string(subscriptions.size()), category);
}

}  // namespace corvane
