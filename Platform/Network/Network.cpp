/*
 * Holds the way to the network that the whole process shares. Callers get it from network(), which
 * prefers the one set by useNetwork() and otherwise gives the real one, where requests, websockets
 * and link changes each have their own helper.
 */
#include "Platform/Network/Network.hpp"

#include <strings.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Network/Links.hpp"
#include "Platform/Network/Sockets.hpp"
#include "Platform/Network/Transfers.hpp"

namespace platform {

// Neither of "Content-Type" and "content-type" comes before the other, so a map takes them for one
// key.
bool HeaderNameOrder::operator()(const std::string& a, const std::string& b) const {
    return strcasecmp(a.c_str(), b.c_str()) < 0;
}

namespace {

class Internet : public Network {
 public:
    Async<HTTPResponse> send(HTTPRequest request) override {
        auto start = [&](Continuation<HTTPResponse> answer) {
            transfers.start(std::move(request), std::move(answer));
        };
        // Awaited here rather than passed on, because start refers to the request in this
        // coroutine's frame.
        co_return co_await withContinuation<HTTPResponse>(start);
    }
    std::unique_ptr<WebSocket> open(WebSocketRequest request, WebSocket::Events events) override {
        return sockets.open(std::move(request), std::move(events));
    }
    Publisher<bool> connected() override { return links.connected(); }

 private:
    Transfers transfers;
    Sockets sockets;
    Links links;
};

struct OtherNetwork {
    std::shared_ptr<Network> network;
};

}  // namespace

Network& network() {
    auto& other = process().part<OtherNetwork>().network;
    return other ? *other : process().part<Internet>();
}

// An empty pointer brings the real network back. References from network() don't keep a replaced
// one alive.
void useNetwork(std::shared_ptr<Network> network) {
    process().part<OtherNetwork>().network = std::move(network);
}

}  // namespace platform
