/*
 * Keeps one websocket open and hands its events to a delegate. connect() creates the task and the
 * ping timer, and both last until disconnect() drops them, either for the caller or through end()
 * after a close or a missed pong. The connected flag turns true only once the socket has opened,
 * and both writing and pinging wait for it.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/NativeWebSocket.hpp"

namespace corvane {

namespace {

constexpr auto category = "NativeSocket";
constexpr double pingTime = 5;

// The address without its path.
std::string originOf(const std::string& url) {
    // The search for the path starts behind "://", at 3 + 3 = 6 for a scheme of three letters, or
    // it would stop at the scheme's own slashes. Without a path, find() gives npos and the whole
    // address is kept.
    return url.substr(0, url.find('/', url.find("://") + 3));
}

}  // namespace

NativeWebSocket::NativeWebSocket(std::string url, Delegate delegate)
    : url(std::move(url)), delegate(std::move(delegate)) {
    log->debug("init NativeSocket", category);
}

NativeWebSocket::~NativeWebSocket() {
    log->debug("deinit NativeSocket", category);
}

void NativeWebSocket::connect() {
    if (task) return;
    log->debug("Init socket", category);
    task = network().open({.url = url, .protocol = "graphql-ws", .headers = {{"Origin", originOf(url)}}},
                          {.opened =
                               [this](const std::string& protocol) {
                                   log->debug("WebSocket connected HTTPWSHeader.protocolName: " + protocol,
                                              category);
                                   // Set before the delegate is told, so that it can write() from
                                   // within didConnect.
                                   connected = true;
                                   delegate.didConnect();
                               },
                           .text = [this](const std::string& text) { delegate.didReceive(text); },
                           .data = [this](const std::string& data) { delegate.didReceive(data); },
                           .pong = [this] { awaitsPong = false; },
                           .ended =
                               [this](const std::string& reason) {
                                   log->debug("Websocket didCloseWith reason " + reason, category);
                                   end(reason);
                               }});
    pingTimer = mainQueue().repeating(pingTime, [this] { sendPing(); });
}

void NativeWebSocket::disconnect() {
    if (task) log->debug("Disconnect socket", category);
    pingTimer.cancel();
    task.reset();
    connected = awaitsPong = false;
}

void NativeWebSocket::write(std::string text) {
    if (connected) task->send(std::move(text));
}

void NativeWebSocket::sendPing() {
    if (!connected) return;
    // A ping sent at the 5 second tick and still unanswered at the 10 second tick ends the
    // connection.
    if (awaitsPong) {
        const std::string reason = "No answer to a ping";
        log->errorBreadcrumb("WebSocket pong error: " + reason, category);
        return end(reason);
    }
    awaitsPong = true;
    task->ping();
}

void NativeWebSocket::end(const std::string& reason) {
    // Clearing the state first lets the delegate call connect() from didDisconnect; with the task
    // still set, that call would return at once.
    disconnect();
    delegate.didDisconnect(reason);
}

}  // namespace corvane
