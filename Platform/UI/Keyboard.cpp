/*
 * Tells subscribers when the keyboard comes and goes. Dismissing only asks: Focus hears it, drops
 * its field and then calls show(false).
 */
#include "Platform/UI/Keyboard.hpp"

#include "Platform/Async/Process.hpp"

namespace platform {

Publisher<double> Keyboard::willShow() const {
    return showing.publisher();
}
Publisher<Unit> Keyboard::willHide() const {
    return hiding.publisher();
}
Publisher<Unit> Keyboard::dismissals() const {
    return dismissing.publisher();
}

void Keyboard::dismiss() {
    dismissing.send();
}

void Keyboard::show(bool shown) {
    // Set before sending, so subscribers already see the new state; repeats send nothing.
    if (std::exchange(isShown, shown) == shown) return;
    if (shown)
        showing.send(height);
    else
        hiding.send();
}

Keyboard& keyboard() {
    return process().part<Keyboard>();
}

}  // namespace platform
