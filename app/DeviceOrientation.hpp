#pragma once

#include "Platform/Async/Published.hpp"
#include "app/Shared.hpp"

namespace diamondel {

enum class DeviceOrientation {
    unknown,
    portrait,
    portraitUpsideDown,
    landscapeLeft,
    landscapeRight,
    faceUp,
    faceDown
};

// How the device is held. A desktop's window always stands upright; the key F9 turns it as a hand would turn a phone.
class HeldDevice : public platform::ObservableObject, public Shared<HeldDevice> {
 public:
    platform::Published<DeviceOrientation> orientation{this, DeviceOrientation::portrait};

    void turn() {
        const bool wasLast = orientation() == DeviceOrientation::faceDown;
        orientation = wasLast ? DeviceOrientation::portrait : DeviceOrientation(int(orientation()) + 1);
    }
};

}  // namespace diamondel
