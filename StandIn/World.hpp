#pragma once

#include "StandIn/Backend/IdentityService.hpp"
#include "StandIn/InMemoryNetwork.hpp"

namespace standin {

// Everything that the program meets outside: backend, identity service, and a place for uploaded pictures. In a test's
// fixture it also takes the network's place, so that nothing real is touched:
//
//     struct JoiningTest : FreshProgram {
//         standin::World world;
//         standin::Player& ann = world.backend.add({.username = "ann"});
//     };
//
// Over real sockets, a LoopbackServer shows the same world.
class World : public Site {
 public:
    static constexpr auto host = "standin.example.org";

    World();
    ~World() override { network->remove(host); }

    // Tournaments and players to beat, for those who come to look around. Gives the player who may sign in.
    Player& furnish();

    Backend backend;
    IdentityService identity{backend};
    std::map<std::string, HTTPResponse> files;  // by path
    const std::shared_ptr<InMemoryNetwork> network = std::make_shared<InMemoryNetwork>();

    // --- Who answers for what ---

    Answer answer(const HTTPRequest& request) override;
    bool welcome(const std::shared_ptr<Line>& line, const WebSocketRequest& request) override {
        return backend.welcome(line, request);
    }
    void receive(Line& line, const std::string& text) override { backend.receive(line, text); }
    void left(Line& line) override { backend.left(line); }
};

}  // namespace standin
