#pragma once

#include "Platform/Async/Object.hpp"

namespace corvane {

struct CorvaneUser;

// From where models are looked at. They say what they are to the player who is signed in, "You", "your team", "may
// join"; the services know who that is and what the backend allows.
class Perspective : public platform::Object {
 public:
    virtual const CorvaneUser& currentUser() const = 0;
    virtual int gypMaxTeamSize() const = 0;
    virtual double liveContestMaxAcceptMinutes() const = 0;
    virtual bool allowsTestingOverrides() const = 0;
};

}  // namespace corvane
