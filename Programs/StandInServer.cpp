// The competitions backend for hands-on use: start it, and point the game's settings at it.
#include <cstdio>
#include <exception>
#include <fstream>

#include "StandIn/LoopbackServer.hpp"
#include "StandIn/World.hpp"

using namespace standin;

namespace {

class Watched : public World {
 public:
    Answer answer(const HTTPRequest& request) override {
        std::size_t known = backend.calls.size();
        Answer given = World::answer(request);
        std::string what = backend.calls.size() > known ? backend.calls.back().name() : request.method;
        std::printf("%s %d\n", what.c_str(), given.response.status);
        return given;
    }
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(
            stderr,
            "Usage: %s PORT CERTIFICATE\nPORT 0 takes any free one. CERTIFICATE is the file that gets "
            "the root certificate which the game has to trust.\n",
            arguments[0]);
        return 2;
    }
    try {
        std::setvbuf(stdout, nullptr, _IOLBF, 0);
        CertificateAuthority authority;
        Watched world;
        Player& visitor = world.furnish();
        LoopbackServer server(world, authority.identityFor("localhost"),
                              static_cast<unsigned short>(std::stoi(arguments[1])));
        world.backend.address = "https://" + server.host();
        if (!(std::ofstream(arguments[2]) << authority.rootCertificate() << std::flush))
            throw std::runtime_error(std::string("Can't write ") + arguments[2]);
        std::printf(
            "Listening on %s\nThe code for every phone number is %s. %s has an account with money in it, "
            "others get a new one.\n",
            server.host().c_str(), world.identity.phoneCode.c_str(), visitor.phoneNumber.c_str());
        while (true) mainQueue().runUntil([] { return false; }, 3600);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
