#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/Async/Async.hpp"
#include "Programs/Simulation/Chance.hpp"
#include "Programs/Simulation/Sight.hpp"
#include "Programs/Simulation/Umpire.hpp"

namespace simulation {

// A person before the window of the competitions. They find things by what they read, as in a test of screens, and take
// the time that people need.
class Hands {
 public:
    // Something didn't come into sight, or went out of it, and they give up.
    struct LostSight : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    Hands(Chance& chance, Umpire& umpire) : chance(chance), umpire(umpire) {}

    Async<> open(corvane::CorvaneFlow flow);
    // Only if they still want to when the finger is there.
    void close();
    Async<> tap(std::string name, std::function<bool()> isWanted = [] { return true; });
    Async<> enter(std::string field, std::string text);  // in place of what it holds
    Async<> type(std::string text);                      // where the focus is, with the enter key at the end

    bool sees(const std::string& text) const;
    // Waits for the first of these texts.
    Async<std::string> see(std::vector<std::string> texts);

    // Like somebody who doesn't read. False when it can't be touched there.
    bool touch(const Touchable& touchable);

    Scene* scene() const;  // none while the window is closed

    int timesUsed = 0;  // who has seen it grow knows that a screen may have gone since

 private:
    Chance& chance;
    Umpire& umpire;
};

}  // namespace simulation
