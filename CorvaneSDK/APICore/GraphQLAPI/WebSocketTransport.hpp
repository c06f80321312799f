#pragma once

#include <map>
#include <optional>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLRequest.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/NativeWebSocket.hpp"
#include "Platform/Async/SerialWork.hpp"

namespace corvane {

// Live subscriptions over one websocket, in the sub-protocol "graphql-ws". A lost connection comes back by
// itself, and with it every subscription under the same id.
class WebSocketTransport : public Object {
 public:
    struct Delegate {
        std::function<void()> didConnect;
        // The server doesn't take the payload. Told once, until it has taken one again.
        std::function<void()> wasRefused;
        std::function<void(const std::string& reason)> didDisconnect;  // not when it was paused
    };

    // The payload introduces each new connection; it carries what the headers of a request do.
    WebSocketTransport(const std::string& url, JSON payload, Delegate delegate);

    void pauseConnection();
    void resumeConnection();
    void updateConnectingPayload(JSON next) { payload = std::move(next); }

    bool isConnected() const { return socket.isConnected(); }

    // Nothing reaches the handler once the handle is released.
    [[nodiscard]] AnyCancellable subscribe(GraphQLRequest request,
                                           std::function<void(const GraphQLResult&)> handler);

 private:
    struct Subscription {
        std::string id;
        GraphQLRequest request;
        std::function<void(const GraphQLResult&)> handler;
    };
    using Numbered = std::map<int, Subscription>;  // in the order in which they began

    void receive(const std::string& text);
    struct Message;
    using Operations = std::map<std::string, const GraphSchema::Operation*>;  // by the subscription's id
    static Message read(const std::string& text, const Operations& operations);
    void take(const Message& message);
    void tell(Numbered::iterator subscription, const GraphQLResult& result);
    void refuse();
    void reconnect(double seconds);

    void start(const Subscription& subscription);
    void stop(int number);
    void checkCount() const;

    Injected<LoggingService> log;
    JSON payload;
    Delegate delegate;
    NativeWebSocket socket;
    SerialWork reading;
    int beingRead = 0;
    int connection = 0;         // what came over an older one doesn't count any more
    bool acknowledged = false;  // the server has accepted the payload
    bool refused = false;       // and this is the last that it has said of one
    Numbered subscriptions;
    int begun = 0;
    AnyCancellable reconnection;
};

}  // namespace corvane
