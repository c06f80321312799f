#pragma once

#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

class PaymentMethodsViewModel : public ObservableObject {
 public:
    void init();

    Submission confirming{this};

    // Whoever finds the device unlocked adds no way to pay: its owner is asked first.
    void confirmOwner(const Action& next);

 private:
    Injected<BiometricService> biometrics;
};

// The ways to pay that a player can add.
struct PaymentMethodsView : Component<PaymentMethodsView> {
    View body(Context& context) const;
};

}  // namespace corvane
