#pragma once

#include <memory>

#include "Platform/Async/Async.hpp"
#include "Platform/Network/HTTP.hpp"
#include "Platform/Network/WebSocket.hpp"

namespace platform {

// The program's only way out of the machine.
//
//     auto answer = co_await network().send({.url = "https://example.org/prices"});
//
// A test puts another network in its place, and then the whole run depends on nothing but the test clock.
class Network {
 public:
    virtual ~Network() = default;

    // Throws NetworkError. Once sent, a request is finished even when nobody waits for it any more.
    virtual Async<HTTPResponse> send(HTTPRequest request) = 0;
    virtual std::unique_ptr<WebSocket> open(WebSocketRequest request, WebSocket::Events events) = 0;

    // Whether there is a way out: the verdict at once, then each change of the machine's links, equal ones
    // too.
    virtual Publisher<bool> connected() = 0;
};

Network& network();

void useNetwork(std::shared_ptr<Network> network);

}  // namespace platform
