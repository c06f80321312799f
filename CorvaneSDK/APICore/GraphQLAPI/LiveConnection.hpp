#pragma once

#include "Platform/Async/Cancellable.hpp"
#include "Platform/Async/Observable.hpp"

namespace corvane {

using namespace platform;

// Whether live updates reach the player. Without them, screens go on showing what was true before.
class LiveConnection : public Observable {
 public:
    bool isLost() const { return wasRead(), lost; }

    void hasBegun();  // also when the one that has ended isn't needed any more
    void hasEnded();  // also when another one couldn't be made

 private:
    void become(bool isLost);

    bool lost = false;
    AnyCancellable doubt;  // most come back before anybody misses them
};

LiveConnection& liveConnection();

}  // namespace corvane
