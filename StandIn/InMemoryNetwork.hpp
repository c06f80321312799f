#pragma once

#include <map>
#include <vector>

#include "Platform/Async/Continuation.hpp"
#include "Platform/Network/Network.hpp"
#include "StandIn/Site.hpp"

namespace standin {

// Reaches sites without sockets, threads or real time: with the test clock a whole run is the same for the
// same seed.
//
//     auto world = std::make_shared<InMemoryNetwork>();
//     world->add("api.example.org", backend);
//     useNetwork(world);
class InMemoryNetwork : public Network, public std::enable_shared_from_this<InMemoryNetwork> {
 public:
    void add(const std::string& host, Site& site) { sites[host] = &site; }
    void remove(const std::string& host);  // its websockets die, as in a restart of the server

    // Nobody can be reached, and every open websocket dies.
    void goOffline();
    void goOnline() { online.send(true); }
    // The machine's network address is another one: whatever was open or under way dies.
    void changeAddress();

    // The program has died with its ends of all connections: nothing reaches it any more.
    void abandonProgram();

    double latency = 0.02;  // seconds each way, of which chance takes up to half away

    Async<HTTPResponse> send(HTTPRequest request) override;
    std::unique_ptr<WebSocket> open(WebSocketRequest request, WebSocket::Events events) override;
    Publisher<bool> connected() override { return online; }

 private:
    class Wire;
    class Socket;

    void deliver(const HTTPRequest& request, const Continuation<HTTPResponse>& answer);
    void cutWires(const std::function<bool(const Wire&)>& which);
    double travelTime() const;
    Site* siteAt(const std::string& url, std::string_view scheme) const;

    std::map<std::string, Site*> sites;
    CurrentValueSubject<bool> online{true};
    int address = 0;
    std::vector<std::weak_ptr<Wire>> wires;
};

}  // namespace standin
