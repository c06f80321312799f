#pragma once

#include <memory>
#include <string>

#include "StandIn/Certificates.hpp"
#include "StandIn/Site.hpp"

namespace standin {

// A site on this machine's own address: HTTPS and secure websockets on any free port. It works in short turns
// of the main queue, so whoever waits for an answer must keep that running.
class LoopbackServer {
 public:
    LoopbackServer(Site& site, const Identity& identity, unsigned short port = 0);
    ~LoopbackServer();  // every connection dies

    unsigned short port() const;
    std::string host() const { return "localhost:" + std::to_string(port()); }

 private:
    class Listener;
    std::unique_ptr<Listener> listener;
};

}  // namespace standin
