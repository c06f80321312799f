// The competitions backend for hands-on use. It writes the settings with which the game finds it into a folder, and
// says how to start the game with them.
#include <cstdio>
#include <exception>
#include <filesystem>

#include "Platform/Storage/Files.hpp"
#include "StandIn/LoopbackServer.hpp"
#include "StandIn/World.hpp"

using namespace standin;
namespace fs = std::filesystem;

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

void writeSettings(const fs::path& folder, const std::string& host, const std::string& rootCertificate,
                   const std::string& geoPacket) {
    fs::create_directories(folder);
    replaceFile(folder / "root.pem", rootCertificate);
    JSON place = JSON::object({{"latitude", 40.83}, {"longitude", -73.93}});
    const JSON settings = JSON::object({{"CORVANE_API_URL", host},
                                        {"CORVANE_API_KEY", "stand-in"},
                                        {"CORVANE_ENVIRONMENT", "ENV_DEV"},
                                        {"CORVANE_URL_SCHEME", "diamondel"},
                                        {"CORVANE_LOG_LEVEL", "DEBUG"},
                                        {"trustedRoot", (folder / "root.pem").string()},
                                        {"deviceLocation", place},
                                        {"geolocationPacket", geoPacket}});
    for (const char* program : {"Diamondel", "HostExample"}) {
        fs::create_directories(folder / program);
        replaceFile(folder / program / "settings.json", settings.toPrettyString());
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "Usage: %s FOLDER\n", arguments[0]);
        return 2;
    }
    try {
        std::setvbuf(stdout, nullptr, _IOLBF, 0);
        CertificateAuthority authority;
        Watched world;
        LoopbackServer server(world, authority.identityFor("localhost"));
        world.backend.address = "https://" + server.host();
        const Player& visitor = world.furnish();
        world.backend.letRivalsPlay();

        fs::path folder = fs::absolute(arguments[1]);
        writeSettings(folder, server.host(), authority.rootCertificate(), world.backend.goodGeoPacket);
        const std::string host = server.host();
        std::printf("Listening on %s. Play against it with\n\n", host.c_str());
        for (const std::string& program : {std::string("Diamondel"), "HostExample " + host})
            std::printf("    XDG_DATA_HOME='%s' CORVANE_AUTH_DOMAIN=%s build/%s\n", folder.c_str(),
                        host.c_str(), program.c_str());
        std::printf(
            "\nThe code for every phone number is %s. %s has an account with money in it, others get a new "
            "one.\n%s\n",
            world.identity.phoneCode.c_str(), visitor.phoneNumber.c_str(), Backend::identityHelp);
        while (true) mainQueue().runUntil([] { return false; }, 3600);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
