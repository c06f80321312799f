#pragma once

#include <memory>

#include "Platform/Network/WebSocket.hpp"

namespace platform {

class SocketThread;

// All websockets of the program, on one thread of their own.
class Sockets {
 public:
    Sockets();
    ~Sockets();

    std::unique_ptr<WebSocket> open(WebSocketRequest request, WebSocket::Events events);

 private:
    std::unique_ptr<SocketThread> thread;
};

}  // namespace platform
