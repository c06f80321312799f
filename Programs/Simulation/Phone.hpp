#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Platform/Storage/SecretStore.hpp"
#include "Programs/Simulation/Story.hpp"
#include "Programs/Simulation/Umpire.hpp"
#include "StandIn/EmptyHome.hpp"
#include "StandIn/FullDisk.hpp"
#include "StandIn/World.hpp"

namespace simulation {

// How well the phone knows where it is.
struct Reception {
    enum class Proof { good, expired, forbidden, none };

    bool isAllowed = true;       // by the phone's owner
    double locationAfter = 0.1;  // seconds from the program's start to the first fix
    double proofAfter = 0.2;     // seconds until the location service answers
    bool deaf = false;           // it never does
    Proof proof = Proof::good;
};

// The phone on which the whole evening takes place. What the program has stored outlives it, and what it was about to
// store when it was killed doesn't.
class Phone {
 public:
    // `output` gives what the program prints.
    Phone(std::uint64_t seed, int output, standin::World& world, Umpire& umpire);
    ~Phone();

    // Starts the program and returns when it has ended. `furnishMore` may add devices before, and `begin` runs on its main
    // queue, once it is up.
    void runProgram(const std::function<void()>& furnishMore, const std::function<void()>& begin);
    // Does nothing shortly after the disk was full: what couldn't be saved would be lost, and nobody could help it.
    void kill();

    void fillDisk() { disk.emplace(); }
    void clearDisk();
    void setClock(double ahead);  // in seconds
    void changeAddress();
    // A person, or a link, starts the game once more. Whether that one begins to run as well.
    bool startAgain(const std::string& link);
    // Looks through all that anybody could read: files, and what was printed.
    void judgeWhatItLeaves();

    Reception reception;
    double placeAskedAt = -1000;                      // when the program last asked where it is, and was told
    int linksOpened = 0;                              // each puts its page before whatever was read there
    std::function<void(std::string)> addressChanged;  // tells the program, if it wants to know
    const std::shared_ptr<SecretStore> secrets = std::make_shared<SecretStore>();
    std::vector<std::string> desktop;  // titles of the notifications there

 private:
    void boot();
    void furnish();
    void judge(const std::filesystem::path& file);

    const std::uint64_t seed;
    const int output;
    standin::World& world;
    Umpire& umpire;
    std::uint64_t starts = 0;
    const standin::EmptyHome home;
    bool killed = false;

    std::optional<standin::FullDisk> disk;
    double lastFullAt = -1000;
};

}  // namespace simulation
