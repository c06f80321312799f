#pragma once

#include "Platform/Async/Process.hpp"
#include "Platform/Async/Publisher.hpp"

namespace platform {

// The on-screen keyboard, as far as layouts follow it. Where people type on a real one its height is 0, but
// it comes and goes with the focus all the same.
class Keyboard {
 public:
    Publisher<double> willShow() const { return showing.publisher(); }  // with its height in points
    Publisher<Unit> willHide() const { return hiding.publisher(); }
    bool shown() const { return isShown; }

    // Whoever has the focus gives it up.
    void dismiss() { dismissing.send(); }

    // --- For scenes ---
    Publisher<Unit> dismissals() const { return dismissing.publisher(); }
    void show(bool shown) {
        if (std::exchange(isShown, shown) == shown) return;
        if (shown)
            showing.send(height);
        else
            hiding.send();
    }

    double height = 0;

 private:
    PassthroughSubject<double> showing;
    PassthroughSubject<Unit> hiding, dismissing;
    bool isShown = false;
};

inline Keyboard& keyboard() {
    return process().part<Keyboard>();
}

}  // namespace platform
