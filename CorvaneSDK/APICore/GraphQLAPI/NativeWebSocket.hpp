#pragma once

#include <functional>
#include <memory>
#include <string>

#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Network/Network.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

// One websocket address that can be connected again and again. Every 5 seconds it makes sure that somebody is
// still there.
class NativeWebSocket {
 public:
    struct Delegate {
        std::function<void()> didConnect;
        std::function<void(const std::string& text)> didReceive;
        std::function<void(const std::string& reason)> didDisconnect;  // not when disconnect() was called
    };

    NativeWebSocket(std::string url, Delegate delegate);
    ~NativeWebSocket();

    void connect();  // does nothing when there is a connection or one in the making
    void disconnect();
    bool isConnected() const { return connected; }

    void write(std::string text);  // dropped while there is no connection

 private:
    void sendPing();
    void end(const std::string& reason);

    Injected<LoggingService> log;
    std::string url;
    Delegate delegate;
    std::unique_ptr<WebSocket> task;
    bool connected = false;
    bool awaitsPong = false;
    AnyCancellable pingTimer;
};

}  // namespace corvane
