#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {
class Scene;
}

// A person before the window of the competitions. They find things by what they read, as in a test of screens, and wait
// for what takes its time.
//
//     co_await hands.tap("Darts");
//     co_await hands.enter("buyIn", "10");
//     co_await hands.see({"INVITE PLAYERS"});
class PatientHands {
 public:
    // Something didn't come into sight, or went out of it, and they give up.
    struct LostSight : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    virtual ~PatientHands() = default;

    platform::Async<> open(corvane::CorvaneFlow flow);
    void close();
    // Only if they still want to when the finger is there.
    platform::Async<> tap(std::string name, std::function<bool()> isWanted = [] { return true; });
    platform::Async<> enter(std::string field, std::string text);  // in place of what it holds
    platform::Async<> type(std::string text);  // where the focus is, with the enter key at the end

    bool sees(const std::string& text) const;
    // Waits for the first of these texts.
    platform::Async<std::string> see(std::vector<std::string> texts);

    int timesUsed = 0;  // who has seen it grow knows that a screen may have gone since

 protected:
    platform::Scene* scene() const;  // none while the window is closed
    void tapAt(platform::Point at);

 private:
    // What it takes to move a finger, in seconds.
    virtual double hesitation() { return 0; }
};
