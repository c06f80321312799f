#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Platform/Device/Compliance.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Storage/SecretStore.hpp"
#include "StandIn/World.hpp"

namespace simulation {

using namespace platform;

// How well the phone knows where it is.
struct Reception {
    bool isAllowed = true;              // by the phone's owner
    double locationAfter = 0.1;         // seconds from the program's start to the first fix
    double proofAfter = 0.2;            // seconds until the location service answers
    bool deaf = false;                  // it never does
    std::optional<std::string> packet;  // what it answers; an error without one
};

// The phone on which the whole evening takes place. What the program has stored outlives it, and what it was about to
// store when it was killed doesn't.
class Phone {
 public:
    explicit Phone(std::uint64_t seed);
    ~Phone();

    // Starts the program and returns when it has ended. `begin` runs on its main queue, once it is up.
    void runProgram(standin::World& world, const std::function<void()>& begin);
    void kill();

    // All that the program left on the phone, but for its secrets.
    std::vector<std::string> storedFiles() const;

    Reception reception;
    const std::shared_ptr<SecretStore> secrets = std::make_shared<SecretStore>();

 private:
    void boot(double wallTime);
    void furnish(standin::World& world);

    const std::uint64_t seed;
    std::uint64_t starts = 0;
    std::filesystem::path folder;
    bool killed = false;
};

}  // namespace simulation
