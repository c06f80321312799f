/*
 * Runs the program again and again on one simulated phone. boot() resets the process and sets
 * clock and chance, furnish() puts in the simulated network, settings and devices, and
 * runProgram() starts the engine and waits until it ends. Then the phone boots anew, a kill takes
 * effect on the files, and what is left behind goes to the umpire. The home folder and the secrets
 * outlive each program.
 */
#include "Programs/Simulation/Phone.hpp"

#include <SDL2/SDL.h>
#include <stdlib.h>
#include <unistd.h>

#include <iostream>

#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Device/RunningInstance.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Programs/Simulation/Devices.hpp"
#include "Src/Engine.hpp"
#include "app/OpenedLinks.hpp"

namespace simulation {

namespace fs = std::filesystem;

namespace {

constexpr double startOfEvening = 1'750'000'000;
constexpr double beforeAllIsSaved = 10;
constexpr auto draftEnding = ".draft-Xy12Zw";
constexpr double restart = 1;  // what it takes, in seconds

double programStartedAt = 0;

// It takes long to find, so it stays on between two programs.
struct Display {
    Display() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
};

}  // namespace

// Time of the whole evening, which runs on across restarts, while the queue counts from the last
// boot().
double now() {
    return programStartedAt + mainQueue().now();
}

Phone::Phone(std::uint64_t seed, int output, standin::World& world, Umpire& umpire)
    : seed(seed), output(output), world(world), umpire(umpire) {
    setenv("CORVANE_AUTH_DOMAIN", standin::World::host, true);
    static const Display display;
    boot();
}

Phone::~Phone() {
    restartProcess();
}

// Both times are read before restartProcess(), as they come from the clock of the program that has
// ended. starts is counted up last because it tells the first boot from the others. It also varies
// the chance: seed 7 gives 7000 at the first start and 7001 at the second.
void Phone::boot() {
    const double wallTime = starts ? mainQueue().wallTime() + restart : startOfEvening;
    programStartedAt = starts ? now() + restart : 0;
    restartProcess();
    addressChanged = {};
    mainQueue().useTestClock(wallTime);
    randomSource().seed(seed * 1'000 + starts++);
}

void Phone::furnish() {
    diamondel::beginOnce("");
    useNetwork(world.network);
    setMainBundle(Bundle(resourceFolder() / "Demonstration"));
    for (auto [key, text] : {std::pair{"CORVANE_API_URL", standin::World::host},
                             {"CORVANE_ENVIRONMENT", "ENV_DEV"},
                             {"CORVANE_LOG_LEVEL", "DEBUG"}})
        userDefaults().set(key, text);
    addDevices(*this, world.backend, umpire);
    auto& services = container();
    services.add<corvane::LoggingService>(
        Scope::application, [] { return make<corvane::BaseLogging>(corvane::LoggingServiceLevel::debug); });
    services.add<corvane::KeychainService>(Scope::application,
                                           [this] { return make<corvane::KeychainService>(secrets); });
    services.resolve<corvane::KeychainService>();  // so that it stays when the program registers its own
}

void Phone::runProgram(const std::function<void()>& furnishMore, const std::function<void()>& begin) {
    furnish();
    furnishMore();
    mainQueue().post(begin);
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});

    boot();
    world.network->abandonProgram();
    // The folders are exchanged only when the program is gone, so what it saved while quitting is
    // thrown away with the old data. rename() needs that folder out of its way.
    if (std::exchange(killed, false)) {
        fs::remove_all(home.folder / "data");
        fs::rename(home.folder / "left", home.folder / "data");
    }
    judgeWhatItLeaves();
}

void Phone::kill() {
    if (killed || disk || now() - lastFullAt < beforeAllIsSaved) return;
    killed = true;
    const fs::path data = home.folder / "data", left = home.folder / "left";
    for (const auto& entry : fs::recursive_directory_iterator(data)) {
        const fs::path copy = left / entry.path().lexically_relative(data);
        if (entry.is_directory()) fs::create_directories(copy);
        if (entry.is_regular_file()) fs::copy_file(entry, copy, fs::copy_options::overwrite_existing);
        // It was in the middle of the next version.
        if (entry.path().filename() == "settings.json") replaceFile(copy.string() + draftEnding, "{\"sco");
    }
    PS_Quit();
}

void Phone::clearDisk() {
    // Only a disk that was full begins the ten seconds in which kill() does nothing.
    if (disk) lastFullAt = now();
    disk.reset();
}

void Phone::setClock(double ahead) {
    // The offset counts from the backend's time, and the backend gets it with the opposite sign:
    // 300 puts the phone five minutes ahead of it and sets clockAhead to -300.
    mainQueue().useTestClock(world.backend.now().since1970() + ahead);
    world.backend.clockAhead = -ahead;
}

// Whatever proved the place was good for the old address only.
void Phone::changeAddress() {
    world.network->changeAddress();
    world.backend.expiredGeoPacket = std::exchange(world.backend.goodGeoPacket, standin::newId());
    umpire.secrets.add("a location packet", world.backend.goodGeoPacket, {"geo_packet"});
    // The callback is looked up when the second is over, as it may be set or cleared until then.
    // Calling an empty one would throw.
    mainQueue().after(1, [this] {
        if (addressChanged) addressChanged("198.51.100.7");
    });
}

bool Phone::startAgain(const std::string& link) {
    RunningInstance second(appFolders().support.path() / "running");
    second.write(link);
    linksOpened++;
    return second.isFirst();
}

void Phone::judge(const fs::path& file) {
    const std::string name = file.filename(), content = readFile(file);
    if (file.extension() == ".json")
        umpire.judgeFields(name, JSON::parse(content));
    else
        umpire.judge(name, content);
}

void Phone::judgeWhatItLeaves() {
    for (const auto& entry : fs::recursive_directory_iterator(home.folder))
        if (entry.is_regular_file()) judge(entry.path());

    // What waits in the buffers of C++ and C has to reach the descriptor before it is read. The
    // loop ends at 0 or an error, so reading must not block when nothing is left.
    std::cout.flush();
    std::fflush(nullptr);
    std::string printed;
    char block[4096];
    for (ssize_t length; (length = read(output, block, sizeof block)) > 0;)
        printed.append(block, std::size_t(length));
    umpire.judge("what it prints", printed);
}

}  // namespace simulation
