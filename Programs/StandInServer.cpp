// The competitions backend for hands-on use. It furnishes two homes, so that friends can meet on one computer, and says
// how to start programs in them.
#include <cstdio>
#include <exception>
#include <filesystem>

#include "Platform/Storage/Files.hpp"
#include "StandIn/LoopbackServer.hpp"
#include "StandIn/World.hpp"

using namespace standin;
namespace fs = std::filesystem;

namespace {

// Prints a line for each request while the world answers it as usual.
class Watched : public World {
 public:
    Answer answer(const HTTPRequest& request) override {
        // Counted before the world answers, since that is when a call is added. If the number has
        // grown, the line names the latest call; otherwise only the HTTP method is known.
        std::size_t known = backend.calls.size();
        Answer given = World::answer(request);
        std::string what = backend.calls.size() > known ? backend.calls.back().name() : request.method;
        std::printf("%s %d\n", what.c_str(), given.response.status);
        return given;
    }
};

// Whatever program starts there gets the settings, unless it has them from this backend. It reads them under its bundle's
// identifier, or else under its own name.
constexpr auto start = R"sh(
# Usage: start PROGRAM [ARGUMENT]...
home=$(dirname "$(realpath "$0")")
program=$(realpath "$(command -v "$1")")
name=$(basename "$program")
folder=$(dirname "$program")
until [ -d "$folder/Resources" ] || [ "$folder" = / ]; do folder=$(dirname "$folder"); done
identifier=$(sed -nz 's|.*<key>CFBundleIdentifier</key>\s*<string>\([^<]*\)<.*|\1|p' \
    "$folder/Resources/$name/Info.plist" 2>/dev/null)
settings=$home/${identifier:-$name}/settings.json
[ "$settings" -nt "$home/settings.json" ] || install -D -m 600 "$home/settings.json" "$settings"
export XDG_DATA_HOME="$home" XDG_CONFIG_HOME="$home/config" XDG_CACHE_HOME="$home/caches"
exec "$@"
)sh";

// Writes everything a program needs to find and trust this server. The script takes the folder it
// lies in for the home, so it has to stay beside the settings. The folder should be absolute,
// because its path goes into the settings and programs may start from anywhere.
void furnishHome(const fs::path& folder, const std::string& host, const std::string& rootCertificate,
                 const std::string& geoPacket) {
    fs::create_directories(folder);
    replaceFile(folder / "root.pem", rootCertificate);
    const JSON place = JSON::object({{"latitude", 40.83}, {"longitude", -73.93}});
    const JSON settings = JSON::object({{"CORVANE_API_URL", host},
                                        {"CORVANE_API_KEY", "stand-in"},
                                        {"CORVANE_ENVIRONMENT", "ENV_DEV"},
                                        {"CORVANE_URL_SCHEME", "diamondel"},
                                        {"CORVANE_LOG_LEVEL", "DEBUG"},
                                        {"trustedRoot", (folder / "root.pem").string()},
                                        {"deviceLocation", place},
                                        {"geolocationPacket", geoPacket},
                                        {"keychain", folder.string()}});
    // Writing it anew on each run makes it newer than the copies that programs have, so the script
    // replaces them with the present host. Until the next run a copy that a program has changed
    // stays.
    replaceFile(folder / "settings.json", settings.toPrettyString());
    // The interpreter line must be the very first in the file. The script text begins with a line
    // break, which ends the export line before it. The host goes in without quotes, so it must
    // hold no spaces.
    replaceFile(folder / "start",
                "#!/bin/sh\nexport CORVANE_AUTH_DOMAIN=" + host + " CORVANE_WEB_HOST=" + host + start);
    // Without the right to execute, the command printed by main couldn't be run. Nobody but the
    // owner gets any rights.
    fs::permissions(folder / "start", fs::perms::owner_all);
}

}  // namespace

int main(int count, char** arguments) {
    // A leading dash is taken for an option, so "--help" shows the usage and doesn't become a
    // folder.
    if (count != 2 || arguments[1][0] == '-') {
        std::fprintf(stderr,
                     "Usage: %s FOLDER\n"
                     "In the folder, which need not exist, it furnishes homes for two players: "
                     "their settings, and later what their games store.\n",
                     arguments[0]);
        return 2;
    }
    try {
        // Must come before the first output. Each line then appears at once, also when the output
        // goes to a file or a pipe.
        std::setvbuf(stdout, nullptr, _IOLBF, 0);
        // The same authority signs the server's identity and gives the root certificate for the
        // homes; with another one, programs would refuse the connection.
        CertificateAuthority authority;
        Watched world;
        // Declared after the world it answers from, so it is also destroyed before it.
        LoopbackServer server(world, authority.identityFor("localhost"));
        // The host is known only once the server exists.
        world.backend.address = "https://" + server.host();
        const Player& visitor = world.furnish();
        world.backend.letRivalsPlay();
        world.backend.openCardGateway();

        const fs::path folder = fs::absolute(arguments[1]);
        const std::string host = server.host();
        std::printf("Listening on %s. Two friends can play against each other:\n\n", host.c_str());
        // Both homes get the same server but separate folders, so the two players don't share a
        // keychain or stored data.
        for (const char* name : {"anna", "bert"}) {
            furnishHome(folder / name, host, authority.rootCertificate(), world.backend.goodGeoPacket);
            // The quotes keep a path with spaces in one piece when the line is pasted into a
            // shell.
            std::printf("    '%s' build/Diamondel\n", (folder / name / "start").c_str());
        }
        std::printf(
            "\nA link that one of them gets follows the program's name, in quotes. Any other program of a "
            "host can "
            "take its place, such as build/HostExample %s.\n",
            host.c_str());
        std::printf(
            "\nThe code for every phone number is %s. %s has an account with money in it, others get a new "
            "one.\n%s\n",
            world.identity.phoneCode.c_str(), visitor.phoneNumber.c_str(), Backend::identityHelp);
        while (true) mainQueue().runUntil([] { return false; }, 3600);
    } catch (const std::exception& problem) {
        // Whatever fails while the homes are furnished or the server runs ends here with 1, which
        // tells it from the 2 for wrong usage.
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
