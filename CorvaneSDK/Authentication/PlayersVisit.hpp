#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// For what takes a while. Its player may have left before it ends, and the next one has asked for none of it:
//
//     const PlayersVisit visit;
//     const std::string token = co_await clientToken();
//     visit.requireStillHere();
class PlayersVisit {
 public:
    // Throws Abandoned.
    void requireStillHere() const {
        if (auth->userId.value() != player) throw Abandoned();
    }

 private:
    Injected<AuthenticationService> auth;
    const std::optional<std::string> player = auth->userId.value();
};

}  // namespace corvane
