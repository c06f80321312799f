#pragma once

#include "Platform/Async/Publisher.hpp"

namespace platform {

// The on-screen keyboard, as far as layouts follow it. Where people type on a real one its height is 0, but
// it comes and goes with the focus all the same.
class Keyboard {
 public:
    Publisher<double> willShow() const;  // with its height in points
    Publisher<Unit> willHide() const;
    bool shown() const { return isShown; }

    // Whoever has the focus gives it up.
    void dismiss();

    // --- For scenes ---
    Publisher<Unit> dismissals() const;
    void show(bool shown);

    double height = 0;

 private:
    PassthroughSubject<double> showing;
    PassthroughSubject<Unit> hiding, dismissing;
    bool isShown = false;
};

Keyboard& keyboard();

}  // namespace platform
