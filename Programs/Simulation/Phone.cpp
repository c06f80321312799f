#include "Programs/Simulation/Phone.hpp"

#include <SDL2/SDL.h>
#include <stdlib.h>

#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Src/Engine.hpp"

namespace simulation {

namespace fs = std::filesystem;

namespace {

constexpr double startOfEvening = 1'750'000'000;

class Satellites : public LocationManager {
 public:
    explicit Satellites(const Reception& reception) : reception(reception) {}

    LocationAuthorization authorizationStatus() const override {
        return reception.isAllowed ? LocationAuthorization::authorizedWhenInUse
                                   : LocationAuthorization::denied;
    }
    std::optional<Location> location() const override { return known; }
    void requestWhenInUseAuthorization() override {
        didChangeAuthorizationStatus.send(authorizationStatus());
    }
    void startUpdatingLocation() override {
        firstFix = mainQueue().timer(reception.locationAfter, [this] {
            known = Location{{40.83, -73.93}};
            didUpdateLocations.send({*known});
        });
    }

 private:
    const Reception& reception;
    std::optional<Location> known;
    AnyCancellable firstFix;
};

// Like the real one it works on one request at a time: who asks again gets the answer, the one before gets none.
class LocationProofs : public GeolocationClient {
 public:
    explicit LocationProofs(const Reception& reception) : reception(reception) {}

    Async<std::string> requestGeolocation(GeolocationRequest) override {
        co_return co_await withContinuation<std::string>([this](const Continuation<std::string>& answer) {
            const auto packet = reception.packet;
            unanswered.reset();
            if (reception.deaf) {
                unanswered = answer;
                return underway.cancel();
            }
            underway = mainQueue().timer(reception.proofAfter, [answer, packet] {
                if (packet)
                    answer.resume(*packet);
                else
                    answer.fail(GeolocationError(600, "No location"));
            });
        });
    }

    bool isMyIpServiceRunning() const override { return false; }
    void startMyIpService(std::function<void(std::string)>, std::function<void(GeolocationError)>) override {}
    void stopMyIpService() override {}
    void acknowledgeMyIpSuccess() override {}

 private:
    const Reception& reception;
    std::optional<Continuation<std::string>> unanswered;
    AnyCancellable underway;
};

class NoBrowser : public SystemBrowser {
    bool open(const URL&) override { return false; }
};

// Memory serves where there is some for files: nothing of this has to outlive the machine.
fs::path madeFolder() {
    const fs::path memory = "/dev/shm";
    std::string name = ((fs::is_directory(memory) ? memory : fs::temp_directory_path()) / "evening.XXXXXX");
    if (!mkdtemp(name.data())) throw std::runtime_error("there is no room for the phone's files");
    return name;
}

// It takes long to find, so it stays on between two programs.
struct Display {
    Display() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
};

}  // namespace

Phone::Phone(std::uint64_t seed) : seed(seed), folder(madeFolder()) {
    setenv("XDG_DATA_HOME", (folder / "data").c_str(), true);
    setenv("XDG_CACHE_HOME", (folder / "caches").c_str(), true);
    setenv("CORVANE_AUTH_DOMAIN", standin::World::host, true);
    static const Display display;
    boot(startOfEvening);
}

Phone::~Phone() {
    restartProcess();
    fs::remove_all(folder);
}

void Phone::boot(double wallTime) {
    restartProcess();
    mainQueue().useTestClock(wallTime);
    randomSource().seed(seed * 1'000 + starts++);
}

void Phone::furnish(standin::World& world) {
    useNetwork(world.network);
    for (auto [key, text] : {std::pair{"CORVANE_API_URL", standin::World::host},
                             {"CORVANE_ENVIRONMENT", "ENV_DEV"},
                             {"CORVANE_LOG_LEVEL", "DEBUG"}})
        userDefaults().set(key, text);
    auto& services = container();
    services.add<LocationManager>(Scope::application, [this] { return make<Satellites>(reception); });
    services.add<GeolocationClient>(Scope::application, [this] { return make<LocationProofs>(reception); });
    services.add<SystemBrowser, NoBrowser>(Scope::application);
    services.add<corvane::LoggingService>(
        Scope::application, [] { return make<corvane::BaseLogging>(corvane::LoggingServiceLevel::debug); });
    services.add<corvane::KeychainService>(Scope::application,
                                           [this] { return make<corvane::KeychainService>(secrets); });
    services.resolve<corvane::KeychainService>();  // so that it stays when the program registers its own
}

void Phone::runProgram(standin::World& world, const std::function<void()>& begin) {
    furnish(world);
    mainQueue().post(begin);
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});

    boot(mainQueue().wallTime() + 1);
    world.network->abandonProgram();
    if (!std::exchange(killed, false)) return;
    fs::remove_all(folder / "data");
    fs::rename(folder / "left", folder / "data");
}

void Phone::kill() {
    if (std::exchange(killed, true)) return;
    fs::copy(folder / "data", folder / "left", fs::copy_options::recursive);
    PS_Quit();
}

std::vector<std::string> Phone::storedFiles() const {
    std::vector<std::string> contents;
    for (const auto& entry : fs::recursive_directory_iterator(folder / "data"))
        if (entry.is_regular_file()) contents.push_back(readFile(entry.path()));
    return contents;
}

}  // namespace simulation
