#pragma once

#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

enum class FundsAction : uint8_t { addFunds, withdrawFunds };

// Whether the player has proved who they are. None before anything is known of them.
class FundsNavigationStackViewModel : public ObservableObject {
 public:
    explicit FundsNavigationStackViewModel(FundsAction action) : action(action) {}
    void init();

    const FundsAction action;
    Published<std::optional<VerificationStatus>> verificationStatus{this};

 private:
    Injected<UserService> user;
    Injected<BiometricService> biometrics;
};

// Money in and out, with all that is opened on the way. Who isn't verified has to prove their identity first.
struct FundsNavigationStackView : Component<FundsNavigationStackView> {
    FundsAction action;
    bool dismissOnSuccess = false;  // a successful deposit closes the whole flow

    View body(Context& context) const;
};

}  // namespace corvane
