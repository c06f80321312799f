#pragma once

#include <memory>
#include <string>

#include "Platform/Network/HTTP.hpp"
#include "Platform/Network/WebSocket.hpp"

namespace standin {

using namespace platform;

// What comes back for a request, and the faults that a server can add to it.
struct Answer {
    HTTPResponse response = {};
    double delay = 0;  // seconds
    bool cut = false;  // the request did its work, but the connection dies instead of an answer
};

// The server's end of a websocket.
class Line {
 public:
    virtual ~Line() = default;

    virtual void send(std::string text) = 0;
    virtual void close(std::string reason = "") = 0;
    virtual void cut() = 0;   // without a farewell
    virtual void mute() = 0;  // stays open, but nothing comes back any more, not even the answer to a ping
};

// A server's inside. The same one is reached over real sockets (LoopbackServer) or without any
// (InMemoryNetwork). Everything runs on the main queue.
class Site {
 public:
    virtual ~Site() = default;

    virtual Answer answer(const HTTPRequest& request) = 0;

    // Refuses a websocket by returning false.
    virtual bool welcome(const std::shared_ptr<Line>&, const WebSocketRequest&) { return false; }
    virtual void receive(Line&, const std::string& /*text*/) {}
    virtual void left(Line&) {}
};

}  // namespace standin
