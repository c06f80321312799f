#pragma once

#include "Platform/Async/Async.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Surroundings.hpp"

namespace platform {

// A page that is pulled down beyond its beginning, and the sign in the gap that this leaves there. It turns until the
// work that was asked for has ended.
class Refreshing {
 public:
    void pull(double by) { pulled = working() ? 0 : by; }
    // Pulled far enough, the work begins. Tells whenever the sign has turned, and at last that the work has ended.
    void release(const Refresh& refresh, std::function<void(bool ended)> tell);

    bool working() const { return bool(turning); }
    double gap() const;
    void draw(Canvas& canvas, Point center) const;

 private:
    double pulled = 0;
    Task<> work;
    AnyCancellable untilGone;  // nobody waits for a page that isn't there any more
    AnyCancellable turning;
    int turn = 0;
};

}  // namespace platform
