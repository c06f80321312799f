#pragma once

#include <functional>
#include <string>

#include "Platform/Network/HTTP.hpp"

namespace platform {

struct WebSocketRequest {
    std::string url;  // wss only
    std::string protocol = {};
    HTTPHeaders headers = {};
    double timeLimit = 60;  // until it is open
};

// One connection, from its request to its end. Releasing it closes it, and nothing arrives afterwards.
class WebSocket {
 public:
    // All of them run on the main queue.
    struct Events {
        std::function<void(const std::string& protocol)> opened = {};
        std::function<void(const std::string& text)> text = {};
        std::function<void(const std::string& data)> data = {};
        std::function<void()> pong = {};  // something has arrived since the ping
        // The last event, and the only one when the connection couldn't be made.
        std::function<void(const std::string& reason)> ended = {};
    };

    virtual ~WebSocket() = default;

    virtual void send(std::string text) = 0;
    virtual void ping() = 0;
};

}  // namespace platform
